/*
 * Turns the bytes of picture files into rows of RGBA pixels and back, and resizes or cuts such
 * pixels in memory. A file to decode first passes PictureFile::Check and the size limits, and only
 * then does SDL_image read it; drawings are measured with pugixml before they are drawn. Both ways
 * in end in FromSurface, which copies the surface into an Image, and both writers share Encode. A
 * failed decode gives nothing and a failed write an empty vector, each with a log line. No state
 * is kept between calls.
 */
#include "engine/render/Image.h"
#include "engine/render/PictureFile.h"

#include <SDL_image.h>
#include <cstring>
#include <pugixml.hpp>

namespace {

// At four bytes a pixel this is 64 MB. It binds before the side limit does: 8192 x 2048 just
// passes, 8192 x 2049 doesn't.
constexpr int64_t kMostPixels = 4096 * 4096;
constexpr size_t kLargestSvg = 1 << 20;

bool IsSensible(Vec2 size, int largestSide = Image::kLargestSide)
{
    const auto side = static_cast<float>(largestSide);
    return size.x >= 1 && size.y >= 1 && size.x <= side && size.y <= side
        && static_cast<double>(size.x) * size.y <= kMostPixels;
}

// Takes over the surface, which may be null after a failed load, and frees it on every way out.
std::optional<Image> FromSurface(SDL_Surface* loaded)
{
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(loaded, &SDL_FreeSurface);
    if (!loaded || loaded->w <= 0 || loaded->h <= 0) {
        Log::Warning("A broken picture: {0}", SDL_GetError());
        return std::nullopt;
    }
    if (loaded->format->format != SDL_PIXELFORMAT_RGBA32) {
        // The conversion runs before reset lets go of the old surface, so its source is still
        // alive. When it fails the pointer becomes null, which the next test catches.
        surface.reset(SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface) {
        Log::Warning("A picture can't be converted: {0}", SDL_GetError());
        return std::nullopt;
    }
    Image image = Image::Blank(surface->w, surface->h);
    const size_t row = static_cast<size_t>(image.width) * 4;
    for (int y = 0; y < image.height; y++) {
        // SDL may pad its rows, so `pitch` can exceed width * 4. One copy of the whole block would
        // then slant the picture.
        const auto* from = static_cast<const uint8_t*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch;
        std::memcpy(&image.pixels[static_cast<size_t>(y) * row], from, row);
    }
    return image;
}

/// Runs one of SDL_image's writers on a surface over the pixels.
std::vector<uint8_t> Encode(const Image& image, const std::function<int(SDL_Surface*, SDL_RWops*)>& write)
{
    if (image.Empty()) {
        return {};
    }
    // The surface only borrows the pixels, and freeing it leaves them alone. The image has to
    // outlive it.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(image.pixels.data()), image.width, image.height, 32,
            image.width * 4, SDL_PIXELFORMAT_RGBA32),
        &SDL_FreeSurface);
    // A stream over memory can't grow, so the room is set aside beforehand: 100 x 100 pixels get
    // 40000 + 5000 + 65536 = 110536 bytes. What isn't used is cut off at the end.
    std::vector<uint8_t> bytes(image.pixels.size() + image.pixels.size() / 8 + 65536); // no writer needs more
    SDL_RWops* target = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    const bool written = surface && target && write(surface.get(), target) == 0;
    // The position after writing is the file's length. It must be read before the stream is
    // closed, which is why the writers are told not to close it themselves.
    const auto length = written ? SDL_RWtell(target) : 0;
    if (target) {
        SDL_RWclose(target);
    }
    if (!written) {
        Log::Warning("A picture can't be written: {0}", SDL_GetError());
    }
    bytes.resize(static_cast<size_t>(std::max<Sint64>(length, 0)));
    return bytes;
}

}

