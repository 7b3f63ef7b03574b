#pragma once

#include "engine/text/TextLayout.h"
#include "engine/widget/Widget.h"

#include <string>

/// Text in a box. Its colour is the letters'; the style's is multiplied with it.
class Label : public Widget {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    int FontSize() const { return _style.size; }
    void SetFontSize(int size);
    TextOverflow Overflow() const { return _overflow; }
    void SetOverflow(TextOverflow overflow);
    void SetMaxLines(int lines);
    /// The first letters only, for texts that type themselves: UTF-16 units, tags not counted. Negative: all.
    void SetVisibleUnits(int units);
    Vec2 PrintedSize();
    /// The link under a point, or an empty text.
    std::string LinkAt(Vec2 world);

    void MakePixelPerfect() override;
    void FillGeometry(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnSettings() override;

private:
    void Relay();
    const TextBlock& Block();

    std::string _text;
    TextStyle _style;
    TextOverflow _overflow = TextOverflow::Shrink;
    int _maxLines = 0;
    int _visibleUnits = -1;
    TextBlock _block;
    bool _blockValid = false;
    Vec2 _blockBox; // what it was laid for
    Color _blockColor;
    uint32_t _blockLetters = 0;
};
