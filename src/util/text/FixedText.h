#pragma once

#include <string>
#include <string_view>

namespace Util {

/// Words that the program brings itself, in the player's language: for what shows before there are tables, or has no
/// row in them.
std::string FixedText(std::string_view chinese, std::string_view english);
/// A table's cell that holds either words or the id of a language text.
std::string WordsOf(std::string_view cell);

}
