#pragma once

namespace Clock {

/// For the input: how long after the last frame's beginning that happened which is handled now. `UnscaledNow` tells
/// that time meanwhile.
void SetLead(double seconds);

}
