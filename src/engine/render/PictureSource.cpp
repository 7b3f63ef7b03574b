/*
 * Finds what a name is drawn from and draws it at a wanted size. An SVG goes before a PNG, and a
 * generated tile stands in when neither gives a usable size. Afterwards either _photo or _drawing
 * is filled, and Draw scales the one or renders the other. Larger drawings go through
 * PictureCache, with the SVG text as their key.
 */
#include "engine/render/PictureSource.h"
#include "engine/render/PictureCache.h"
#include "engine/storage/Files.h"

namespace {

constexpr Vec2 kShapeSize { 100, 100 };
constexpr int kSlowPixels = 200 * 200; // from here on reading a drawn picture beats drawing it

std::span<const uint8_t> BytesOf(std::string_view text)
{
    return { reinterpret_cast<const uint8_t*>(text.data()), text.size() };
}

std::optional<std::string> ReadPicture(std::string_view name, std::string_view ending)
{
    const auto path = Files::Locate("pictures", Format("{0}{1}", name, ending));
    return path ? Files::ReadContent(*path) : std::nullopt;
}

/// A rounded tile in one of the house's colours, so that two missing pictures can be told apart.
std::string TileFor(std::string_view name)
{
    struct Tone {
        const char* shade;
        const char* base;
        const char* light;
    };
    static constexpr Tone kTones[] = {
        { "#EE8B22", "#FFC536", "#FFE99A" },
        { "#C93A52", "#FF6F61", "#FFB0A3" },
        { "#2C9C92", "#45CDB8", "#B6F7E6" },
        { "#3FA573", "#66CF8A", "#B4F0B0" },
        { "#2E9BE6", "#63CBF7", "#BFF0FF" },
        { "#9D90AC", "#C9BFD2", "#E4DDEA" },
    };
    // The same name keeps its tone throughout a run, but with six tones different names can share
    // one.
    const Tone& tone = kTones[std::hash<std::string_view>()(name) % std::size(kTones)];
    return Format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
<rect x="6" y="6" width="88" height="88" rx="26" fill="{0}"/><rect x="6" y="6" width="88" height="77" rx="26" fill="{1}"/>
<path d="M21 34C22 27 26 22 34 20" fill="none" stroke="{2}" stroke-width="8" stroke-linecap="round"/>
<rect x="6" y="6" width="88" height="88" rx="26" fill="none" stroke="#3B2245" stroke-width="8"/></svg>)",
        tone.shade, tone.base, tone.light);
}

}

PictureSource::PictureSource(std::string_view name)
{
    // An empty name is a wish for nothing: it gets a clear photo and doesn't count as missing.
    if (name.empty()) {
        _photo = Image::Blank(4, 4);
        _size = { 4, 4 };
    } else if (auto drawing = ReadPicture(name, ".svg")) {
        // A broken SVG measures 0 x 0 and so ends up as a tile below.
        _size = Image::MeasureSvg(BytesOf(*drawing)).value_or(Vec2());
        _drawing = std::move(*drawing);
    } else if (const auto file = ReadPicture(name, ".png")) {
        *this = PictureSource(Image::Decode(BytesOf(*file)).value_or(Image()));
    }
    // Catches names without a file, files that can't be read and sizes below one pixel alike. The
    // tile is itself an SVG, so it is drawn like any other drawing.
    if (_size.x < 1 || _size.y < 1) {
        _missing = true;
        _drawing = TileFor(name);
        _size = kShapeSize;
    }
}

PictureSource::PictureSource(const Image& photo)
    : _photo(photo)
    , _size { static_cast<float>(photo.width), static_cast<float>(photo.height) }
{
}

bool PictureSource::TakesLong(int width, int height) const
{
    // Must not be less than kSlowPixels: Draw stores only from there on, and a smaller picture
    // would count as long every time.
    constexpr int kLongPixels = 400 * 400;
    return width * height >= kLongPixels && !PictureCache::Has(_drawing, width, height);
}

Image PictureSource::Draw(int width, int height) const
{
    if (!_photo.Empty()) {
        return width == _photo.width && height == _photo.height ? _photo : _photo.Scaled(width, height);
    }
    // 200 x 200 goes through the cache, 199 x 200 is simply drawn again.
    const bool slow = width * height >= kSlowPixels;
    if (slow) {
        if (auto kept = PictureCache::Load(_drawing, width, height)) {
            return std::move(*kept);
        }
    }
    const auto drawn = Image::DecodeSvg(BytesOf(_drawing), width, height);
    if (drawn && slow) {
        PictureCache::Store(_drawing, *drawn);
    }
    // A failed drawing isn't stored, and the caller gets a clear image of the size asked for, so
    // it needs no case for failure.
    return drawn.value_or(Image::Blank(width, height));
}
