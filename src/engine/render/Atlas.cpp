#include "engine/render/Atlas.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"

#include <cstring>

namespace {

constexpr int kRim = 1;
constexpr size_t kMostPages = 6;
constexpr double kTimeBetweenClearings = 30; // a scene that needs more pages keeps them

Image WithRim(const Image& image)
{
    Image framed = Image::Blank(image.width + 2 * kRim, image.height + 2 * kRim);
    for (int y = 0; y < framed.height; y++) {
        const int fromY = std::clamp(y - kRim, 0, image.height - 1);
        const uint8_t* from = &image.pixels[static_cast<size_t>(fromY) * static_cast<size_t>(image.width) * 4];
        uint8_t* to = &framed.pixels[static_cast<size_t>(y) * static_cast<size_t>(framed.width) * 4];
        const size_t row = static_cast<size_t>(image.width) * 4;
        std::memcpy(to + kRim * 4, from, row);
        for (int i = 0; i < kRim; i++) {
            std::memcpy(to + i * 4, from, 4);
            std::memcpy(to + kRim * 4 + row + i * 4, from + row - 4, 4);
        }
    }
    return framed;
}

}

Atlas::Place Atlas::Add(const Image& image)
{
    const int width = image.width + 2 * kRim;
    const int height = image.height + 2 * kRim;
    if (image.Empty()) {
        return {};
    }
    if (width > _pageSize / 2 || height > _pageSize / 2) {
        // Would fill a page alone. Its filtering stops at its own edge.
        _pages.insert(
            _pages.begin(), Page { Device::Instance().MakeTexture(image), {}, _pageSize, image.pixels.size() });
        return { _pages.front().texture, { { 0, 0 }, { 1, 1 } } };
    }
    Shelf* shelf = _pages.empty() ? nullptr : FindShelf(_pages.back(), width, height);
    if (!shelf) {
        AddPage();
        shelf = FindShelf(_pages.back(), width, height);
    }
    const TextureId texture = _pages.back().texture;
    Device::Instance().UpdateTexture(texture, shelf->used, shelf->top, WithRim(image));
    const Vec2 corner { static_cast<float>(shelf->used + kRim), static_cast<float>(shelf->top + kRim) };
    const Vec2 size { static_cast<float>(image.width), static_cast<float>(image.height) };
    shelf->used += width;
    const auto page = static_cast<float>(_pageSize);
    return { texture, { corner / page, (corner + size) / page } };
}

void Atlas::AddPage()
{
    _pages.push_back({ Device::Instance().MakeTexture(_pageSize, _pageSize), {}, 0,
        4 * static_cast<size_t>(_pageSize * _pageSize) });
}

/// The lowest shelf that is high enough without wasting a third of it, or a new one.
Atlas::Shelf* Atlas::FindShelf(Page& page, int width, int height) const
{
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves) {
        const bool fits = shelf.height >= height && shelf.used + width <= _pageSize;
        if (fits && (!best || shelf.height < best->height)) {
            best = &shelf;
        }
    }
    const bool roomBelow = page.used + height <= _pageSize;
    if (best && (best->height * 2 <= height * 3 || !roomBelow)) {
        return best;
    }
    if (!roomBelow) {
        return nullptr;
    }
    page.shelves.push_back({ page.used, height, 0 });
    page.used += height;
    return &page.shelves.back();
}

bool Atlas::Lost() const { return _generation != Device::Instance().Generation(); }

bool Atlas::Full() const
{
    return _pages.size() > kMostPages && Clock::UnscaledNow() - _cleared > kTimeBetweenClearings;
}

void Atlas::KeepOnly(const std::vector<TextureId>& used)
{
    std::erase_if(_pages, [&](const Page& page) {
        const bool idle = std::ranges::find(used, page.texture) == used.end();
        if (idle) {
            Device::Instance().FreeTexture(page.texture);
        }
        return idle;
    });
}

size_t Atlas::Bytes() const
{
    size_t bytes = 0;
    for (const Page& page : _pages) {
        bytes += page.bytes;
    }
    return bytes;
}

void Atlas::Clear()
{
    for (const Page& page : _pages) {
        Device::Instance().FreeTexture(page.texture);
    }
    _pages.clear();
    _generation = Device::Instance().Generation();
    _cleared = Clock::UnscaledNow();
}

void Atlas::StartAnew(int pageSize)
{
    _pageSize = pageSize;
    AddPage();
    _cleared = Clock::UnscaledNow();
}