// Negative sides count as 0, and resize fills with zeros, so the picture starts out as transparent
// black.
Image Image::Blank(int width, int height)
{
    Image image { std::max(width, 0), std::max(height, 0), {} };
    image.pixels.resize(static_cast<size_t>(image.width) * static_cast<size_t>(image.height) * 4);
    return image;
}

// The last two numbers of the viewBox are the fallback, and `width` and `height` each replace
// their own side where present. A viewBox of "0 0 24 12" with width="48" measures 48 x 12.
std::optional<Vec2> Image::MeasureSvg(std::span<const uint8_t> bytes)
{
    pugi::xml_document document;
    if (bytes.size() > kLargestSvg || !document.load_buffer(bytes.data(), bytes.size())) {
        return std::nullopt;
    }
    const pugi::xml_node svg = document.child("svg");
    const auto view = Text::Split(Text::Replace(svg.attribute("viewBox").value(), ",", " "), " ", true);
    Vec2 size = view.size() == 4 ? Vec2 { NumberOr<float>(view[2]), NumberOr<float>(view[3]) } : Vec2 {};
    size.x = svg.attribute("width").as_float(size.x);
    size.y = svg.attribute("height").as_float(size.y);
    return svg && size.x > 0 && size.y > 0 ? std::optional(size) : std::nullopt;
}

std::optional<Image> Image::Decode(std::span<const uint8_t> bytes, int largestSide)
{
    const std::optional<PictureFile> file = PictureFile::Check(bytes);
    if (!file) {
        Log::Warning("Not a picture, or a broken one ({0} bytes)", bytes.size());
        return std::nullopt;
    }
    // The reader also tells the kind. With the default limit of 8192 WebP passes; with a smaller
    // one, such as 1024, it doesn't.
    if (largestSide < kLargestSide && file->read == &IMG_LoadWEBP_RW) {
        Log::Warning("A stranger's picture is neither PNG nor JPEG");
        return std::nullopt;
    }
    // The size was read from the header alone, so a huge picture is turned down before memory for
    // its pixels is asked for.
    if (!IsSensible(file->size, largestSide)) {
        Log::Warning("A picture of {0} x {1} is too large", file->size.x, file->size.y);
        return std::nullopt;
    }
    // The reader gets the bytes that Check kept, not the caller's. They belong to `file`, which
    // outlives the stream. A null result is left to FromSurface.
    SDL_RWops* source = SDL_RWFromConstMem(file->bytes.data(), static_cast<int>(file->bytes.size()));
    SDL_Surface* loaded = file->read(source);
    SDL_RWclose(source);
    return FromSurface(loaded);
}

std::optional<Image> Image::DecodeSvg(std::span<const uint8_t> bytes, int width, int height)
{
    // Measuring serves as the test for a readable SVG; its result isn't needed, as the caller sets
    // the size.
    if (!MeasureSvg(bytes) || !IsSensible({ static_cast<float>(width), static_cast<float>(height) })) {
        Log::Warning("A broken SVG, or one to be drawn at {0} x {1}", width, height);
        return std::nullopt;
    }
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    SDL_Surface* drawn = IMG_LoadSizedSVG_RW(source, width, height);
    SDL_RWclose(source);
    return FromSurface(drawn);
}

std::vector<uint8_t> Image::ToPng() const
{
    return Encode(*this, [](SDL_Surface* surface, SDL_RWops* target) { return IMG_SavePNG_RW(surface, target, 0); });
}

std::vector<uint8_t> Image::ToJpeg(int quality) const
{
    Image solid = *this; // on white, as it keeps no transparency
    for (size_t i = 0; i < solid.pixels.size(); i += 4) {
        const int opacity = solid.pixels[i + 3];
        for (size_t colour = i; colour < i + 3; colour++) {
            // Black at opacity 128 becomes (0 + 255 * 127) / 255 = 127, while a fully opaque pixel
            // keeps its colour exactly.
            solid.pixels[colour] = static_cast<uint8_t>((solid.pixels[colour] * opacity + 255 * (255 - opacity)) / 255);
        }
        solid.pixels[i + 3] = 255;
    }
    return Encode(solid,
        [quality](SDL_Surface* surface, SDL_RWops* target) { return IMG_SaveJPG_RW(surface, target, 0, quality); });
}

