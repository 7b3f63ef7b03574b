/*
 * Finds a font for each letter, measures it and draws it as a mask of coverage, and combines such
 * masks. NameWord files a whole word under a number above all code points, which Advance and
 * PenFor then take like a letter. PenFor picks the font and copies the word's text beforehand, so
 * the pen it returns touches only a drawing handle, under Draw's lock. The word table, the
 * measuring handles and the table of advances have no lock, so NameWord, Advance and PenFor belong
 * on one thread.
 */
#include "engine/text/Fonts.h"
#include "engine/host/Machine.h"
#include "engine/storage/Files.h"

#include <SDL_ttf.h>
#include <mutex>

namespace {

constexpr int kMeasuringSize = 1000; // finer than any rounding
// One past the last Unicode code point, so a single comparison tells words from letters.
constexpr char32_t kFirstWord = 0x110000;
constexpr char32_t kUnknown = U'□';

/// Debian's places; a phone brings them in content/fonts.
struct FontFile {
    const char* file;
    const char* folder;
    const char* package;
    // Without a new name the third path in Open just repeats the second.
    const char* newName = file; // in a later Debian
};
constexpr FontFile kFontFiles[] = {
    { "LXGWWenKai-Bold.ttf", "truetype/lxgw-wenkai", "fonts-lxgw-wenkai", "LXGWWenKai-Medium.ttf" },
    { "NotoSansCJK-Bold.ttc", "opentype/noto", "fonts-noto-cjk" },
    { "NotoSansArabic-Bold.ttf", "truetype/noto", "fonts-noto-core" },
};

/// One font file, opened when first needed. Measuring has a handle of its own: changing a size drops what SDL_ttf
/// keeps.
struct Font {
    TTF_Font* measuring = nullptr;
    TTF_Font* drawing = nullptr;
};

Font Open(const FontFile& wanted)
{
    if (!TTF_WasInit() && TTF_Init() != 0) {
        Log::Error("No text can be drawn: {0}", TTF_GetError());
        return {};
    }
    // The first file that opens wins, so a font in content/fonts goes before the system's. An
    // unreadable one is logged and the next place is tried.
    for (const std::string& path : { Files::ContentRoot() + "/fonts/" + wanted.file,
             Format("/usr/share/fonts/{0}/{1}", wanted.folder, wanted.file),
             Format("/usr/share/fonts/{0}/{1}", wanted.folder, wanted.newName) }) {
        if (!Files::Exists(path)) {
            continue;
        }
        const std::span<const uint8_t> file = Machine::MapFile(path); // SDL_ttf would read every letter from the disk
        // Both handles read straight from the mapped bytes, which must therefore stay mapped as
        // long as the fonts are open. The 1 lets SDL_ttf free the stream, not the bytes.
        const auto open
            = [file](int size) { return TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), ToInt(file.size())), 1, size); };
        Font font { open(kMeasuringSize), open(24) };
        if (font.measuring && font.drawing) {
            TTF_SetFontHinting(font.measuring, TTF_HINTING_NONE);
            TTF_SetFontHinting(font.drawing, TTF_HINTING_LIGHT);
            return font;
        }
        Log::Error("The font {0} can't be read: {1}", path, TTF_GetError());
    }
    Log::Error("The font {0} is missing: install {1} or put it into content/fonts", wanted.file, wanted.package);
    return {};
}

Font& FontAt(size_t index)
{
    // A failed Open is kept as a Font without handles, so the search and its log lines happen once
    // per font.
    static std::optional<Font> fonts[std::size(kFontFiles)];
    auto& font = fonts[index];
    if (!font) {
        font = Open(kFontFiles[index]);
    }
    return *font;
}

struct Words {
    Dict<std::string, char32_t> names;
    std::vector<std::string> texts;
};
Words& AllWords()
{
    static Words words;
    return words;
}

bool IsWord(char32_t letter) { return letter >= kFirstWord; }
const std::string& TextOf(char32_t word) { return AllWords().texts[word - kFirstWord]; }

