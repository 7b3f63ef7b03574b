/*
 * Checks how a string becomes drawable text: ReadMarkup turns it into letters with colours,
 * BreakLines splits those by width, and MeasureText and LayText give the size and the finished
 * block. Expected line lengths are counted in letters, either with each width set to 1 or as
 * multiples of the font size. The device and the pixel scale are shared by the whole process, so
 * the tests that change them compare LetterVersion before and after.
 */
#include "engine/text/TextLayout.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/text/Fonts.h"
#include "engine/text/LineBreaker.h"

#include <gtest/gtest.h>

namespace {

// Joins the letters back into UTF-8, so that a result can be compared with a plain literal;
// colours are lost on the way.
std::string Letters(const MarkedText& text)
{
    std::string letters;
    for (const MarkedLetter& one : text.letters) {
        Text::Append(letters, one.letter);
    }
    return letters;
}

TEST(Markup, TakesWholeTagsAndLeavesTheRestAsText)
{
    // Only a complete, known tag disappears. In "[[b]1]" the first bracket starts no tag, "[b]" is
    // taken out, and the "[1]" that remains is not read a second time. With false as the second
    // argument the whole source comes back, tags included.
    const struct {
        const char* text;
        const char* shown;
    } cases[] = {
        { "[FF0000]red[-] plain", "red plain" },
        { "[ff0000AA]a[80FF00FF]b[-]c[-][-]d", "abcd" },
        { "[b]x[/b][i]y[/i][u]z[/u][s]w[/s]", "xyzw" },
        { "[url=http://a/b?c=1]go[/url]!", "go!" },
        { "[]", "[]" },
        { "[12] [FF00] [GG0000] [x] [b", "[12] [FF00] [GG0000] [x] [b" },
        { "[[b]1]", "[1]" },
    };
    for (const auto& row : cases) {
        EXPECT_EQ(Letters(ReadMarkup(row.text, true)), row.shown) << row.text;
        EXPECT_EQ(Letters(ReadMarkup(row.text, false)), row.text);
    }
    // Colours nest: [-] returns to the colour before, so c is red again like a, and d, after the
    // last [-], has no colour of its own. AA is 170, hence an alpha of 170 / 255.
    const MarkedText nested = ReadMarkup("[ff0000AA]a[00FF00]b[-]c[-]d", true);
    EXPECT_EQ(nested.letters[0].color, Color::Hex(0xFF0000, 170 / 255.f));
    EXPECT_EQ(nested.letters[1].color, Color::Hex(0x00FF00));
    EXPECT_EQ(nested.letters[2].color, nested.letters[0].color);
    EXPECT_EQ(nested.letters[3].color, std::nullopt);
}

TEST(Markup, CutsAnEndlessText)
{
    constexpr size_t kMost = 20'000;
    for (const char* letter : { "a", "字" }) {
        std::string endless;
        for (size_t i = 0; i < 2 * kMost; ++i) {
            endless += letter;
        }
        // The limit counts letters, not bytes: 40,000 times a three-byte letter is 120,000 bytes,
        // of which 60,000 or 20,000 letters remain.
        EXPECT_EQ(Letters(ReadMarkup(endless, true)), endless.substr(0, endless.size() / 2));
    }
}

TEST(LineBreaker, BreaksWhereReadersExpectIt)
{
    // The spaces at a break are dropped, a word longer than a line is split, and a width of 0
    // means no limit. In the row with the full stop, four letters would fit on the first line, but
    // the stop would then begin the second, so the letter before it moves down too.
    const struct {
        const char* text;
        float width; // letters a line
        const char* lines;
    } cases[] = {
        { "one two three", 8, "one two|three" },
        { "one  two", 4, "one|two" },
        { "unbreakable", 4, "unbr|eaka|ble" },
        { "可以购买玩伴", 4, "可以购买|玩伴" },
        { "可以购买。玩伴", 4, "可以购|买。玩伴" }, // a full stop never begins a line
        { "他说「你好」", 3, "他说|「你|好」" }, // nor does an opening bracket end it
        { "获得100金币", 4, "获得|100金|币" },
        { "剪断12根绳子", 4, "剪断|12根绳|子" }, // a number keeps its measure word
        { "a\n\nb", 9, "a||b" },
        { "a b c", 0, "a b c" },
        { "", 5, "" },
    };
    for (const auto& row : cases) {
        const MarkedText text = ReadMarkup(row.text, false);
        std::string lines;
        // Each letter is 1 wide, so the width of a row is simply its number of letters.
        for (const TextLine& line : BreakLines(text.letters, std::vector(text.letters.size(), 1.f), row.width).lines) {
            // The bar goes before each line but the first. Looking at line.first as well keeps the
            // bar when the lines so far were empty, so the blank line in "a\n\nb" shows up as
            // "a||b".
            lines += lines.empty() && line.first == 0 ? "" : "|";
            for (size_t i = line.first; i < line.end; i++) {
                Text::Append(lines, text.letters[i].letter);
            }
        }
        EXPECT_EQ(lines, row.lines) << row.text;
    }
}

TEST(TextLayout, KeepsToItsBox)
{
    const std::string text = "在商店的每日特卖中，可以购买玩伴 and a few English words";
    const TextStyle style;
    const Vec2 full = MeasureText(text, style);
    const Vec2 box { 200, 50 };

    const TextBlock shrunk = LayText(text, style, box, TextOverflow::Shrink);
    EXPECT_FALSE(shrunk.cut);
    EXPECT_LE(shrunk.size.x, box.x);
    EXPECT_LT(shrunk.size.y, box.y * 1.1f);
    // Shrinking must not overdo it: the block still has to fill more than half of the box, 5,000
    // of its 10,000 square units.
    EXPECT_GT(shrunk.size.x * shrunk.size.y, box.x * box.y / 2); // and no smaller than it must be

    const TextBlock clamped = LayText(text, style, box, TextOverflow::Clamp);
    EXPECT_TRUE(clamped.cut);
    EXPECT_LE(clamped.size.x, box.x);
    // The comparison adds 0 or 1: a size of 20 needs 44 for two lines and gets both, while 24
    // would need 52.8 and get one.
    EXPECT_EQ(clamped.lines, 1 + (box.y >= style.size * 2.2f));

    const TextBlock free = LayText(text, style, box, TextOverflow::ResizeFreely);
    EXPECT_EQ(free.size, full);
    const TextBlock high = LayText(text, style, box, TextOverflow::ResizeHeight);
    // Text broken to the box's width can't take fewer lines than its unbroken width divided by
    // that width.
    EXPECT_GE(high.lines, ToInt(full.x / box.x));
    EXPECT_EQ(high.size.y, MeasureText(text, style, box.x).y);
    // The last argument caps the number of lines, even where the height may grow.
    EXPECT_EQ(LayText(text, style, box, TextOverflow::ResizeHeight, 2).lines, 2);
}

TEST(TextLayout, DrawsNoEndlessWordsAndNoPilesOfMarks)
{
    const auto repeat = [](std::string_view letter, int times) {
        std::string text;
        for (int i = 0; i < times; i++) {
            text += letter;
        }
        return text;
    };
    constexpr std::string_view kLetter = "ب", kMark = "\u064B";
    const TextStyle style { .size = 20 };
    const std::string letter(kLetter);
    // Marks sit on the letter before them, so a pile of them must cost no more width than three
    // do.
    EXPECT_EQ(
        MeasureText(letter + repeat(kMark, 10'000), style, 0).x, MeasureText(letter + repeat(kMark, 3), style, 0).x);
    // This word has no space to break at, so it has to be split inside to stay within 400.
    EXPECT_GT(MeasureText(repeat(kLetter, 1000), style, 400).y, MeasureText(letter, style, 400).y)
        << "it has many lines";
}

TEST(TextLayout, LeavesNoSingleLetterOnTheLastLineOfACentredText)
{
    const struct {
        const char* text;
        int longest; // line, in letters
    } cases[] = {
        { "每周还能多领两百点的经验", 6 }, { "有了战令，每周还能多领两百点", 9 }, // with its clause
        { "好，每周还能多领两百点经验", 7 }, // that one is too short
    };
    for (const auto& row : cases) {
        TextStyle style;
        const auto letter = static_cast<float>(style.size);
        // Half a letter less than the whole text, so that filling the first line would leave
        // exactly one letter for the second.
        const float width = MeasureText(row.text, style).x - letter / 2;
        const TextBlock centred = LayText(row.text, style, { width, 100 }, TextOverflow::Shrink);
        EXPECT_EQ(centred.lines, 2);
        // Twelve letters are split 6 and 6. With a clause of five in front, the break falls after
        // its comma and leaves 9; a clause of two is ignored, and thirteen letters split 7 and 6.
        EXPECT_NEAR(centred.size.x, letter * static_cast<float>(row.longest), 1) << row.text;
        style.align = TextAlign::Left;
        // Left-aligned text isn't balanced: its first line stays as full as it can be.
        EXPECT_GT(LayText(row.text, style, { width, 100 }, TextOverflow::Shrink).size.x, width - letter);
    }
}

TEST(TextLayout, KnowsWhereCaretsAndLinksAre)
{
    TextStyle style;
    style.align = TextAlign::Left;
    const TextBlock plain = LayText("a𠀀b", style, { 100, 30 }, TextOverflow::Clamp); // the second one takes two units
    // Carets are counted in UTF-16 units: 1 + 2 + 1 units make four, and one more caret stands
    // after the end.
    ASSERT_EQ(plain.caretX.size(), 5u);
    // The origin is the middle of the box, so the left edge of a box 100 wide is at -50.
    EXPECT_EQ(plain.caretX.front(), -50);
    EXPECT_TRUE(std::ranges::is_sorted(plain.caretX));
    EXPECT_FLOAT_EQ(plain.caretX.back() - plain.caretX.front(), plain.size.x);

    const TextBlock linked = LayText("see [url=there]here[/url]", style, { 200, 30 }, TextOverflow::Clamp);
    ASSERT_EQ(linked.links.size(), 1u);
    EXPECT_EQ(linked.links[0].target, "there");
    ASSERT_EQ(linked.links[0].areas.size(), 1u);
    // Tags take no caret: "see " is four units, so the link starts at caret 4 and reaches to the
    // last one.
    EXPECT_FLOAT_EQ(linked.links[0].areas[0].min.x, linked.caretX[4]);
    EXPECT_FLOAT_EQ(linked.links[0].areas[0].max.x, linked.caretX.back());

    const TextBlock arabic = LayText("ab مرحبا", style, { 200, 30 }, TextOverflow::Clamp);
    // Arabic runs from right to left, so the caret before its first letter, unit 3, is further
    // right than the one before its last, unit 7.
    EXPECT_GT(arabic.caretX[3], arabic.caretX[7]);
}

TEST(TextLayout, DrawsAllOutlinesBehindAllFills)
{
    TextStyle style;
    style.color = Color::Hex(0xFFF5DC);
    const TextBlock block = LayText("ab[FF0000]c", style, { 200, 30 }, TextOverflow::Shrink);
    std::vector<uint32_t> colors;
    // Four vertices make a quad, and the first one's colour stands for it.
    for (size_t i = 0; i < block.triangles.Vertices().size(); i += 4) {
        colors.push_back(block.triangles.Vertices()[i].color);
    }
    const uint32_t ink = PackColor(style.outline);
    const uint32_t paper = PackColor(style.color);
    EXPECT_EQ(colors, std::vector({ ink, ink, ink, paper, paper, PackColor({ 1, 0, 0, 1 }) }));
    // Units count in the source with its tags: "[FF0000]" takes 2 to 9, so c is unit 10. The list
    // repeats because outline and fill name the same letter.
    EXPECT_EQ(block.quadUnits, std::vector<uint32_t>({ 0, 1, 10, 0, 1, 10 }));
    EXPECT_EQ(block.triangles.Commands().size(), 1u);

    const uint32_t version = LetterVersion();
    Device::Use(MakeCountingDevice(1280, 720));
    // Textures belong to a device, so another device must raise the version and give new layouts a
    // new texture.
    EXPECT_GT(LetterVersion(), version);
    const TextBlock again = LayText("ab", style, { 200, 30 }, TextOverflow::Shrink);
    EXPECT_NE(again.triangles.Commands()[0].texture, block.triangles.Commands()[0].texture);
}

TEST(TextLayout, DrawsFinerLettersOnDenseDisplays)
{
    const auto letter = [] {
        const TextBlock block = LayText("H", {}, { 200, 30 }, TextOverflow::Shrink);
        // The outline's quad comes first, so the last four vertices are the letter's fill; corners
        // 0 and 2 are opposite each other.
        const std::span<const Vertex> corners = block.triangles.Vertices().last(4);
        return std::pair(corners[2].position.x - corners[0].position.x, corners[2].uv.x - corners[0].uv.x);
    };
    const auto [width, texels] = letter();
    const uint32_t version = LetterVersion();
    Pictures::Instance().SetPixelScale(3);
    EXPECT_GT(LetterVersion(), version);
    const auto [denseWidth, denseTexels] = letter();
    EXPECT_NEAR(denseWidth, width, 1);
    // The letter keeps its size on the display but covers about three times as many texels, give
    // or take a tenth.
    EXPECT_NEAR(denseTexels, texels * 3, texels * 0.3f);
    // The scale outlives the test, so it is put back for those that follow.
    Pictures::Instance().SetPixelScale(1);
}

TEST(LetterMask, DenseLettersStayReadableWhenTheyGrowRounder)
{
    const Fonts::Pen pen = Fonts::PenFor(U'鼻');
    LetterMask nose = pen(44, 0);
    nose.Grow(pen(44, 1), 1);
    int gaps = 0;
    // Walks down the middle column and counts each step from an inked row to a free one. It starts
    // at row 1 because it looks at the row above.
    for (int y = 1, column = nose.width / 2; y < nose.height; y++) {
        const auto inked = [&](int row) { return nose.cover[static_cast<size_t>(row * nose.width + column)] > 160; };
        gaps += inked(y - 1) && !inked(y) ? 1 : 0;
    }
    EXPECT_GE(gaps, 5);
}

}
