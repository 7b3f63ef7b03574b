#pragma once

#include <string>
#include <string_view>

/// Named settings of this installation: addresses, keys, switches. They come from content/settings.txt (one
/// "name = value" a line, '#' begins a remark), then from settings.txt in the data folder, then from the command line;
/// the later one counts. `fallback` is what holds when none of them names it.
namespace Variables {

std::string GetText(std::string_view name, std::string_view fallback = {});
int GetInt(std::string_view name, int fallback = 0);
float GetFloat(std::string_view name, float fallback = 0);
/// "1", "true", "yes" and "on" are true; any other value is false.
bool GetBool(std::string_view name, bool fallback = false);

void Set(std::string_view name, std::string_view value);
/// Forgets what was set and reads the files again.
void Reload();

}
