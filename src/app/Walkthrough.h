#pragma once

#include <string>

/// Plays a newcomer without hands: from the first screen to the home screen and its settings, by touches alone, with a
/// picture of every screen on the way.
namespace Walkthrough {

/// Before the game starts: a data folder of its own, with nothing in it that a player would have. The real player's
/// stays as it is.
void BeNewcomer();
/// Runs until the road ends, or until a screen doesn't come. False: it didn't come through; the log says where.
bool Run(const std::string& shots);

}
