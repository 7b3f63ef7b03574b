/*
 * Turns marked text into triangles, caret positions and clickable areas. LayText, MeasureText and
 * FittingSize each build a short-lived setter, which reads the tags, joins leftward words and
 * looks up the advances once. Breaking into lines comes next, alone or inside the search for a
 * size, then clamping and evening where the overflow asks for them, and filling last. These steps
 * share the size, the advances and the lines, and a new break replaces the lines that earlier
 * steps made. Filling moves its pen in display pixels with y down and turns the corners back into
 * design pixels with y up.
 */
#include "engine/text/TextLayout.h"
#include "engine/render/Pictures.h"
#include "engine/text/Fonts.h"
#include "engine/text/Letters.h"
#include "engine/text/LineBreaker.h"
#include "engine/text/TextLook.h"

#include <numeric>

namespace {

// In parts of the letters' size.
constexpr float kLineHeight = 1.2f;
constexpr float kMiddle = 0.34f; // of Chinese letters, capitals and digits, above the baseline
constexpr float kSlant = 0.2f;
constexpr float kUnderline = 0.16f; // below the baseline
constexpr float kStrike = 0.3f; // above it
constexpr float kStroke = 0.08f; // their thickness

// The floor of the search in Shrink.
constexpr int kSmallest = 8;
// Larger than a real caret position, so Fill uses it to mark units that have no caret yet.
constexpr float kNoLimit = 1e9f;

/// Vowel signs and the like, which stand above or below the letter before them.
bool IsMark(char32_t letter)
{
    return (letter >= 0x0591 && letter <= 0x05BD) || (letter >= 0x0610 && letter <= 0x061A)
        || (letter >= 0x064B && letter <= 0x065F) || letter == 0x0670 || (letter >= 0x06D6 && letter <= 0x06ED)
        || (letter >= 0x08CA && letter <= 0x08FF);
}

/// Letters that join and run leftward become words, which are shaped and drawn as one. A longer word than people write
/// is drawn in pieces, and of a pile of marks only the first ones.
void JoinWords(std::vector<MarkedLetter>& letters)
{
    constexpr size_t kLongestWord = 30, kMostMarks = 3;
    std::vector<MarkedLetter> joined;
    for (size_t i = 0; i < letters.size();) {
        std::u32string word;
        size_t end = i, marks = 0;
        // A change of colour or link ends a word, because a word is drawn as one piece with one
        // colour and one link. Bold, italic and strokes aren't compared: the word takes them from
        // its first letter.
        for (; end < letters.size() && Fonts::RunsLeftward(letters[end].letter)
            && letters[end].color == letters[i].color && letters[end].link == letters[i].link;
            end++) {
            marks = IsMark(letters[end].letter) ? marks + 1 : 0;
            // Breaking only where no mark is pending keeps marks with their letter. A piece can
            // therefore reach 33 code points: 30 and three more marks.
            if (marks == 0 && word.size() >= kLongestWord) {
                break;
            }
            if (marks <= kMostMarks) {
                word += letters[end].letter;
            }
        }
        // The word keeps the unit of its first letter. Together with the unit of the letter after
        // it, this tells AddCarets how many units the word covers.
        joined.push_back(letters[i]);
        if (!word.empty()) {
            joined.back().letter = Fonts::NameWord(word);
        }
        // A letter that doesn't run leftward leaves `end` at `i`, so the loop has to step on by
        // itself.
        i = std::max(end, i + 1);
    }
    letters = std::move(joined);
}

/// The letters of a line from left to right. What runs leftward is turned round, with the spaces between.
std::vector<size_t> VisualOrder(const std::vector<MarkedLetter>& letters, const TextLine& line)
{
    std::vector<size_t> order;
    for (size_t i = line.first; i < line.end; i++) {
        order.push_back(i);
    }
    const auto leftward = [&](size_t at) { return Fonts::RunsLeftward(letters[at].letter); };
    const auto first = std::ranges::find_if(order, leftward);
    if (first == order.end()) {
        return order;
    }
    // A line that begins leftward runs so as a whole; only its other words keep their own direction.
    const auto last
        = first == order.begin() ? order.end() : std::find_if(order.rbegin(), order.rend(), leftward).base();
    // Two steps: the whole stretch is reversed, then the runs between leftward words and spaces
    // are reversed back. With X and Y as leftward words, "ab X 12 Y c" first becomes "ab Y 21 X c"
    // and then "ab Y 12 X c".
    std::reverse(first, last);
    const auto apart = [&](size_t at) { return leftward(at) || letters[at].letter == ' '; };
    for (auto from = first; from != last;) {
        const auto to = std::find_if(from, last, apart);
        std::reverse(from, to);
        from = to == last ? last : to + 1;
    }
    return order;
}

/// One text on its way to triangles. Works in display pixels, so that letters lie sharp on them.
class TypeSetter {
public:
    TypeSetter(std::string_view text, const TextStyle& style)
        : _style(style)
        , _text(ReadMarkup(text, style.tags))
        , _scale(Pictures::Instance().PixelScale())
        , _size(std::max(style.size, 1))
    {
        const auto leftward = [](const MarkedLetter& one) { return Fonts::RunsLeftward(one.letter); };
        // Joining has to come before the advances are looked up, because `_ems` runs parallel to
        // the letters by index.
        if (std::ranges::any_of(_text.letters, leftward)) {
            JoinWords(_text.letters);
        }
        _ems.reserve(_text.letters.size());
        for (const MarkedLetter& one : _text.letters) {
            _ems.push_back(Fonts::Advance(one.letter));
        }
    }

