#pragma once

#include <cstdint>
#include <string>

namespace Util {

/// An amount where there is room for five digits: exact up to 99999, short above.
std::string WholeAmount(int64_t amount);

}
