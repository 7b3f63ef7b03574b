#pragma once

union SDL_Event;
struct SDL_Window;

/// Hands a pointer, wheel, key or text event of the window on to the interface's input. Others are ignored. The last
/// frame began `sinceFrame` seconds ago.
void TakeInputEvent(const SDL_Event& event, SDL_Window* window, double sinceFrame);
/// Lets the interface open the keyboard and use the clipboard.
void ConnectInput();
