#pragma once

/// Lets a desktop answer for the phone's own side (see `Phone`): it tells what machine it is, grants permissions and
/// has a clipboard and a store in which no money moves. It has no publisher's accounts and no picture gallery.
void StandInForThePhone(bool developer);
