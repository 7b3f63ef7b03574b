#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <string>
#include <string_view>

/// The device that the program runs on. What it can't tell is empty or 0.
namespace Machine {

enum class Reach : uint8_t { None, Mobile, Local };

std::string Platform(); // "Android", "iOS", "Linux" …
std::string OperatingSystem(); // with its version
std::string Model();
std::string Language(); // "zh_CN"
int MemoryMegabytes(); // the whole machine's
int UsedMegabytes(); // this program's
float BatteryLevel(); // 0 to 1; 1 without a battery
/// How the network can be reached. `None` also means that an address would not answer.
Reach NetworkReach();
Vec2 DisplaySize(); // of the main display, in pixels

std::string Clipboard();
void SetClipboard(std::string_view text);
/// Shows a web address in the system's browser. Any other kind of address is refused. False when nothing opened.
bool OpenAddress(std::string_view url);

}
