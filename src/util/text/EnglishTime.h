#pragma once

#include <string>

namespace Util {

bool IsEnglish(); // the player's language

/// English has one form for all durations, whichever function of TimeText.h is asked: 13d, 18h 59m, 04:51.
std::string GetEnglishTime(int seconds);

}
