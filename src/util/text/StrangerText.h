#pragma once

#include <string>
#include <string_view>

// For words of others that can't go through `View::Literal`.

/// To stand inside a text with markup: its brackets become wide ones, which open no tag.
std::string Defused(std::string_view text);
/// The letters alone.
std::string WithoutMarkup(std::string_view text);
/// Bytes, far more than anybody can type: bounds what a name, a post or a line of the chat costs.
inline constexpr size_t kMostWords = 2000;
/// Its beginning, in whole letters.
std::string CutToBytes(std::string_view text, size_t most);
