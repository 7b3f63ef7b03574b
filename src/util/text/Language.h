#pragma once

#include <string>

namespace Util {

/// The shown text of a language id, in the player's language.
std::string GetLanguageStr(int id);

}
