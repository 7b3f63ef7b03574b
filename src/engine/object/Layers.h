#pragma once

#include <cstdint>
#include <string_view>

/// Layers have names and numbers from 0 to 31. Cameras, physics and input pick nodes by them.
namespace Layers {

/// The number of a name; a new name takes the next free number.
int Number(std::string_view name);
std::string_view Name(int number);
inline uint32_t Mask(int number) { return 1u << number; }

}