/// Controls, joiners and variation marks, which only steer their neighbours.
bool IsInvisible(char32_t letter)
{
    return letter < 0x20 || (letter >= 0x7F && letter < 0xA0) || letter == 0xAD
        || (letter >= 0x200B && letter <= 0x200F) || (letter >= 0x202A && letter <= 0x202E)
        || (letter >= 0x2060 && letter <= 0x206F) || (letter >= 0xFE00 && letter <= 0xFE0F) || letter == 0xFEFF
        || (letter >= 0xE0000 && letter < kFirstWord);
}

/// The first font that has the letter; a word goes by its first one.
Font* FontFor(char32_t letter)
{
    // A word needs at least one code point, as the first is taken unasked.
    const char32_t sample = IsWord(letter) ? Text::ToCodePoints(TextOf(letter))[0] : letter;
    for (size_t i = 0; i < std::size(kFontFiles); i++) {
        Font& font = FontAt(i);
        if (font.measuring && TTF_GlyphIsProvided32(font.measuring, sample)) {
            return &font;
        }
    }
    return nullptr;
}

// Direction and script stay set on the handle, so Draw sets them for every letter, plain ones
// included.
void SetDirection(TTF_Font* font, bool leftward)
{
    TTF_SetFontDirection(font, leftward ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    TTF_SetFontScriptName(font, leftward ? "Arab" : "Zyyy");
}

float Measure(char32_t letter)
{
    if (IsInvisible(letter)) {
        return 0;
    }
    if (IsWord(letter)) {
        const Font* font = FontFor(letter);
        int width = 0;
        if (font) {
            SetDirection(font->measuring, true);
            // Joined letters change shape and width with their neighbours, so the word is measured
            // whole. A width of 1830 at size 1000 becomes 1.83.
            TTF_SizeUTF8(font->measuring, TextOf(letter).c_str(), &width, nullptr);
        }
        return static_cast<float>(width) / kMeasuringSize;
    }
    const Font* font = FontFor(letter);
    if (!font) {
        // A letter that no font has takes the width of the box that PenFor draws for it. If the
        // box is missing too, the result is 0, which also ends the recursion.
        return letter == kUnknown ? 0 : Fonts::Advance(kUnknown);
    }
    int advance = 0;
    TTF_GlyphMetrics32(font->measuring, letter, nullptr, nullptr, nullptr, nullptr, &advance);
    return static_cast<float>(advance) / kMeasuringSize;
}

/// Reads the opacity of what SDL_ttf drew and cuts off empty rows and columns.
LetterMask ReadMask(const SDL_Surface& drawn, int penX, int baseline)
{
    const auto cover = [&](int x, int y) {
        // The fourth byte of each pixel is its opacity. Rows are pitch bytes apart, which may be
        // more than width times 4.
        return static_cast<const uint8_t*>(drawn.pixels)[static_cast<ptrdiff_t>(y) * drawn.pitch + x * 4 + 3];
    };
    // Starts inside out, so the first covered pixel sets all four edges. If none is covered, the
    // right edge stays at 0 and the left at drawn.w; the negative width is raised to 0 below and
    // the mask stays empty.
    SDL_Rect box { drawn.w, drawn.h, 0, 0 }; // w and h are the right and lower edge here
    for (int y = 0; y < drawn.h; y++) {
        for (int x = 0; x < drawn.w; x++) {
            if (cover(x, y)) {
                box = { std::min(box.x, x), std::min(box.y, y), std::max(box.w, x + 1), std::max(box.h, y + 1) };
            }
        }
    }
    // The top is counted upwards from the baseline: with the baseline at row 20 and the first
    // covered row 6 it is 14.
    LetterMask mask { box.x - penX, baseline - box.y, std::max(box.w - box.x, 0), std::max(box.h - box.y, 0), {} };
    mask.cover.reserve(static_cast<size_t>(mask.width) * static_cast<size_t>(mask.height));
    for (int y = box.y; y < box.h; y++) {
        for (int x = box.x; x < box.w; x++) {
            mask.cover.push_back(cover(x, y));
        }
    }
    return mask;
}

/// `word`: its text, when the letter names one.
LetterMask Draw(TTF_Font* drawing, char32_t letter, const std::string& word, int pixels, int outline)
{
    // One lock for all fonts. Size, outline and direction are state of the shared handle, so it
    // must be held from the first setting until the surface is rendered.
    static std::mutex handles;
    const std::lock_guard lock(handles);
    TTF_SetFontSize(drawing, pixels);
    // The metrics are taken without an outline, which is added separately when the pen's place is
    // worked out. With outline 3, left -2, ascent 20 and top 22 the pen starts at column 5 and the
    // baseline is row 25.
    TTF_SetFontOutline(drawing, 0);
    SetDirection(drawing, IsWord(letter));
    const int ascent = TTF_FontAscent(drawing);
    int left = 0;
    int top = 0;
    if (!IsWord(letter)) {
        TTF_GlyphMetrics32(drawing, letter, &left, nullptr, nullptr, &top, nullptr);
    }
    TTF_SetFontOutline(drawing, outline);
    SDL_Surface* drawn = IsWord(letter) ? TTF_RenderUTF8_Blended(drawing, word.c_str(), { 0, 0, 0, 255 })
                                        : TTF_RenderGlyph32_Blended(drawing, letter, { 0, 0, 0, 255 });
    if (!drawn) {
        return {};
    }
    // What reaches over the left or the upper edge moves the rest.
    LetterMask mask = ReadMask(*drawn, outline + std::max(0, -left), outline + std::max(ascent, top));
    SDL_FreeSurface(drawn);
    return mask;
}

}

