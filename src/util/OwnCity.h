#pragma once

#include <string>

namespace Util {

/// Where the player lives, as he reads it in his own row of a list; nothing while nobody knows it.
std::string OwnCity();

}
