#pragma once

#include <string>

/// One line that tells how the fight that has just ended was decided, against players or the program.
std::string HowFightEnded(bool won);