void LetterMask::Join(const LetterMask& other, int down)
{
    if (other.cover.empty()) {
        return;
    }
    // Tops count upwards, so moving down subtracts: a top of 14 moved down by 3 becomes 11.
    const int otherTop = other.top - down;
    // An empty mask has left and top 0, which say nothing about a place and must not stretch the
    // common box.
    const bool first = cover.empty();
    LetterMask both;
    both.left = first ? other.left : std::min(left, other.left);
    both.top = first ? otherTop : std::max(top, otherTop);
    const int right = std::max(first ? other.left : left + width, other.left + other.width);
    // Bottoms count upwards as well, so the lower of the two is the smaller number.
    const int bottom = std::min(first ? otherTop : top - height, otherTop - other.height);
    both.width = right - both.left;
    both.height = both.top - bottom;
    both.cover.resize(static_cast<size_t>(both.width) * static_cast<size_t>(both.height));
    const auto lay = [&both](const LetterMask& mask, int maskTop) {
        for (int y = 0; y < mask.height; y++) {
            const size_t row = static_cast<size_t>(both.top - maskTop + y) * static_cast<size_t>(both.width);
            for (int x = 0; x < mask.width; x++) {
                uint8_t& to = both.cover[row + static_cast<size_t>(mask.left - both.left + x)];
                const int from = mask.cover[static_cast<size_t>(y * mask.width + x)];
                // Lays one coverage over the other: the new one hides its share and the old one
                // shows through the rest. 128 over 128 gives 128 + 63 = 191, and the sum can't
                // pass 255.
                to = static_cast<uint8_t>(from + to * (255 - from) / 255);
            }
        }
    };
    lay(*this, top);
    lay(other, otherTop);
    *this = std::move(both);
}

void LetterMask::Grow(const LetterMask& rounder, int pixels)
{
    // Join replaces size, place and coverage, yet the gaps must be looked for in the letter as it
    // was.
    const LetterMask plain = *this;
    Join(rounder);
    for (int y = 0; y < plain.height; y++) {
        for (int x = 0; x < plain.width; x++) {
            // Two strokes that each grow by `pixels` narrow the gap between them by twice that.
            // Gaps up to two pixels wider count too: growing by 1 guards gaps of up to 4.
            if (plain.IsGap(x, y, 2 * pixels + 2)) {
                // The joined mask may begin further left and higher, so the position is shifted by
                // the difference of the corners.
                uint8_t& one = cover[static_cast<size_t>((y + top - plain.top) * width + x + plain.left - left)];
                // Two parts of the plain letter to one of the grown one: an empty pixel that
                // growing would fill to 255 gets 85.
                one = static_cast<uint8_t>((2 * plain.cover[static_cast<size_t>(y * plain.width + x)] + one) / 3);
            }
        }
    }
}

