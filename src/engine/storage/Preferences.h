#pragma once

#include <functional>
#include <string>
#include <string_view>

/// The player's settings on this device, by key. A value has the type it was written with; asked for as another type it
/// counts as absent. They live in memory; a changed set is written in the background at most once a second.
namespace Preferences {

int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);
std::string GetString(std::string_view key, std::string_view fallback = {});
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll();
/// All but those for which `stays` is true.
void DeleteBut(const std::function<bool(std::string_view key)>& stays);
/// Writes now what has changed. False, with a log line, when the disk refuses; the values stay and are tried again.
bool Save();

/// For the program's loop: starts a write when one is due.
void Update(double now);
/// Forgets the values in memory and reads the file again, as at the start.
void Reload();

}
