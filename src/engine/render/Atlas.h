#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Image.h"

/// Packs pictures into shared textures, so that many are drawn at once. Each gets a rim that repeats its edge:
/// filtering doesn't bleed into its neighbours. Nothing is freed singly, only all together.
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
    void Clear();
    size_t Pages() const { return _pages.size(); }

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
    };
    Shelf* FindShelf(Page& page, int width, int height) const;

    int _pageSize;
    std::vector<Page> _pages;
};
