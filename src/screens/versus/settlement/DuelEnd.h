#pragma once

#include <string>

/// One line that tells how the duel that has just ended was decided.
std::string HowDuelEnded(bool won);
