/*
 * Draws letters when they are first asked for, keeps them on a shared atlas and drops those out of
 * use. Get looks a letter up by code and look; a new one is drawn at once or in the background,
 * and its arrival raises the version. Whoever lays out text compares versions and asks again when
 * they have moved on. Tidy relies on this: it raises the version, and what nobody has asked for by
 * the end of the count is freed.
 */
#include "engine/text/Letters.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/text/Fonts.h"

namespace {

struct TypeRow {
    int from; // design pixels
    float outline;
    float drop;
    float grow;
    uint8_t times;
};
// Ordered from large to small, as the first row that fits is taken. The last one begins at 0 and
// catches the rest.
constexpr TypeRow kOutlined[] = {
    { 56, 7, 4, 2, 1 }, { 37, 5, 4, 1, 1 }, { 27, 4, 2, 0, 2 }, { 0, 2, 1, 0, 2 }, // more would clog Chinese letters
};
constexpr TypeRow kOnPaper[] = {
    { 44, 0, 0, 1, 1 },
    { 0, 0, 0, 0, 3 },
};

// 63 is the most that fits into the six bits that Get's key has for it.
uint8_t Pixels(float wanted) { return static_cast<uint8_t>(std::clamp(ToInt(wanted + 0.5f), 0, 63)); }

Image ToImage(const LetterMask& mask)
{
    Image image = Image::Blank(mask.width, mask.height);
    for (size_t i = 0; i < mask.cover.size(); i++) {
        const uint8_t pixel[] = { 255, 255, 255, mask.cover[i] };
        std::copy_n(pixel, 4, &image.pixels[i * 4]);
    }
    return image;
}

}

struct Letters::Masks {
    LetterMask fill, outline;

    void Draw(const Fonts::Pen& pen, const LetterLook& look)
    {
        const LetterMask plain = pen(look.size, 0);
        // A letter without ink leaves both masks empty and still counts as drawn.
        if (plain.cover.empty()) {
            return;
        }
        fill = plain;
        if (look.grow > 0) {
            fill.Grow(pen(look.size, look.grow), look.grow);
        }
        fill.Firm(look.times);
        if (look.outline > 0) {
            outline = plain;
            // The pen gives only the edge here; joined with the plain letter it covers the inside
            // as well.
            outline.Join(pen(look.size, look.outline));
            const LetterMask once = outline;
            outline.Join(once, look.drop);
        }
    }
};

LetterLook LetterLook::For(int designSize, bool outlined, bool bold, float pixelScale)
{
    const std::span<const TypeRow> rows = outlined ? std::span<const TypeRow>(kOutlined) : kOnPaper;
    // Needs a design size of at least 0, or no row fits. An outlined size 40 takes the row from
    // 37.
    const TypeRow& row = *std::ranges::find_if(rows, [&](const TypeRow& one) { return designSize >= one.from; });
    // Letters shrunk below the sheet's smallest keep its proportions.
    const float scale = pixelScale * std::min(1.f, static_cast<float>(designSize) / 20);
    // For outlined size 10 at pixel scale 2 the scale is 2 * 10 / 20 = 1: size 20, outline 2, drop
    // 1.
    LetterLook look;
    look.size = static_cast<uint16_t>(std::clamp(ToInt(static_cast<float>(designSize) * pixelScale + 0.5f), 1, 1023));
    look.outline = Pixels(row.outline * scale);
    look.drop = Pixels(row.drop * scale);
    look.grow = Pixels((row.grow + (bold ? 1 : 0)) * scale);
    look.times = row.times;
    return look;
}

Letters& Letters::Instance()
{
    static Letters letters;
    return letters;
}

