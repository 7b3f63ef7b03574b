#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>

/// Finds words of a long list in a text. Lengths and positions count UTF-16 units; upper and lower case differ.
class WordFilter {
public:
    WordFilter();

    /// An empty word is ignored.
    void Add(std::u16string_view word);
    void Clear();
    /// How long the shortest word is that begins at this place; 0 for none.
    size_t WordAt(std::u16string_view text, size_t start) const;

private:
    /// What is known of each character, to rule out most places before any look-up.
    struct Characters {
        std::array<uint8_t, 65536> places = {}; // bit i: a word has it at place i; bit 7: there or later
        std::array<uint8_t, 65536> lengths = {}; // bit k: a word of k + 2 characters begins with it; bit 7: or a longer
        std::bitset<65536> words; // it is one by itself
        std::bitset<65536> ends; // a word ends with it
    };

    std::unordered_set<std::u16string> _words; // of two characters or more
    std::unique_ptr<Characters> _characters;
    size_t _longest = 0;
};
