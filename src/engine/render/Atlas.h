#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Image.h"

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
    /// What comes from now on lies on textures of its own, so that the present ones can go when all has moved.
    void StartAnew(int pageSize);
    int PageSize() const { return _pageSize; }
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
    void AddPage();
    Shelf* FindShelf(Page& page, int width, int height) const;

    int _pageSize;
    std::vector<Page> _pages;
    uint32_t _generation = 0; // of the device that has the textures
    double _cleared = 0; // when
};