const Letter& Letters::Get(char32_t letter, const LetterLook& look)
{
    if (_atlas.Lost()) {
        Forget();
    }
    // Packs the letter and its look into one number. The look takes 10 + 6 + 6 + 6 + 2 = 30 bits,
    // so a size above 1023 or more than 3 times would run into its neighbour; LetterLook::For
    // keeps to these ranges.
    uint64_t key = letter;
    for (const auto& [value, bits] :
        { std::pair { look.size, 10 }, { look.outline, 6 }, { look.drop, 6 }, { look.grow, 6 }, { look.times, 2 } }) {
        key = key << bits | value;
    }
    if (const auto known = _letters.Find(key)) {
        if (!known->drawn) {
            Pictures::Instance().NoteGap();
        }
        known->asked = _count;
        return *known;
    }
    const auto masks = std::make_shared<Masks>();
    const auto draw = [masks, pen = Fonts::PenFor(letter), look] { masks->Draw(pen, look); };
    if (!Pictures::Instance().Hurried() || _renewed == Clock::FrameCount()) {
        // The masks are read right after this, so the drawing must be done when Spend returns.
        Pictures::Instance().Spend(draw);
        return _letters[key] = Add(*masks);
    }
    _coming++;
    Background::RunNext(draw, [this, masks, key, awaited = Pictures::Instance().Await()] {
        _coming--;
        // Forget may have cleared the table meanwhile, or the letter may have been drawn at once
        // since; then these masks are dropped.
        if (const auto waiting = _letters.Find(key); waiting && !waiting->drawn) {
            *waiting = Add(*masks);
            _version++;
        }
    });
    Pictures::Instance().NoteGap();
    // Leaves an entry that isn't drawn, so the next Get finds it and starts no second drawing.
    return _letters[key];
}

Letter Letters::Add(const Masks& masks)
{
    const auto add = [this](const LetterMask& mask) {
        if (mask.cover.empty()) {
            return Letter::Piece();
        }
        // Masks count their top upwards and pieces have y down, hence the minus.
        return Letter::Piece { _atlas.Add(ToImage(mask)),
            { static_cast<float>(mask.left), static_cast<float>(-mask.top) },
            { static_cast<float>(mask.width), static_cast<float>(mask.height) } };
    };
    return { .outline = add(masks.outline), .fill = add(masks.fill), .drawn = true, .asked = _count };
}

const Atlas::Place& Letters::White()
{
    if (!_white) {
        Image spot = Image::Blank(4, 4);
        std::ranges::fill(spot.pixels, 255);
        _white = _atlas.Add(spot);
    }
    return *_white;
}

uint32_t Letters::Version()
{
    const float pixelScale = Pictures::Instance().PixelScale();
    if (_atlas.Lost() || _pixelScale != pixelScale) {
        _pixelScale = pixelScale;
        // After a change of scale this frame's letters are drawn at once; after lost textures they
        // may come later. Asked before Forget clears the atlas.
        _renewed = _atlas.Lost() ? -1 : Clock::FrameCount();
        Forget();
    }
    return _version;
}

void Letters::Tidy()
{
    if (_coming > 0) {
        return; // until it has come a text may show its old words, and asks only for the new ones
    }
    // At pixel scale 1 this is 20 MiB.
    const auto many = static_cast<size_t>(20 * Pictures::Instance().PixelScale()) << 20; // bytes
    // A count runs from one Tidy to the next that finds nothing coming. Holding twice what the
    // last count kept starts a new one, so a screen that needs much doesn't cause one after
    // another.
    if (std::exchange(_counting, false)) {
        DropIdle();
    } else if (_atlas.Held() > std::max(many, 2 * _needed)) {
        _counting = true;
        _count = ++_version;
    }
}

void Letters::DropIdle()
{
    Dict<uint64_t, Letter> kept;
    for (const auto& [key, letter] : _letters) {
        if (letter.asked == _count) {
            kept.Set(key, letter);
        } else {
            _atlas.Free(letter.outline.place);
            _atlas.Free(letter.fill.place);
        }
    }
    _letters = std::move(kept);
    _needed = _atlas.Held();
    // Older layouts may point to places that were just freed.
    _oldestValid = _version;
}

void Letters::Forget()
{
    _counting = false;
    _needed = 0;
    _letters.Clear();
    _white.reset();
    _atlas.Clear();
    _oldestValid = ++_version;
}
