#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// UTF-8 text. Nothing here depends on a locale.
namespace Text {

std::vector<std::string> Split(std::string_view text, std::string_view separator, bool skipEmpty = false);
/// The same without copies; the pieces point into `text`.
std::vector<std::string_view> SplitViews(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
std::string Trim(std::string_view text);
std::string ToLower(std::string_view text); // ASCII letters only
std::string ToUpper(std::string_view text);
bool StartsWith(std::string_view text, std::string_view start);
bool EndsWith(std::string_view text, std::string_view end);
bool Contains(std::string_view text, std::string_view part);

/// Broken bytes become U+FFFD.
std::u32string ToCodePoints(std::string_view utf8);
std::u16string ToUtf16(std::string_view utf8);
std::string FromUtf16(std::u16string_view units);
std::string FromCodePoints(std::u32string_view points);
void Append(std::string& utf8, char32_t point);
bool IsValidUtf8(std::string_view bytes);
/// How many UTF-16 units the text has: what length rules count.
size_t Utf16Length(std::string_view utf8);
/// Cut at UTF-16 units, never inside a pair.
std::string Utf16Substring(std::string_view utf8, size_t start, size_t length);

std::string ToHex(std::span<const uint8_t> bytes); // lower case
std::string ToBase64(std::span<const uint8_t> bytes);
/// Empty when the text isn't Base64.
std::vector<uint8_t> FromBase64(std::string_view text);
/// Letters, digits and "-_.!*()" stand, a space becomes '+', everything else %xx.
std::string EscapeUrl(std::string_view text);
std::string UnescapeUrl(std::string_view text);

}
