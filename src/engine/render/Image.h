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
    /// PNG, JPEG, WebP, BMP or GIF, told by its bytes. Nothing and a log line for broken or oversized ones.
    static std::optional<Image> Decode(std::span<const uint8_t> bytes);
    /// An SVG drawn at exactly this size. Only for drawings that ship with the game: one made in bad faith (a line of
    /// endlessly many dashes) could keep the program busy for ever.
    static std::optional<Image> DecodeSvg(std::span<const uint8_t> bytes, int width, int height);
    /// Its own size, or nothing when it is broken.
    static std::optional<Vec2> MeasureSvg(std::span<const uint8_t> bytes);

    std::vector<uint8_t> ToPng() const;
    std::vector<uint8_t> ToJpeg(int quality = 75) const;
    Image Scaled(int newWidth, int newHeight) const;
    Image Cut(int x, int y, int cutWidth, int cutHeight) const;
    bool Empty() const { return pixels.empty(); }
};