    void Break(float width);
    /// The largest size at which everything fits into the box.
    void Shrink(Vec2 box, int maxLines);
    /// The last line of a centred text would often be left with a single letter: two clauses get a line each, other
    /// lines become about equally long.
    void EvenLines(float width);
    /// Drops the lines and letters that don't fit.
    void Clamp(Vec2 box, int maxLines);
    int Size() const { return _size; }
    Vec2 PrintedSize() const;
    TextBlock Fill(float boxWidth);

    // Set when the smallest size of the search doesn't fit or when lines were dropped. EvenLines
    // then leaves the lines alone.
    bool cut = false;

private:
    /// A letter's place on its line.
    struct Pen {
        // Both are display pixels from the middle of the box, with y down.
        float x = 0;
        float baseline = 0;
    };

    float LineStep() const { return static_cast<float>(_size) * kLineHeight + static_cast<float>(_style.spacingY); }
    float HeightOf(size_t lines) const
    {
        // There is one gap fewer than there are lines. At size 20 with a spacing of 4, two lines
        // take 2 * 28 - 4 = 52.
        return LineStep() * static_cast<float>(lines) - static_cast<float>(_style.spacingY);
    }
    /// Of two lines. False when there is no good place.
    bool BreakAfterClause(float width);
    /// A box may be as low as the letters themselves.
    bool FitsHeight(size_t lines, float height) const
    {
        // A height of 0 or less means no limit. The last line's extra leading is forgiven, and
        // half a pixel for rounding: at size 20 one line is 24 high but fits a box of 20.
        return height <= 0 || HeightOf(lines) - static_cast<float>(_size) * (kLineHeight - 1) <= height + 0.5f;
    }
    void FillLine(TextBlock& block, const TextLine& line, Pen pen);
    void AddPiece(
        DrawList& list, const Letter::Piece& piece, Pen pen, const MarkedLetter& letter, uint32_t color) const;
    void AddStroke(const MarkedLetter& letter, Pen pen, float width, float above);
    void AddLink(TextBlock& block, const MarkedLetter& letter, Pen pen, float width) const;
    void AddCarets(TextBlock& block, size_t at, Pen pen, float width) const;
    void AddBar(DrawList& list, const Rect& pixels, uint32_t color) const;
    uint32_t FillColor(const MarkedLetter& letter) const;

    TextStyle _style;
    MarkedText _text;
    float _scale;
    int _size;
    // Advances at size 1, one for each entry of the letters. Trying another size then takes a
    // multiplication and no new look-up.
    std::vector<float> _ems;
    std::vector<float> _advances; // design pixels
    std::vector<TextLine> _lines;
    bool _brokeWord = false;

