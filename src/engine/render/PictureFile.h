#pragma once

#include "base/Bytes.h"
#include "base/Geometry.h"

#include <optional>

struct SDL_RWops;
struct SDL_Surface;

/// The file of a picture, looked through before a library reads it. Libraries trust what a file tells of itself, and
/// some files are made by strangers.
struct PictureFile {
    /// PNG, JPEG or WebP, told by its first bytes; nothing for any other and for one whose parts don't fit together.
    static std::optional<PictureFile> Check(ByteView bytes);

    SDL_Surface* (*read)(SDL_RWops*); // the reader of this kind alone
    Vec2 size; // as the reader will find it
    Bytes bytes; // what is needed to draw it
};
