#pragma once

#include <cstdint>
#include <string>

struct SDL_Window;

/// A window in the middle of the display, which the desktop knows by the program's name and picture. Where it and its
/// frame have no room between the panels, it becomes smaller and keeps its shape. It starts SDL's video, which the
/// caller ends; null, with SDL's error, when nobody would see it.
SDL_Window* OpenDesktopWindow(const std::string& title, int width, int height, uint32_t flags);