bool LetterMask::IsGap(int x, int y, int widest) const
{
    // Only nearly full coverage counts as a stroke; soft edges belong to the gap. Outside the mask
    // there is none.
    const auto inked = [&](int column, int row) {
        return column >= 0 && row >= 0 && column < width && row < height
            && cover[static_cast<size_t>(row * width + column)] >= 230;
    };
    // Counts the steps to the nearest stroke on both sides. In a gap of columns 5 to 7 the pixel
    // at 6 has 2 and 2; their sum is one more than the gap's width of 3, hence the widest + 1. A
    // pixel on a stroke has before at 0 and is no gap.
    const auto between = [&](int column, int row, int dx, int dy) {
        int before = 0, behind = 0;
        while (before <= widest && !inked(column - before * dx, row - before * dy)) {
            before++;
        }
        while (before + behind <= widest + 1 && !inked(column + behind * dx, row + behind * dy)) {
            behind++;
        }
        return before > 0 && before + behind <= widest + 1;
    };
    // The gap must also be there half of `widest` further along the strokes, both ways. A notch or
    // a corner where strokes meet fails this and may fill up.
    const auto alongside = [&](int dx, int dy) {
        const int step = widest / 2;
        return between(x, y, dx, dy) && between(x - step * dy, y - step * dx, dx, dy)
            && between(x + step * dy, y + step * dx, dx, dy);
    };
    return alongside(1, 0) || alongside(0, 1);
}

void LetterMask::Firm(int times)
{
    for (uint8_t& one : cover) {
        // Each drawing leaves the same share of the gap open, so the shares multiply: 128 drawn
        // twice gives 192. Once changes nothing.
        const double gap = 1 - one / 255.0;
        one = static_cast<uint8_t>((1 - std::pow(gap, times)) * 255 + 0.5);
    }
}

char32_t Fonts::NameWord(std::u32string_view word)
{
    Words& words = AllWords();
    std::string text = Text::FromCodePoints(word);
    char32_t& name = words.names[text];
    // A word that is new to the table gets 0 here, which is never a name. The same word gets the
    // same name each time, and no word is removed, so names stay good.
    if (!name) {
        name = kFirstWord + static_cast<char32_t>(words.texts.size());
        words.texts.push_back(std::move(text));
    }
    return name;
}

bool Fonts::RunsLeftward(char32_t letter)
{
    return IsWord(letter) || (letter >= 0x0590 && letter <= 0x08FF) || (letter >= 0xFB1D && letter <= 0xFDFF)
        || (letter >= 0xFE70 && letter <= 0xFEFC);
}

float Fonts::Advance(char32_t letter)
{
    static Dict<char32_t, float> advances;
    if (const auto known = advances.Find(letter)) {
        return *known;
    }
    // Measure may call back here for the box and add an entry, so the table is written only after
    // it has returned.
    const float advance = Measure(letter);
    advances[letter] = advance;
    return advance;
}

Fonts::Pen Fonts::PenFor(char32_t letter)
{
    const Font* font = IsInvisible(letter) ? nullptr : FontFor(letter);
    if (font) {
        // The word's text is captured as a copy, because the table may grow while the pen runs on
        // another thread.
        return [drawing = font->drawing, letter, word = IsWord(letter) ? TextOf(letter) : ""](
                   int pixels, int outline) { return Draw(drawing, letter, word, pixels, outline); };
    }
    const bool showsNothing = IsInvisible(letter) || letter == kUnknown;
    return showsNothing ? [](int, int) { return LetterMask(); } : PenFor(kUnknown);
}
