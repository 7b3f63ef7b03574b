#pragma once

#include "util/text/FixedText.h"

namespace Util {

/// In the player's language, as the logo shows it too.
inline std::string GameName() { return FixedText("晃晃大作战"); }

}
