/*
 * Lays text into triangles and keeps the result until something it depends on changes. Setters
 * drop the block through Relay; Block also compares box, colour and letter version on each call
 * and lays the text again when one differs. PrintedSize, LinkAt and FillGeometry all ask Block, so
 * it doesn't matter which comes first.
 */
#include "engine/widget/Label.h"

#include "engine/render/Pictures.h"
#include "engine/text/Letters.h"

namespace {

constexpr std::string_view kAligns[] = { "left", "center", "right" };
constexpr std::string_view kOverflows[] = { "shrink", "clamp", "free", "height" };

}

void Label::SetText(std::string_view text)
{
    if (text != _text) {
        _text = text;
        Relay();
    }
}

void Label::SetStyle(const TextStyle& style)
{
    if (!(style == _style)) {
        _style = style;
        Relay();
    }
}

void Label::SetFontSize(int size)
{
    TextStyle style = _style;
    style.size = size;
    SetStyle(style);
}

void Label::SetOverflow(TextOverflow overflow)
{
    if (overflow != _overflow) {
        _overflow = overflow;
        Relay();
    }
}

void Label::SetMaxLines(int lines)
{
    if (lines != _maxLines) {
        _maxLines = lines;
        Relay();
    }
}

void Label::SetVisibleUnits(int units)
{
    // No Relay here: the block holds all letters whatever the count, and FillGeometry hides the
    // rest. A text that types itself needn't be laid again for each letter.
    if (units != _visibleUnits) {
        _visibleUnits = units;
        MarkChanged();
    }
}

Vec2 Label::PrintedSize() { return Block().size; }

std::string Label::LinkAt(Vec2 world)
{
    // Link areas count from the middle of the box, as the block's vertices do until FillGeometry
    // adds the centre.
    const Vec2 at = GetNode().ToLocal(world) - LocalBox().Center();
    for (const TextLink& link : Block().links) {
        if (std::ranges::any_of(link.areas, [at](const Rect& area) { return area.Contains(at); })) {
            return link.target;
        }
    }
    return {};
}

void Label::MakePixelPerfect() { SetSize(PrintedSize()); }

void Label::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("text", _text);
    settings("fontSize", _style.size);
    settings("outlined", _style.outlined);
    settings("outline", _style.outline);
    settings("align", _style.align, kAligns);
    settings("spacingX", _style.spacingX);
    settings("spacingY", _style.spacingY);
    settings("overflow", _overflow, kOverflows);
    settings("maxLines", _maxLines);
}

void Label::OnSettings() { Relay(); }

void Label::Relay()
{
    _blockValid = false;
    MarkChanged();
    if (_overflow == TextOverflow::ResizeFreely || _overflow == TextOverflow::ResizeHeight) {
        Block(); // layouts ask for the size before anything is drawn
    }
}

const TextBlock& Label::Block()
{
    // Tint's alpha is left out, so that fading the label doesn't lay its text again.
    const Color color = _style.color * Tint().WithAlpha(1);
    const uint32_t letters = LetterVersion();
    if (_blockValid && _blockBox == _size && _blockColor == color && _blockLetters == letters) {
        return _block;
    }
    TextStyle style = _style;
    style.color = color;
    const uint64_t gaps = Pictures::Instance().Gaps();
    TextBlock before = std::exchange(_block, LayText(_text, style, _size, _overflow, _maxLines));
    // A gap count that moved during LayText means that the new block isn't whole. The old
    // triangles stand in only while their letters are still valid, and quadUnits goes with them
    // because it is indexed by their quads. Size and links are already the new ones.
    if (Pictures::Instance().Gaps() != gaps && _blockLetters >= Letters::Instance().OldestValid()) {
        _block.triangles = std::move(before.triangles); // the old words stay until the new ones are whole
        _block.quadUnits = std::move(before.quadUnits);
    }
    if (_overflow == TextOverflow::ResizeFreely) {
        _size = _block.size;
    } else if (_overflow == TextOverflow::ResizeHeight) {
        _size.y = _block.size.y;
    }
    // Taken after the resizing above, or the label's own change of _size would make the next call
    // lay the text again.
    _blockBox = _size;
    _blockColor = color;
    _blockLetters = letters;
    _blockValid = true;
    return _block;
}

void Label::FillGeometry(DrawList& list)
{
    const TextBlock& block = Block();
    list.Append(block.triangles);
    const Vec2 center = LocalBox().Center();
    const float alpha = std::clamp(_color.a, 0.f, 1.f);
    const std::span<Vertex> vertices = list.EditVertices();
    // Four vertices make a quad, hence i / 4. With 3 visible units, quads of units 0 to 2 show and
    // that of unit 3 gets opacity 0.
    for (size_t i = 0; i < vertices.size(); ++i) {
        // Letters still to come stay in the list: then the next one only changes its opacity.
        const bool shows = _visibleUnits < 0 || block.quadUnits[i / 4] < static_cast<uint32_t>(_visibleUnits);
        vertices[i].position += center;
        vertices[i].color = FadeColor(vertices[i].color, shows ? alpha : 0);
    }
}
