#pragma once

#include <string>
#include <string_view>

/// Texts in the player's local files stand between separators. A text that holds such a character itself is written
/// with %xx in its place; files from before, without that, read as they are.
namespace StoredText {

std::string Escape(std::string_view text, std::string_view separators);
std::string Unescape(std::string_view text, std::string_view separators);

}
