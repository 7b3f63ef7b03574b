#pragma once

#include <string>

/// A box in the game's own font, for what ends the program before it has a window of its own. Without a display nothing
/// shows.
void ShowAlert(const std::string& title, const std::string& text);
