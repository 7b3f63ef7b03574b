#pragma once

namespace Input {

/// When the next event that is reported has happened, by the unscaled clock. Otherwise all that a long frame takes
/// together counts as happened at once.
void HappenedAt(double seconds);

}
