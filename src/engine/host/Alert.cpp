/*
 * Shows a message in a small window that it paints itself, letter by letter, and blocks until
 * there is an answer. The text is split into lines and measured first, because the window's size
 * follows from them. The letters go into a surface in memory, which is then scaled onto the window
 * as often as an event comes in. If no window opens, it returns at once.
 */
#include "engine/host/Alert.h"

#include "base/Text.h"
#include "engine/host/DesktopWindow.h"
#include "engine/text/Fonts.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>

namespace {

constexpr int kLetters = 20, kLine = 34, kMargin = 30; // pixels
constexpr uint8_t kPaper[] = { 0xFF, 0xF5, 0xDC }, kPlum[] = { 0x3B, 0x22, 0x45 };

// Advances are shares of the letter size. The sum is rounded up once, at the end, so that no line
// is measured too narrow.
int WidthOf(std::u32string_view line)
{
    float width = 0;
    for (const char32_t letter : line) {
        width += Fonts::Advance(letter) * kLetters;
    }
    return static_cast<int>(std::ceil(width));
}

void Write(SDL_Surface& paper, std::u32string_view line, float x, int baseline)
{
    for (const char32_t letter : line) {
        const LetterMask mask = Fonts::PenFor(letter)(kLetters, 0);
        for (int i = 0; i < mask.width * mask.height; ++i) {
            // The mask lies row by row: with a width of 8, i = 19 is column 3 of row 2.
            const int column = static_cast<int>(std::lround(x)) + mask.left + i % mask.width;
            const int row = baseline - mask.top + i / mask.width;
            // The pixels are written straight into memory, so whatever sticks out must be skipped.
            if (column < 0 || column >= paper.w || row < 0 || row >= paper.h) {
                continue;
            }
            // The pitch counts bytes and may be more than three for each pixel of a row.
            uint8_t* pixel = static_cast<uint8_t*>(paper.pixels) + row * paper.pitch + column * 3;
            for (int part = 0; part < 3; ++part) {
                // Cover 0 leaves the paper as it is, 255 gives full plum.
                pixel[part] = static_cast<uint8_t>(pixel[part] + (kPlum[part] - pixel[part]) * mask.cover[i] / 255);
            }
        }
        x += Fonts::Advance(letter) * kLetters;
    }
}

/// Until it is clicked, closed or answered by a key.
void WaitForAnswer(SDL_Window* window, SDL_Surface* paper)
{
    for (SDL_Event event;;) {
        // The window's surface is asked for anew each time, since SDL replaces it when the window
        // changes its size.
        SDL_BlitScaled(paper, nullptr, SDL_GetWindowSurface(window), nullptr); // the display may be narrower
        SDL_UpdateWindowSurface(window);
        // A failed wait ends it too, else the loop would spin.
        if (!SDL_WaitEvent(&event) || event.type == SDL_QUIT || event.type == SDL_KEYDOWN
            || event.type == SDL_MOUSEBUTTONUP) {
            return;
        }
    }
}

}

/// The system's own box can't write Chinese on every desktop.
void ShowAlert(const std::string& title, const std::string& text)
{
    std::vector<std::u32string> lines;
    int width = 0;
    for (const std::string& line : Text::Split(text, "\n")) {
        lines.push_back(Text::ToCodePoints(line));
        width = std::max(width, WidthOf(lines.back()));
    }
    width += 2 * kMargin;
    // Two lines need 2 * 34 + 2 * 30 = 128 pixels.
    const int height = static_cast<int>(lines.size()) * kLine + 2 * kMargin;
    SDL_Window* window = OpenDesktopWindow(title, width, height, 0);
    if (!window) {
        return;
    }
    SDL_Surface* paper = SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
    if (paper) {
        SDL_FillRect(paper, nullptr, SDL_MapRGB(paper->format, kPaper[0], kPaper[1], kPaper[2]));
        // The baseline is at the foot of the letters, so the first one lies a letter's height
        // below the margin.
        int baseline = kMargin + kLetters;
        for (const std::u32string& line : lines) {
            Write(*paper, line, kMargin, baseline);
            baseline += kLine;
        }
        WaitForAnswer(window, paper);
    }
    // Takes null as well, so a failed surface still gets to the cleaning up below.
    SDL_FreeSurface(paper);
    SDL_DestroyWindow(window);
    // Ends the video that `OpenDesktopWindow` started.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
