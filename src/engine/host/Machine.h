#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <optional>
#include <span>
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
struct Heap {
    size_t used = 0; // bytes
    size_t reserved = 0;
};
Heap HeapUse();
/// From now on large blocks go back to the system when they are freed. Otherwise small ones that settle between them
/// keep that memory for good. The pixels of a picture aren't large: fresh memory for each new one would take longer
/// than drawing it. And all threads share one heap, so that what one has freed serves the others.
void ReturnLargeBlocks();
/// A file's bytes, which are read as they are looked at. They stay for good; empty when there is no such file.
std::span<const uint8_t> MapFile(const std::string& path);
/// How long the calling thread has worked so far; waiting and other programs don't count.
double ThreadSeconds();
float BatteryLevel(); // 0 to 1; 1 without a battery
/// How this device is connected now.
Reach NetworkReach();
/// What `NetworkReach` says from now on, whatever the device says: for a server on this machine, and for tests. Nothing
/// ends that.
void AssumeNetwork(std::optional<Reach> reach);
/// Starts SDL's video, which the caller ends. False, with SDL's error, when nobody would see a window.
bool FindDisplay();

std::string Clipboard();
void SetClipboard(std::string_view text);
/// Shows a web or store address in the program that the system has for it. Any other is refused. False when nothing
/// opened.
bool OpenAddress(std::string_view url);

}
