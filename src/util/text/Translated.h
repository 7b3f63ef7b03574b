#pragma once

#include <string>
#include <string_view>

namespace Util {

/// For words that the rules give in simplified Chinese only. Players of another language read the language text of that
/// id instead, if their table has it.
std::string Translated(std::string_view chinese, int id);

}
