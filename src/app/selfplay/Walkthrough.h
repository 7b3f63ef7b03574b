#pragma once

#include <string>

/// Plays a newcomer without hands: from the first screen to the home screen and its settings, once more in English,
/// and on to the stages, by touches alone, with a picture of every screen on the way.
namespace Walkthrough {

/// Runs until the road ends. Throws when a screen doesn't come.
void Run(const std::string& shots);

}
