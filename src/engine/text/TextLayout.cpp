#include "engine/text/TextLayout.h"
#include "engine/render/Atlas.h"

#include <SDL_ttf.h>

namespace {

struct Letter {
    Atlas::Place place;
    Vec2 size;
    float advance = 0;
};

Atlas& Letters()
{
    static Atlas atlas(1024);
    return atlas;
}

const Letter& Find(char32_t point, int size)
{
    static Dict<uint64_t, std::unique_ptr<Letter>> letters;
    auto& letter = letters[uint64_t(size) << 32 | point];
    if (letter) {
        return *letter;
    }
    letter = std::make_unique<Letter>();
    static TTF_Font* font = [] {
        TTF_Init();
        return TTF_OpenFont("/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Bold.ttf", 24);
    }();
    if (!font) {
        return *letter;
    }
    TTF_SetFontSize(font, size);
    int advance = 0;
    TTF_GlyphMetrics32(font, point, nullptr, nullptr, nullptr, nullptr, &advance);
    letter->advance = static_cast<float>(advance);
    if (SDL_Surface* drawn = TTF_RenderGlyph32_Blended(font, point, { 255, 255, 255, 255 })) {
        SDL_Surface* plain = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
        Image image = Image::Blank(plain->w, plain->h);
        for (int y = 0; y < plain->h; y++) {
            std::copy_n(static_cast<uint8_t*>(plain->pixels) + y * plain->pitch, plain->w * 4,
                &image.pixels[static_cast<size_t>(y) * plain->w * 4]);
        }
        letter->place = Letters().Add(image);
        letter->size = { static_cast<float>(plain->w), static_cast<float>(plain->h) };
        SDL_FreeSurface(drawn);
        SDL_FreeSurface(plain);
    }
    return *letter;
}

}

TextBlock LayText(std::string_view text, const TextStyle& style, Vec2 box, TextOverflow, int)
{
    TextBlock block;
    block.lines = 1;
    block.size = MeasureText(text, style);
    const float free = box.x - block.size.x;
    float x = -box.x / 2 + (style.align == TextAlign::Left ? 0 : style.align == TextAlign::Center ? free / 2 : free);
    const float y = block.size.y / 2;
    for (const char32_t point : Text::ToCodePoints(text)) {
        const Letter& letter = Find(point, style.size);
        const Vec2 corners[] = { { x, y }, { x + letter.size.x, y }, { x + letter.size.x, y - letter.size.y },
            { x, y - letter.size.y } };
        block.triangles.AddQuad(letter.place.texture, corners, letter.place.uv, PackColor(style.color));
        block.caretX.insert(block.caretX.end(), point > 0xFFFF ? 2 : 1, x);
        x += letter.advance;
    }
    block.caretX.push_back(x);
    return block;
}

Vec2 MeasureText(std::string_view text, const TextStyle& style, float)
{
    float width = 0;
    for (const char32_t point : Text::ToCodePoints(text)) {
        width += Find(point, style.size).advance;
    }
    return { width, static_cast<float>(style.size) * 1.2f };
}

uint32_t LetterVersion() { return 1; }
