#pragma once

#include "engine/render/Image.h"

#include <string>
#include <string_view>

/// What a picture is drawn from: a file of content/pictures, an image from elsewhere, or a generated tile for a name
/// without a file.
class PictureSource {
public:
    explicit PictureSource(std::string_view name);
    explicit PictureSource(const Image& photo);

    /// Its own size in design pixels.
    Vec2 Size() const { return _size; }
    bool Missing() const { return _missing; }
    /// Drawings are sharp at any size, photos at most at their own.
    bool IsDrawing() const { return _photo.Empty(); }
    /// Large, and not drawn by an earlier run.
    bool TakesLong(int width, int height) const;
    Image Draw(int width, int height) const;

private:
    std::string _drawing; // SVG
    Image _photo;
    Vec2 _size;
    bool _missing = false;
};
