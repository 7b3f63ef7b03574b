#pragma once

#include "engine/render/Image.h"

#include <string_view>

/// Keeps drawn pictures on the disk, because large ones take long to draw. Everything in here can be drawn again: a
/// damaged or missing file is only slower.
namespace PictureCache {

/// `source` is the drawing's own text, so that a changed drawing is never taken for the old one.
std::optional<Image> Load(std::string_view source, int width, int height);
bool Has(std::string_view source, int width, int height);
/// Nobody waits for the disk.
void Store(std::string_view source, const Image& image);

/// Flat colour packs well as runs of equal pixels, and far faster than any PNG.
std::string Pack(const Image& image);
std::optional<Image> Unpack(std::string_view packed);

}
