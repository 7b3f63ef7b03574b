#pragma once

namespace Input {

/// When the next event that is reported has happened, in seconds by any steady clock. Otherwise it counts as happened
/// in the frame that takes it, and a long frame brings two taps close together.
void HappenedAt(double seconds);

}
