/*
 * Widens brackets, keeps only the letters of marked text, or shortens UTF-8 without splitting a
 * letter.
 */
#include "util/text/StrangerText.h"

#include "base/Text.h"
#include "engine/text/Markup.h"

std::string Defused(std::string_view text) { return Text::Replace(Text::Replace(text, "[", "［"), "]", "］"); }

std::string WithoutMarkup(std::string_view text)
{
    std::string plain;
    for (const MarkedLetter& letter : ReadMarkup(text, true).letters) {
        Text::Append(plain, letter.letter);
    }
    return plain;
}

std::string CutToBytes(std::string_view text, size_t most)
{
    // "é" has two bytes, so a limit of 1 goes back to 0 and leaves nothing.
    while (most > 0 && most < text.size() && (text[most] & 0xC0) == 0x80) { // inside a letter
        --most;
    }
    return std::string(text.substr(0, most));
}
