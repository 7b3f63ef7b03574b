#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

/// A picture in memory: rows from the top, four bytes R, G, B, A a pixel, not premultiplied.
struct Image {
    /// Far beyond what any screen shows.
    static constexpr int kLargestSide = 8192;

    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    static Image Blank(int width, int height);
    /// PNG, JPEG or WebP, told by its bytes. Nothing and a log line for broken ones and those with a longer side, which
    /// cost no memory. What strangers send needs a `largestSide` that fits its place, and is
    /// never WebP, in which a small file can ask for endless tables.
    static std::optional<Image> Decode(std::span<const uint8_t> bytes, int largestSide = kLargestSide);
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
