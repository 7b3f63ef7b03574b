#pragma once

#include <string>
#include <string_view>

/// Preferences that open an account. They are kept enciphered, under a key of this device.
namespace Secrets {

/// False, and all stays as it was, while the device's key can't be read.
bool Set(std::string_view key, std::string_view value);
/// Empty when there is none, or this device can't read it.
std::string Get(std::string_view key);
/// Makes room for a new one in place of one that can't be read. It stays on the device, as does a key that can't be
/// read.
void SetAside(std::string_view key);

}
