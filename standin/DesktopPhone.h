#pragma once

/// Lets a desktop answer for the phone's own side (see `Phone`): it tells what machine it is, grants permissions and
/// has a clipboard. It has no publisher, no store and no picture gallery; what is asked of those is only logged.
void StandInForThePhone(bool developer);
