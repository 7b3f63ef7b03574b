#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

/// A picture in memory: rows from the top, four bytes R, G, B, A a pixel, not premultiplied.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    static Image Blank(int width, int height);
    /// PNG, JPEG, WebP, BMP, GIF or SVG, told by its bytes. Nothing and a log line for broken or oversized ones.
    static std::optional<Image> Decode(std::span<const uint8_t> bytes);
    /// Width and height of a picture from its first bytes, without decoding it.
    static std::optional<Vec2> MeasureSize(std::span<const uint8_t> bytes);
    /// An SVG drawn at exactly this size.
    static std::optional<Image> DecodeSvg(std::span<const uint8_t> bytes, int width, int height);

    std::vector<uint8_t> ToPng() const;
    std::vector<uint8_t> ToJpeg(int quality = 75) const;
    Image Scaled(int newWidth, int newHeight) const;
    Image Cut(int x, int y, int cutWidth, int cutHeight) const;
    bool Empty() const { return pixels.empty(); }
};
