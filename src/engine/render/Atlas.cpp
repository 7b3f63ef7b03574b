/*
 * Lays small pictures out on square pages, each cut into horizontal shelves whose gaps are the
 * room still free, and gives a large picture a texture of its own. `Add` asks `FindSpot` for a
 * shelf, opens a new page if there is none, uploads the picture with its rim and returns
 * coordinates that leave the rim out. `Free` turns these coordinates back into pixels to find the
 * room again, so it needs a place just as `Add` gave it. A `Spot` is a pair of indices and holds
 * only until pages or shelves change.
 */
#include "engine/render/Atlas.h"
#include "engine/render/Device.h"

#include <cstring>

namespace {

constexpr int kRim = 1;
constexpr int kOnPage = 4; // sides of the largest picture on a page

Image WithRim(const Image& image)
{
    Image framed = Image::Blank(image.width + 2 * kRim, image.height + 2 * kRim);
    for (int y = 0; y < framed.height; y++) {
        // Rows outside the picture take its nearest one, so the corners of the rim repeat the
        // corner pixels. The picture must not be empty, or the clamp has no valid range.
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

/// The first and the number of those that show something, with a blank one on each side for a smooth edge.
std::pair<int, int> FilledRows(const Image& image)
{
    const size_t row = static_cast<size_t>(image.width) * 4;
    const auto blank = [&](int y) {
        const uint8_t* pixel = &image.pixels[row * static_cast<size_t>(y)];
        for (size_t i = 3; i < row; i += 4) {
            if (pixel[i] > 0) {
                return false;
            }
        }
        return true;
    };
    int top = 0;
    int bottom = image.height;
    // Stops with one blank row left before the first filled one: if rows 4 and 5 of 10 show
    // something, `top` ends at 3 and `bottom` at 7, which gives 3 and 4. Of a wholly blank picture
    // two rows stay.
    while (top < bottom - 2 && blank(top) && blank(top + 1)) {
        top++;
    }
    while (top < bottom - 2 && blank(bottom - 1) && blank(bottom - 2)) {
        bottom--;
    }
    return { top, bottom - top };
}

}

Atlas::Place Atlas::Add(const Image& image, bool stretched)
{
    const int width = image.width + 2 * kRim;
    const int height = image.height + 2 * kRim;
    if (image.Empty()) {
        return {};
    }
    // The rim counts: with pages of 1024 a picture 254 wide still goes on one, since 256 * 4 is
    // 1024, but one of 255 gets its own texture.
    if (std::max(width, height) * kOnPage > _pageSize) {
        return AddAlone(image, stretched);
    }
    std::optional<Spot> spot = FindSpot(width, height);
    if (!spot) {
        // A new page is one free shelf of full height, cut to size below. It remembers its own
        // side, as `SetPageSize` may change the size of later pages.
        _pages.push_back({ Device::Instance().MakeTexture(_pageSize, _pageSize), _pageSize,
            { { 0, _pageSize, { { 0, _pageSize } } } }, 4 * static_cast<size_t>(_pageSize * _pageSize) });
        spot = Spot { _pages.size() - 1, 0 };
    }
    Page& page = _pages[spot->page];
    // A free shelf is cut to the height needed, and the rest becomes a free shelf right beneath it
    // with the same full gap. `below` is made first because it needs the old height.
    if (Shelf& shelf = page.shelves[spot->shelf]; page.IsFree(shelf) && shelf.height > height) {
        const Shelf below { shelf.top + height, shelf.height - height, shelf.gaps };
        shelf.height = height;
        page.shelves.insert(page.shelves.begin() + static_cast<ptrdiff_t>(spot->shelf) + 1, below);
    }
    // Looked up again, since the insertion may have moved the shelves. A gap that is wide enough
    // exists: `FindSpot` tested for it, or the page is new.
    Shelf& shelf = page.shelves[spot->shelf];
    const auto gap = std::ranges::find_if(shelf.gaps, [=](const Gap& one) { return one.width >= width; });
    const Vec2 corner { static_cast<float>(gap->left + kRim), static_cast<float>(shelf.top + kRim) };
    Device::Instance().UpdateTexture(page.texture, gap->left, shelf.top, WithRim(image));
    gap->left += width;
    gap->width -= width;
    if (gap->width == 0) {
        shelf.gaps.erase(gap);
    }
    _held += image.pixels.size();
    const Vec2 size { static_cast<float>(image.width), static_cast<float>(image.height) };
    const auto side = static_cast<float>(page.side);
    return { page.texture, { corner / side, (corner + size) / side } };
}

/// It would leave much of a page empty. Its filtering stops at its own edge.
Atlas::Place Atlas::AddAlone(const Image& image, bool stretched)
{
    const auto [top, rows] = stretched ? std::pair(0, image.height) : FilledRows(image);
    const TextureId texture = rows == image.height
        ? Device::Instance().MakeTexture(image)
        : Device::Instance().MakeTexture(image.Cut(0, top, image.width, rows));
    const size_t bytes = 4 * static_cast<size_t>(image.width * rows);
    // Having no shelves, it is passed over by `FindSpot`, and `Free` drops the whole texture.
    _pages.push_back({ texture, 0, {}, bytes });
    _held += bytes;
    // If 50 of 100 rows are kept from row 20 on, `uv` runs from -0.4 to 1.6: the kept rows lie at
    // 0 to 1, and the picture keeps its full height when drawn.
    const auto above = static_cast<float>(top) / static_cast<float>(rows);
    const auto height = static_cast<float>(image.height) / static_cast<float>(rows);
    return { _pages.back().texture, { { 0, -above }, { 1, height - above } } };
}

/// The lowest shelf that is high enough without wasting a third of it, or free room for a new one. Rather than on
/// another texture a picture lies on a shelf that is much too high.
std::optional<Atlas::Spot> Atlas::FindSpot(int width, int height) const
{
    std::optional<Spot> best;
    std::pair<int, int> least { INT32_MAX, 0 };
    for (size_t i = 0; i < _pages.size(); i++) {
        for (size_t k = 0; k < _pages[i].shelves.size(); k++) {
            const Shelf& shelf = _pages[i].shelves[k];
            // 0 is a good fit, 1 a free shelf, 2 one that is too high. For a height of 20 a shelf
            // in use fits well up to 30, as 30 * 2 <= 20 * 3. At equal waste the lower shelf wins,
            // then the earlier one.
            const int waste = _pages[i].IsFree(shelf) ? 1 : shelf.height * 2 <= height * 3 ? 0 : 2;
            const std::pair<int, int> cost { waste, shelf.height };
            if (shelf.height >= height && cost < least
                && std::ranges::any_of(shelf.gaps, [=](const Gap& gap) { return gap.width >= width; })) {
                best = Spot { i, k };
                least = cost;
            }
        }
    }
    return best;
}

void Atlas::Free(const Place& place)
{
    const auto page = std::ranges::find(_pages, place.texture, &Page::texture);
    if (page == _pages.end()) {
        return;
    }
    // `GiveBack` has to run before the test below, because it joins free shelves: a page whose
    // last picture goes is then down to a single free one.
    _held -= page->shelves.empty() ? page->bytes : page->GiveBack(place.uv);
    if (page->shelves.empty() || (page->shelves.size() == 1 && page->IsFree(page->shelves[0]))) {
        Device::Instance().FreeTexture(page->texture);
        _pages.erase(page);
    }
}

/// Tells how many bytes that was.
size_t Atlas::Page::GiveBack(const Rect& uv)
{
    // Rounding undoes the division by `side` in `Add`, which may be a hair off the whole pixel.
    const auto pixels = [this](float part) { return ToInt(std::round(part * static_cast<float>(side))); };
    const auto shelf = std::ranges::find(shelves, pixels(uv.min.y) - kRim, &Shelf::top);
    std::vector<Gap>& gaps = shelf->gaps;
    const Gap freed { pixels(uv.min.x) - kRim, pixels(uv.Size().x) + 2 * kRim };
    gaps.insert(std::ranges::upper_bound(gaps, freed.left, {}, &Gap::left), freed);
    // From the back, so that erasing doesn't shift what is yet to be compared, and a gap freed
    // between two others joins both. `IsFree` relies on this: it looks for one gap as wide as the
    // page.
    for (size_t i = gaps.size() - 1; i > 0; i--) {
        if (gaps[i - 1].left + gaps[i - 1].width == gaps[i].left) {
            gaps[i - 1].width += gaps[i].width;
            gaps.erase(gaps.begin() + static_cast<ptrdiff_t>(i));
        }
    }
    // Joined shelves can be cut anew for other heights. The upper one's gap already spans the
    // page, so only its height grows.
    for (size_t i = shelves.size() - 1; i > 0; i--) {
        if (IsFree(shelves[i - 1]) && IsFree(shelves[i])) {
            shelves[i - 1].height += shelves[i].height;
            shelves.erase(shelves.begin() + static_cast<ptrdiff_t>(i));
        }
    }
    return 4 * static_cast<size_t>(pixels(uv.Size().x) * pixels(uv.Size().y));
}

// Generations of devices start at 1 and this one at 0, so a new atlas counts as lost until `Clear`
// has run.
bool Atlas::Lost() const { return _generation != Device::Instance().Generation(); }

size_t Atlas::Bytes() const
{
    size_t bytes = 0;
    for (const Page& page : _pages) {
        bytes += page.bytes;
    }
    return bytes;
}

const Atlas::Place& Atlas::Blank()
{
    if (!_blank) {
        // One transparent pixel, packed like other pictures. Its place is kept until `Clear` frees
        // the texture under it.
        _blank = Add({ 1, 1, { 0, 0, 0, 0 } });
    }
    return *_blank;
}

void Atlas::Clear()
{
    for (const Page& page : _pages) {
        Device::Instance().FreeTexture(page.texture);
    }
    _pages.clear();
    _blank.reset();
    _held = 0;
    _generation = Device::Instance().Generation();
}
