/*
 * Splits letters into lines no wider than the given width, in one pass that steps back to the last
 * allowed break when a line gets too long. Each line is a range of indices with its width. The
 * caller's advances must match the letters one to one.
 */
#include "engine/text/LineBreaker.h"

namespace {

// Keeps rounding in the summed advances from breaking a line that just fits.
constexpr float kTolerance = 0.01f;
constexpr std::u32string_view kNeverFirst = U"!%),.:;?]}"
                                            U"¢°·ˇˉ―‖’”…‰′″›℃∶、。〃〉》」』】〕〗〞︶︺︾﹀﹄﹚﹜﹞！＂％＇），．：；"
                                            U"？］｀｜｝～￠ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
constexpr std::u32string_view kNeverLast = U"([{£¥·‘“‹〈《「『【〔〖〝﹙﹛﹝＄（．［｛￡￥";

bool IsSpace(char32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x3000; }

/// Scripts written without spaces between words.
bool IsWide(char32_t letter)
{
    return (letter >= 0x2E80 && letter <= 0xD7FF) || (letter >= 0xF900 && letter <= 0xFAFF)
        || (letter >= 0xFE30 && letter <= 0xFE4F) || (letter >= 0xFF00 && letter <= 0xFFEF)
        || (letter >= 0x1F000 && letter <= 0x3FFFF);
}

bool MayBreakBetween(char32_t before, char32_t after)
{
    if (IsSpace(after)) {
        return false; // spaces hang over the line's end
    }
    if (IsSpace(before)) {
        return true;
    }
    // Keeps "3" and "个" together, for instance.
    const bool counts = before >= '0' && before <= '9' && IsWide(after); // a number and its measure word
    return !counts && (IsWide(before) || IsWide(after)) && kNeverFirst.find(after) == kNeverFirst.npos
        && kNeverLast.find(before) == kNeverLast.npos;
}

}

BrokenLines BreakLines(const std::vector<MarkedLetter>& letters, const std::vector<float>& advances, float width)
{
    BrokenLines broken;
    TextLine line;
    TextLine upToBreak; // the line if it ends at the last place where it may
    float pen = 0;
    const auto endLine = [&](const TextLine& ended, size_t next) {
        broken.lines.push_back(ended);
        line = { next, next, 0 };
        upToBreak = line;
        pen = 0;
    };
    for (size_t i = 0; i < letters.size();) {
        const char32_t letter = letters[i].letter;
        if (letter == '\n') {
            // Ended by a newline, a line keeps its trailing spaces in range and width; a wrapped
            // one doesn't.
            line.end = i;
            line.width = pen;
            endLine(line, i + 1);
            i++;
            continue;
        }
        if (i > line.first && MayBreakBetween(letters[i - 1].letter, letter)) {
            upToBreak = line;
        }
        // A width of 0 breaks at newlines only. The first letter of a line always stays, however
        // wide, or the loop would never move on.
        if (width > 0 && i > line.first && !IsSpace(letter) && pen + advances[i] > width + kTolerance) {
            const bool atWord = upToBreak.end > line.first;
            broken.brokeWord |= !atWord;
            const TextLine ended = atWord ? upToBreak : line;
            // Goes back to the break, so letters after it are counted again on the next line. With
            // advances of 1 and width 5, "ab cde" overflows at "e", ends its line after "ab" and
            // goes on at "c".
            i = ended.end;
            while (i < letters.size() && IsSpace(letters[i].letter)) {
                i++;
            }
            endLine(ended, i);
            continue;
        }
        pen += advances[i];
        i++;
        if (!IsSpace(letter)) {
            line.end = i;
            line.width = pen;
        }
    }
    // The last line is always added, so an empty text gives one empty line.
    line.end = letters.size();
    line.width = pen;
    broken.lines.push_back(line);
    return broken;
}