    uint32_t _outlineColor = 0;
    // Outlines are kept apart from fills until the end of Fill, so that the outline of one letter
    // can't cover the fill of its neighbour.
    DrawList _outlines;
    DrawList _fills;
    // One entry for each quad in the list of the same kind: whoever adds a quad must push its unit
    // too.
    std::vector<uint32_t> _outlineUnits;
    std::vector<uint32_t> _fillUnits;
    bool _complete = true; // all letters are drawn
};

// Works out the advances and lines afresh from the current `_size`, so it must run again after a
// change of size, and before anything that reads `_lines` or `_advances`.
void TypeSetter::Break(float width)
{
    _advances.resize(_ems.size());
    for (size_t i = 0; i < _ems.size(); i++) {
        // A letter without an advance gets no letter spacing either.
        _advances[i] = _ems[i] > 0 ? _ems[i] * static_cast<float>(_size) + static_cast<float>(_style.spacingX) : 0;
    }
    BrokenLines broken = BreakLines(_text.letters, _advances, width);
    _lines = std::move(broken.lines);
    _brokeWord = broken.brokeWord;
}

void TypeSetter::Shrink(Vec2 box, int maxLines)
{
    // Not a mere question: it leaves `_size` and the lines at the size that was tried last.
    const auto fits = [&](int size) {
        _size = size;
        Break(box.x);
        return !_brokeWord && FitsHeight(_lines.size(), box.y)
            && (maxLines <= 0 || _lines.size() <= static_cast<size_t>(maxLines));
    };
    if (fits(_size) || _size <= kSmallest) {
        return;
    }
    // The search keeps `above` at a size that failed and `best` at one that fits, or at the floor,
    // which is still untried. From 24 it may try 16 (fits), 20 (doesn't), 18 (fits) and 19
    // (doesn't), and ends at 18.
    int best = kSmallest;
    int above = _size;
    while (above - best > 1) {
        const int middle = (best + above) / 2;
        (fits(middle) ? best : above) = middle;
    }
    // The last try may have been a failure, so this call brings back the lines of `best` as well
    // as telling whether the floor itself fits.
    cut = !fits(best);
}

void TypeSetter::EvenLines(float width)
{
    const size_t lines = _lines.size();
    // After a cut, a new break would bring back the lines that Clamp dropped. When
    // BreakAfterClause succeeds, it has already put its two lines in place.
    if (cut || _style.align != TextAlign::Center || lines < 2 || width <= 0
        || (lines == 2 && BreakAfterClause(width))) {
        return;
    }
    // Looks for the narrowest width that still gives the same number of lines without breaking a
    // word. `enough` stays a usable width while `less` is too narrow, until they are within a
    // quarter of the letter size: from 400 at size 24 that takes seven halvings, down to 3.125.
    float enough = width;
    float less = 0;
    while (enough - less > static_cast<float>(_size) / 4) {
        const float middle = (enough + less) / 2;
        Break(middle);
        (!_brokeWord && _lines.size() == lines ? enough : less) = middle;
    }
    // The last width tried may have been too narrow, so the lines are made once more.
    Break(enough);
}

// Tries each clause mark as the end of the first line and keeps the split whose longer line is
// shortest. It needs the lines and advances of an earlier Break, and leaves the lines as they were
// when it returns false.
bool TypeSetter::BreakAfterClause(float width)
{
    constexpr std::u32string_view kMarks = U"，。：；！？…", kNarrowMarks = U",.:;!?"; // these need a space behind them
    constexpr std::u32string_view kNeverFirst = U"，。：；！？…”’）】》」』";
    constexpr float kStump = 0.4f; // of the other line
    if (std::ranges::count(_text.letters, U'\n', &MarkedLetter::letter) > 0) {
        return false; // the text has lines of its own
    }
    const size_t end = _lines.back().end;
    const float whole = std::accumulate(_advances.begin(), _advances.begin() + static_cast<ptrdiff_t>(end), 0.f);
    // Starting at the full width means that a split counts only if both lines are narrower than
    // that.
    float first = 0, longest = width;
    for (size_t i = 0; i + 1 < end; i++) {
        first += _advances[i];
        const char32_t mark = _text.letters[i].letter, next = _text.letters[i + 1].letter;
        const bool spaced = next == ' ' && kNarrowMarks.find(mark) != kNarrowMarks.npos;
        // The space behind a narrow mark belongs to neither line, so its advance is left out here
        // and the second line begins two letters after the mark.
        const float second = whole - first - (spaced ? _advances[i + 1] : 0);
        const auto [shorter, longer] = std::minmax(first, second);
        // The stump rule refuses 100 beside 260, since 0.4 * 260 is 104, but accepts 110 beside
        // 250.
        if ((spaced || (kMarks.find(mark) != kMarks.npos && kNeverFirst.find(next) == kNeverFirst.npos))
            && longer < longest && shorter >= kStump * longer) {
            longest = longer;
            _lines = { { 0, i + 1, first }, { i + (spaced ? 2 : 1), end, second } };
        }
    }
    return longest < width;
}

void TypeSetter::Clamp(Vec2 box, int maxLines)
{
    // One line always stays, even in a box too low for it.
    size_t most = 1;
    while (most < _lines.size() && FitsHeight(most + 1, box.y)
        && (maxLines <= 0 || most < static_cast<size_t>(maxLines))) {
        most++;
    }
    if (_lines.size() <= most) {
        return;
    }
    cut = true;
    _lines.resize(most);
    // The last line goes on to the edge, through the middle of a word.
    TextLine& last = _lines.back();
    float pen = 0;
    // Refills the last line from its first letter, past the place where it was broken, up to the
    // edge or the next line end in the text. Without a width only the line end stops it.
    for (size_t i = last.first; i < _text.letters.size() && _text.letters[i].letter != '\n'; i++) {
        pen += _advances[i];
        if (box.x > 0 && pen > box.x) {
            break;
        }
        last.end = i + 1;
        last.width = pen;
    }
}

Vec2 TypeSetter::PrintedSize() const
{
    float width = 0;
    for (const TextLine& line : _lines) {
        // Each advance includes the spacing behind its letter, and the last one isn't part of the
        // print: three letters of 10 with a spacing of 2 measure 36 - 2 = 34.
        width = std::max(width, line.width - static_cast<float>(line.width > 0 ? _style.spacingX : 0));
    }
    return { width, HeightOf(_lines.size()) };
}

// Has to be the last step and can run once, since it moves the collected quads out of the setter.
TextBlock TypeSetter::Fill(float boxWidth)
{
    TextBlock block;
    block.size = PrintedSize();
    block.lines = static_cast<int>(_lines.size());
    block.cut = cut;
    // The links must be in the block before the lines are filled, because AddLink finds them by
    // the letter's index.
    for (const std::string& target : _text.links) {
        block.links.push_back({ target, {} });
    }
    block.caretX.assign(_text.units + 1, kNoLimit);
    // The outline fades together with the text's own colour.
    _outlineColor = PackColor(_style.outline.WithAlpha(_style.outline.a * _style.color.a));

    // The middle of the first line, with y up from the middle of the box. Two lines of size 20 are
    // 48 high, so they lie at 12 and -12.
    float middle = block.size.y / 2 - static_cast<float>(_size) * kLineHeight / 2;
    for (const TextLine& line : _lines) {
        const float free = boxWidth - line.width;
        const float indent = _style.align == TextAlign::Left ? 0 : _style.align == TextAlign::Center ? free / 2 : free;
        // The baseline sits below the line's middle by `kMiddle`, which centres capitals and
        // digits on it. Rounding puts it on a whole display pixel.
        FillLine(block, line,
            { (indent - boxWidth / 2) * _scale, std::round((kMiddle * static_cast<float>(_size) - middle) * _scale) });
        middle -= LineStep();
    }
    // Going backwards lets a whole tag take the caret of what follows it: in "[b]A" units 0 to 2
    // get the caret of unit 3. The entry behind the last unit was set by FillLine.
    for (size_t i = block.caretX.size() - 1; i-- > 0;) { // tags have no place of their own
        if (block.caretX[i] == kNoLimit) {
            block.caretX[i] = block.caretX[i + 1];
        }
    }
    // Size, lines, links and carets are already valid in this block; just the triangles are
    // missing.
    if (!_complete) {
        return block; // a text appears whole, when its last letter has come
    }
    // Outlines go first, beneath the fills. The units have to be joined in the same order, or they
    // would no longer match their quads.
    block.triangles = std::move(_outlines);
    block.triangles.Append(_fills);
    block.quadUnits = std::move(_outlineUnits);
    block.quadUnits.insert(block.quadUnits.end(), _fillUnits.begin(), _fillUnits.end());
    return block;
}

void TypeSetter::FillLine(TextBlock& block, const TextLine& line, Pen pen)
{
    Letters& letters = Letters::Instance();
    const LetterLook plain = LetterLook::For(_size, _style.outlined, false, _scale);
    const LetterLook bold = LetterLook::For(_size, _style.outlined, true, _scale);
    for (const size_t at : VisualOrder(_text.letters, line)) {
        const MarkedLetter& one = _text.letters[at];
        const float width = _advances[at] * _scale;
        const Letter drawn = letters.Get(one.letter, one.bold ? bold : plain);
        // A missing letter doesn't stop the loop, so the rest are still asked for, and the carets
        // and links become complete.
        _complete &= drawn.drawn;
        if (drawn.outline.size.x > 0) {
            AddPiece(_outlines, drawn.outline, pen, one, _outlineColor);
            _outlineUnits.push_back(one.unit);
        }
        if (drawn.fill.size.x > 0) {
            AddPiece(_fills, drawn.fill, pen, one, FillColor(one));
            _fillUnits.push_back(one.unit);
        }
        if (one.underlined) {
            AddStroke(one, pen, width, -kUnderline);
        }
        if (one.struck) {
            AddStroke(one, pen, width, kStrike);
        }
        if (one.link >= 0) {
            AddLink(block, one, pen, width);
        }
        AddCarets(block, at, pen, width);
        // The pen itself keeps its fraction; AddPiece rounds a copy, so rounding errors don't add
        // up along the line.
        pen.x += width;
    }
    // With several lines the last one's end remains.
    block.caretX.back() = pen.x / _scale;
}

/// A word of several units has its carets from right to left.
void TypeSetter::AddCarets(TextBlock& block, size_t at, Pen pen, float width) const
{
    const MarkedLetter& letter = _text.letters[at];
    if (!Fonts::RunsLeftward(letter.letter)) {
        // A letter above 0xFFFF takes two units, and both get its left edge.
        std::fill_n(block.caretX.begin() + letter.unit, letter.letter > 0xFFFF ? 2 : 1, pen.x / _scale);
        return;
    }
    const uint32_t next = at + 1 < _text.letters.size() ? _text.letters[at + 1].unit : _text.units;
    for (uint32_t unit = letter.unit; unit < next; unit++) {
        // The first unit sits at the right edge: a word of three units, 30 wide and starting at 0,
        // gets its carets at 30, 20 and 10.
        const float share = static_cast<float>(next - unit) / static_cast<float>(next - letter.unit);
        block.caretX[unit] = (pen.x + width * share) / _scale;
    }
}

void TypeSetter::AddPiece(
    DrawList& list, const Letter::Piece& piece, Pen pen, const MarkedLetter& letter, uint32_t color) const
{
    const float left = std::round(pen.x) + piece.corner.x;
    const float top = pen.baseline + piece.corner.y;
    const float slant = letter.italic ? kSlant : 0;
    const float bottom = top + piece.size.y;
    // Shifts what is above the baseline to the right and what is below it to the left. A top 20
    // pixels above moves right by 4, a bottom 5 pixels below moves left by 1.
    const float leanTop = slant * (pen.baseline - top);
    const float leanBottom = slant * (pen.baseline - bottom);
    const float size = 1 / _scale;
    const Vec2 corners[] = {
        Vec2 { left + leanTop, -top } * size,
        Vec2 { left + piece.size.x + leanTop, -top } * size,
        Vec2 { left + piece.size.x + leanBottom, -bottom } * size,
        Vec2 { left + leanBottom, -bottom } * size,
    };
    list.AddQuad(piece.place.texture, corners, piece.place.uv, color);
}

void TypeSetter::AddStroke(const MarkedLetter& letter, Pen pen, float width, float above)
{
    const float size = static_cast<float>(_size) * _scale;
    // At least one pixel on either side of the middle, so that small letters keep a visible
    // stroke.
    const float half = std::max(1.f, std::round(size * kStroke / 2));
    const float y = std::round(pen.baseline - above * size);
    // The right end is rounded from the same sum that becomes the next letter's pen, so the bars
    // of neighbouring letters meet without a gap.
    const Rect bar { { std::round(pen.x), y - half }, { std::round(pen.x + width), y + half } };
    const LetterLook look = LetterLook::For(_size, _style.outlined, false, _scale);
    if (look.outline > 0) {
        const Vec2 rim { static_cast<float>(look.outline), static_cast<float>(look.outline) };
        // The rim surrounds the bar, and the drop lengthens it downwards.
        AddBar(_outlines, { bar.min - rim, bar.max + rim + Vec2 { 0, static_cast<float>(look.drop) } }, _outlineColor);
        _outlineUnits.push_back(letter.unit);
    }
    AddBar(_fills, bar, FillColor(letter));
    _fillUnits.push_back(letter.unit);
}

/// `pixels` has y down, as the pen has.
void TypeSetter::AddBar(DrawList& list, const Rect& pixels, uint32_t color) const
{
    const Atlas::Place white = Letters::Instance().White();
    const float size = 1 / _scale;
    const Vec2 corners[] = {
        Vec2 { pixels.min.x, -pixels.min.y } * size,
        Vec2 { pixels.max.x, -pixels.min.y } * size,
        Vec2 { pixels.max.x, -pixels.max.y } * size,
        Vec2 { pixels.min.x, -pixels.max.y } * size,
    };
    // Both texture corners are the same point, so the whole bar takes one even colour from the
    // letters' texture.
    list.AddQuad(white.texture, corners, { white.uv.Center(), white.uv.Center() }, color);
}

void TypeSetter::AddLink(TextBlock& block, const MarkedLetter& letter, Pen pen, float width) const
{
    // Undoes Fill's formula for the baseline and so gets back the middle of the line, with y up.
    const float middle = -pen.baseline / _scale + kMiddle * static_cast<float>(_size);
    const float half = static_cast<float>(_size) * kLineHeight / 2;
    const Rect area { { pen.x / _scale, middle - half }, { (pen.x + width) / _scale, middle + half } };
    std::vector<Rect>& areas = block.links[static_cast<size_t>(letter.link)].areas;
    // Letters of one line share a pen baseline and so get exactly the same `min.y`, which makes
    // the plain comparison work. A link that goes on in another line gets a further area there.
    if (!areas.empty() && areas.back().min.y == area.min.y) {
        areas.back().max.x = area.max.x;
    } else {
        areas.push_back(area);
    }
}

uint32_t TypeSetter::FillColor(const MarkedLetter& letter) const
{
    const Color given = letter.color.value_or(_style.color);
    const Color color = _style.outlined ? given : Ink(given);
    // A tag's colour still has to fade with the text: 0.5 in a text of 0.5 gives 0.25. The style's
    // own colour already contains that alpha and mustn't take it twice.
    return PackColor(letter.color ? color.WithAlpha(color.a * _style.color.a) : color);
}

}

