#pragma once

#include <string>
#include <string_view>

namespace Util {

/// Words that the program writes in simplified Chinese, in the player's language. The other languages stand under
/// these very words in content/languages/fixed; what isn't there stays as it is. Needs no tables.
std::string FixedText(std::string_view chinese);
/// Their English; empty when the catalogue lacks them.
std::string_view FixedEnglish(std::string_view chinese);
/// Their traditional Chinese; the same words when the catalogue has no other.
std::string_view FixedTraditional(std::string_view chinese);

/// A table's cell that holds either words or the id of a language text.
std::string WordsOf(std::string_view cell);
/// A table's cell in simplified Chinese. Players of another language read the language text `id`, if there is one.
std::string WordsOf(std::string_view cell, int id);

}
