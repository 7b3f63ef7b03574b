#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Image.h"

#include <chrono>

/// Packs pictures into shared textures, so that many are drawn at once. Each gets a rim that repeats its edge:
/// filtering doesn't bleed into its neighbours. Only whole textures are freed.
class Atlas {
public:
    struct Place {
        TextureId texture = 0;
        Rect uv;
    };

    explicit Atlas(int pageSize)
        : _pageSize(pageSize)
    {
    }
    Place Add(const Image& image);
    /// The device lost the textures, or there is another device.
    bool Lost() const;
    /// So much has gathered that some of it can't be in sight any more: packing anew saves memory.
    bool Full() const;
    void Clear();
    /// Frees the textures that aren't among `used`.
    void KeepOnly(const std::vector<TextureId>& used);
    size_t Bytes() const;

private:
    struct Shelf {
        int top = 0;
        int height = 0;
        int used = 0;
    };
    struct Page {
        TextureId texture = 0;
        std::vector<Shelf> shelves;
        int used = 0;
        size_t bytes = 0;
    };
    Shelf* FindShelf(Page& page, int width, int height) const;

    int _pageSize;
    std::vector<Page> _pages;
    uint32_t _generation = 0; // of the device that has the textures
    std::chrono::steady_clock::time_point _cleared;
};
