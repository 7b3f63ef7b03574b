#pragma once

#include "engine/render/Atlas.h"

/// How letters of one size are drawn, in pixels: the sheet's type table.
struct LetterLook {
    uint16_t size = 24;
    uint8_t outline = 0; // width of the outline round the letter; 0: none
    uint8_t drop = 0; // the outline once more, so much lower
    uint8_t grow = 0; // how much the fill is rounder than the font's
    uint8_t times = 1; // how often the fill is drawn, which makes small letters firm

    static LetterLook For(int designSize, bool outlined, bool bold, float pixelScale);
    bool operator==(const LetterLook&) const = default;
};

/// A letter on the atlas: two white images to be coloured, placed from the pen's start on the baseline, y down.
struct Letter {
    struct Piece {
        Atlas::Place place;
        Vec2 corner; // upper left, in pixels
        Vec2 size; // nothing to draw when zero
    };
    Piece outline;
    Piece fill;
    bool drawn = false; // else it is still to come
    uint32_t asked = 0; // at which count last, see `Letters::Tidy`
};

/// All drawn letters. They share textures, so that a screen's texts are drawn at once.
class Letters {
public:
    static Letters& Instance();

    /// Good until the next call. While pictures are hurried, a new one is empty until a later `Version`.
    const Letter& Get(char32_t letter, const LetterLook& look);
    /// A spot of plain white on the same texture, for lines under and through text.
    const Atlas::Place& White();
    /// Grows whenever the letters moved, or the display wants others.
    uint32_t Version();
    /// What was laid out in this version or a later one still shows its letters.
    uint32_t OldestValid() const { return _oldestValid; }
    /// After each frame that was drawn. Once many have gathered it lets everybody ask again. When all of that is drawn
    /// it drops what nobody has asked for.
    void Tidy();

private:
    struct Masks;

    Letter Add(const Masks& masks);
    void DropIdle();
    void Forget();

    Dict<uint64_t, Letter> _letters; // by look and letter
    std::optional<Atlas::Place> _white;
    float _pixelScale = 1; // of the display that they were drawn for
    Atlas _atlas { 1024 };
    uint32_t _version = 1;
    uint32_t _oldestValid = 1;
    int _coming = 0; // are drawn beside the frames
    bool _counting = false; // who still asks for what
    uint32_t _count = 0; // the version in which the last such count began
    size_t _needed = 0; // bytes that stayed after it
    int64_t _renewed = -1; // in this frame: what was on screen is drawn at once, however long it takes
};