TextBlock LayText(std::string_view text, const TextStyle& style, Vec2 box, TextOverflow overflow, int maxLines)
{
    TypeSetter setter(text, style);
    switch (overflow) {
    case TextOverflow::Shrink:
        setter.Shrink(box, maxLines);
        if (setter.cut) {
            setter.Clamp(box, maxLines);
        }
        setter.EvenLines(box.x);
        return setter.Fill(box.x);
    case TextOverflow::Clamp:
        setter.Break(box.x);
        setter.Clamp(box, maxLines);
        return setter.Fill(box.x);
    case TextOverflow::ResizeFreely:
        // Width 0 leaves just the text's own line ends, and the empty box in the next call limits
        // nothing but the number of lines.
        setter.Break(0);
        setter.Clamp({}, maxLines);
        // The widest printed line serves as the box, so shorter lines are aligned against it.
        return setter.Fill(setter.PrintedSize().x);
    case TextOverflow::ResizeHeight:
        setter.Break(box.x);
        // Height 0 lifts the limit on height, so `maxLines` alone decides what is dropped.
        setter.Clamp({ box.x, 0 }, maxLines);
        setter.EvenLines(box.x);
        return setter.Fill(box.x);
    }
    return {};
}

Vec2 MeasureText(std::string_view text, const TextStyle& style, float wrapWidth)
{
    // Nothing is shrunk or clamped here: the result covers all lines at the style's own size.
    TypeSetter setter(text, style);
    setter.Break(wrapWidth);
    return setter.PrintedSize();
}

int FittingSize(std::string_view text, const TextStyle& style, Vec2 box)
{
    TypeSetter setter(text, style);
    // 0 puts no limit on the lines. A style above the floor gets the floor back even if that
    // doesn't fit.
    setter.Shrink(box, 0);
    return setter.Size();
}

uint32_t LetterVersion() { return Letters::Instance().Version(); }
