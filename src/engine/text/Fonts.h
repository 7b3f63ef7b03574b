#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// How much a letter covers each pixel: rows from the top, placed from where the pen starts on the baseline.
struct LetterMask {
    int left = 0;
    int top = 0; // pixels from the baseline up
    int width = 0;
    int height = 0;
    std::vector<uint8_t> cover;

    /// Both together, the other one moved down.
    void Join(const LetterMask& other, int down = 0);
    /// Joined with the same letter, rounder by so many pixels. Narrow gaps stay open, or dense letters would clog.
    void Grow(const LetterMask& rounder, int pixels);
    /// As if drawn so many times.
    void Firm(int times);

private:
    /// Whether a pixel lies between two strokes that run side by side, so many pixels apart at most.
    bool IsGap(int x, int y, int widest) const;
};

/// The house's font, and others for the letters that it lacks. A letter is a code point or the name of a word.
namespace Fonts {

/// Letters that join and run from right to left are set a word at a time. The name lies above all code points.
char32_t NameWord(std::u32string_view word);
bool RunsLeftward(char32_t letter);

/// How far the pen moves on, in parts of the size.
float Advance(char32_t letter);
/// Draws one letter, on any thread. `outline`: only its edge, as thick as this to both sides.
using Pen = std::function<LetterMask(int pixels, int outline)>;
Pen PenFor(char32_t letter);

}