// From 3 pixels to 2 the step is 1.5: the first new pixel takes all of old pixel 0 and half of
// pixel 1. Enlarging works the same way, but as each new pixel then lies mostly within one old
// one, edges stay blocky.
Image Image::Scaled(int newWidth, int newHeight) const
{
    Image scaled = Blank(newWidth, newHeight);
    if (Empty() || scaled.Empty()) {
        return scaled;
    }
    // Every new pixel is the mean of the area that it covers, weighted by opacity.
    const double stepX = static_cast<double>(width) / newWidth;
    const double stepY = static_cast<double>(height) / newHeight;
    for (int y = 0; y < newHeight; y++) {
        const double top = y * stepY;
        // Rounding may carry the last edge slightly beyond the picture, and the loop would then
        // read a row that isn't there. The right edge is held back likewise.
        const double bottom = std::min<double>((y + 1) * stepY, height);
        for (int x = 0; x < newWidth; x++) {
            const double left = x * stepX;
            const double right = std::min<double>((x + 1) * stepX, width);
            double sum[4] = {};
            double area = 0;
            for (int fromY = static_cast<int>(top); fromY < bottom; fromY++) {
                const double high = std::min<double>(fromY + 1, bottom) - std::max<double>(fromY, top);
                for (int fromX = static_cast<int>(left); fromX < right; fromX++) {
                    const double part = high * (std::min<double>(fromX + 1, right) - std::max<double>(fromX, left));
                    const uint8_t* from = &pixels[(static_cast<size_t>(fromY) * width + fromX) * 4];
                    for (int i = 0; i < 3; i++) {
                        // Colours count by their opacity, so the hidden colour of clear pixels
                        // doesn't bleed in. Opaque red beside a clear pixel gives red 255 at
                        // opacity 128, not a darker red.
                        sum[i] += part * from[3] * from[i];
                    }
                    sum[3] += part * from[3];
                    area += part;
                }
            }
            uint8_t* to = &scaled.pixels[(static_cast<size_t>(y) * newWidth + x) * 4];
            // Where all is clear there is no colour to divide out, and the zeros from Blank stay.
            for (int i = 0; i < 3 && sum[3] > 0; i++) {
                to[i] = static_cast<uint8_t>(sum[i] / sum[3] + 0.5);
            }
            to[3] = area > 0 ? static_cast<uint8_t>(sum[3] / area + 0.5) : 0;
        }
    }
    return scaled;
}

// What lies outside is left out, not filled: Cut(-2, 0, 5, 5) of a 10 x 10 picture is 3 wide and 5
// high.
Image Image::Cut(int x, int y, int cutWidth, int cutHeight) const
{
    const int left = std::clamp(x, 0, width);
    const int top = std::clamp(y, 0, height);
    // The sum is made in double because x + cutWidth could overflow an int. With `left` as the
    // lower bound a negative width gives an empty cut.
    const int right = ToInt(std::clamp<double>(double(x) + cutWidth, left, width));
    const int bottom = ToInt(std::clamp<double>(double(y) + cutHeight, top, height));
    Image cut = Blank(right - left, bottom - top);
    const size_t row = static_cast<size_t>(cut.width) * 4;
    // A cut without width can still have a height; the test on `row` keeps the loop from indexing
    // empty pixels.
    for (int i = 0; i < cut.height && row > 0; i++) {
        std::memcpy(&cut.pixels[static_cast<size_t>(i) * row],
            &pixels[(static_cast<size_t>(top + i) * static_cast<size_t>(width) + static_cast<size_t>(left)) * 4], row);
    }
    return cut;
}
