/*
 * Finds listed words at a given place in a text, using bit masks per character to rule out most
 * places before a hash look-up.
 */
#include "tables/social/WordFilter.h"

#include <algorithm>

namespace {

// Numbers from 7 up share the top bit: 2 gives 4, while 7 and 12 both give 128.
uint8_t Bit(size_t number) { return static_cast<uint8_t>(1 << std::min<size_t>(number, 7)); }

}

WordFilter::WordFilter() { Clear(); }

void WordFilter::Clear()
{
    _words.clear();
    _characters = std::make_unique<Characters>();
    _longest = 0;
}

void WordFilter::Add(std::u16string_view word)
{
    if (word.empty()) {
        return;
    }
    _longest = std::max(_longest, word.size());
    for (size_t i = 0; i < word.size(); ++i) {
        _characters->places[word[i]] |= Bit(i);
    }
    if (word.size() == 1) {
        _characters->words.set(word[0]);
        return;
    }
    // One-character words have returned above, so the length minus 2 can't wrap around; a word of
    // five characters sets bit 3.
    _characters->lengths[word[0]] |= Bit(word.size() - 2);
    _characters->ends.set(word.back());
    _words.emplace(word);
}

size_t WordFilter::WordAt(std::u16string_view text, size_t start) const
{
    const char16_t first = text[start];
    if (_characters->words[first]) {
        return 1;
    }
    const size_t most = std::min(_longest, text.size() - start);
    for (size_t length = 2; length <= most; ++length) {
        const char16_t last = text[start + length - 1];
        // If no word has this character at this place, no longer word can match either, so the
        // search ends here.
        if (!(_characters->places[last] & Bit(length - 1))) {
            return 0;
        }
        const bool possible = _characters->lengths[first] & Bit(length - 2) && _characters->ends[last];
        // The masks mix facts from different words, so passing them proves nothing yet: with "abc"
        // and "xbd" listed, "abd" passes them all and only this look-up rejects it.
        if (possible && _words.contains(std::u16string(text.substr(start, length)))) {
            return length;
        }
    }
    return 0;
}
