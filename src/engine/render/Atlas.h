#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Image.h"

/// Packs pictures into shared textures, so that many are drawn at once. Each gets a rim that repeats its edge:
/// filtering doesn't bleed into its neighbours. The room of one that is freed serves others.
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
    /// Of a large one only the rows that show something are kept: `uv` then reaches above and below the texture. One
    /// that is shown `stretched` stays whole.
    Place Add(const Image& image, bool stretched = false);
    /// Nobody may show it any more: its place soon shows something else.
    void Free(const Place& place);
    /// Shows nothing.
    const Place& Blank();
    /// The device lost the textures, or there is another device.
    bool Lost() const;
    void Clear();
    /// Of textures that are yet to come.
    void SetPageSize(int pageSize) { _pageSize = pageSize; }
    size_t Bytes() const;
    /// Without the room between the pictures.
    size_t Held() const { return _held; }

private:
    struct Gap {
        int left = 0;
        int width = 0;
    };
    struct Shelf {
        int top = 0;
        int height = 0;
        std::vector<Gap> gaps; // from left to right, never touching
    };
    struct Page {
        TextureId texture = 0;
        int side = 0;
        std::vector<Shelf> shelves; // from top to bottom, without a space between them; none for a single picture
        size_t bytes = 0;

        bool IsFree(const Shelf& shelf) const { return !shelf.gaps.empty() && shelf.gaps[0].width == side; }
        size_t GiveBack(const Rect& uv);
    };
    struct Spot {
        size_t page = 0;
        size_t shelf = 0;
    };
    Place AddAlone(const Image& image, bool stretched);
    std::optional<Spot> FindSpot(int width, int height) const;

    int _pageSize;
    std::vector<Page> _pages;
    std::optional<Place> _blank;
    size_t _held = 0;
    uint32_t _generation = 0; // of the device that has the textures
};
