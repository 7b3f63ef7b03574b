#pragma once

#include "base/Bytes.h"

#include <string>

namespace MD5Utils {

/// The digest as 32 lower-case hexadecimal digits.
std::string Encrypt(ByteView buffer);

}
