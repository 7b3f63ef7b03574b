#pragma once

#include <optional>

union SDL_Event;

/// When a mouse button went down or up, in seconds by the display server's clock. SDL only tells when the program took
/// the event, and after a long frame that is one moment for several taps.
std::optional<double> ButtonTime(const SDL_Event& event);
