#pragma once

#include <string>

namespace Util {

/// Where the player lives, as it stands in lists: nothing while he hides it or nobody knows it.
std::string OwnCity();

}
