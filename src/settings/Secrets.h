#pragma once

#include <string>
#include <string_view>

/// Preferences that open an account. They are kept enciphered, under a key of this device.
namespace Secrets {

void Set(std::string_view key, std::string_view value);
/// Empty when there is none, or this device can't read it.
std::string Get(std::string_view key);

}
