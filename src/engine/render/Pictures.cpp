#include "engine/render/Pictures.h"
#include "engine/host/Machine.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/render/Atlas.h"
#include "engine/render/Device.h"
#include "engine/render/PictureSource.h"
#include "engine/storage/Files.h"

namespace {

constexpr int kPageSize = 1024; // on a display of the design's size
constexpr int kLargestPage = 2048;
constexpr int kLargestPhoto = 1024;
constexpr int kTallestDrawing = 4096;
// Only scenery is wider than a display, and it is pale enough to be stretched.
constexpr float kWidestScene = 1600; // design pixels
constexpr float kWidestDrawing = 2560; // pixels
constexpr int kMostExactSizes = 8;
constexpr size_t kMegabyte = 1 << 20;
constexpr float kBudget = 32; // megabytes on a display of the design's size; it grows with the pixels
constexpr float kLargestBudget = 96;
// Parts of the budget. The textures have some room between the pictures.
constexpr float kMany = 0.65f; // from here on those go that nobody draws
constexpr float kFew = 0.5f; // until so few are left
constexpr float kSpare = 0.06f; // that stay in any case: what blinks, or comes with every hit

/// Pages grow with what lies on them.
int PageSizeAt(float pixelScale)
{
    constexpr float kStep = 256;
    const float side = std::ceil(static_cast<float>(kPageSize) * pixelScale / kStep) * kStep;
    return std::clamp(ToInt(side), kPageSize, kLargestPage);
}

size_t Part(size_t whole, float part) { return static_cast<size_t>(static_cast<float>(whole) * part); }

struct Corners {
    float sides = 0;
    float top = 0;
    float bottom = 0;
};

/// Lines of "name sides [top bottom]".
Dict<std::string, Corners> ReadCorners()
{
    Dict<std::string, Corners> all;
    const std::string text = Files::ReadContent("pictures/corners.txt").value_or("");
    for (const std::string_view line : Text::SplitViews(text, '\n')) {
        const auto words = Text::Split(Text::Trim(line), " ", true);
        if (words.size() < 2 || words[0].starts_with('#')) {
            continue;
        }
        const auto number = [&](size_t i, float otherwise) {
            return i < words.size() ? NumberOr<float>(words[i], otherwise) : otherwise;
        };
        const float sides = number(1, 0);
        all[words[0]] = { sides, number(2, sides), number(3, sides) };
    }
    return all;
}

/// Steps of a sixteenth to an eighth: for pictures that grow and shrink all the time.
int RoundUpToStep(int width)
{
    int step = 1;
    while (step * 16 < width) {
        step *= 2;
    }
    return (width + step - 1) / step * step;
}

/// Plum stays the darkest tone and white the lightest: switched off looks like the rest of the house, without colour.
void MakeGrey(Image& image)
{
    constexpr float kDark[] = { 59, 34, 69 };
    constexpr float kDarkest = 0.17f; // brightness of plum
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        const float brightness = (0.299f * pixel[0] + 0.587f * pixel[1] + 0.114f * pixel[2]) / 255;
        const float light = std::max(0.f, (brightness - kDarkest) / (1 - kDarkest));
        for (int k = 0; k < 3; k++) {
            pixel[k] = static_cast<uint8_t>(kDark[k] + (255 - kDark[k]) * light + 0.5f);
        }
    }
}

int HeightAt(const PictureSource& source, int width)
{
    const Vec2 size = source.Size();
    return std::max(1, ToInt(std::round(static_cast<float>(width) * size.y / size.x)));
}

Image Draw(const PictureSource& source, int width, bool grey)
{
    Image image = source.Draw(width, HeightAt(source, width));
    if (grey) {
        MakeGrey(image);
    }
    return image;
}

void DrawBeside(const PictureSource& source, int width, bool grey, std::function<void(const Image&)> done)
{
    const auto image = std::make_shared<Image>();
    Background::Run([image, source, width, grey] { *image = Draw(source, width, grey); },
        [image, done = std::move(done)] { done(*image); });
}

}

/// A picture drawn at one size.
struct Pictures::Drawn {
    int width = 0; // pixels, as asked for; a drawing keeps its shape and may come out a pixel off
    bool grey = false;
    TextureId own = 0; // of photos, which come and go
    Picture picture;
    uint32_t asked = 0; // at which count last
    bool waiting = false; // another's picture shows until it is drawn

    size_t Bytes() const
    {
        const float rows = static_cast<float>(width) * picture.size.y / picture.size.x;
        return static_cast<size_t>(static_cast<float>(width) * rows / std::max(picture.uv.Size().y, 1.f)) * 4;
    }

    void PlaceOn(Atlas& atlas, const Image& image)
    {
        const bool stretched = picture.corner > 0 || picture.cornerTop + picture.cornerBottom > 0;
        const Atlas::Place place = atlas.Add(image, stretched);
        picture.texture = place.texture;
        picture.uv = place.uv;
        waiting = false;
    }

    void Free(Atlas& atlas, size_t& photoBytes)
    {
        if (own) {
            Device::Instance().FreeTexture(own);
            photoBytes -= Bytes();
        } else if (!waiting) {
            atlas.Free({ picture.texture, picture.uv });
        }
    }
};

struct Pictures::Entry {
    Entry(PictureSource from, const Corners& corners)
        : source(std::move(from))
        , measures { 0, { { 0, 0 }, { 1, 1 } }, source.Size(), corners.sides, corners.top, corners.bottom,
            source.Missing() }
    {
    }

    PictureSource source;
    Picture measures; // without a texture
    bool reported = false;
    std::vector<std::unique_ptr<Drawn>> drawn;

    int PixelWidth(float shownWidth, float pixelScale) const;
    Maybe<Drawn> Find(int width, bool grey) const;
    /// What shows best in another's place; null without any.
    Maybe<Drawn> Substitute(bool grey) const;
};

/// Stretched pictures are drawn at their own size, because their corners are shown in it.
int Pictures::Entry::PixelWidth(float shownWidth, float pixelScale) const
{
    const float shown = shownWidth > 0 && measures.corner == 0 ? shownWidth : source.Size().x;
    const float most
        = source.IsDrawing() ? std::clamp(kWidestScene * pixelScale, kWidestScene, kWidestDrawing) : source.Size().x;
    const float wanted = std::clamp(shown * pixelScale, 1.f, most);
    const float mostByHeight = kTallestDrawing * source.Size().x / source.Size().y;
    return std::max(1, ToInt(std::round(std::min(wanted, mostByHeight))));
}

Maybe<Pictures::Drawn> Pictures::Entry::Find(int width, bool grey) const
{
    for (const auto& one : drawn) {
        if (one->width == width && one->grey == grey) {
            return *one;
        }
    }
    return nullptr;
}

Maybe<Pictures::Drawn> Pictures::Entry::Substitute(bool grey) const
{
    const auto best = std::ranges::max_element(
        drawn, {}, [grey](const auto& one) { return std::tuple(!one->waiting, one->grey == grey, one->width); });
    return best == drawn.end() ? nullptr : best->get();
}

Pictures::Pictures()
    : _atlas(std::make_unique<Atlas>(kPageSize))
{
}
Pictures::~Pictures() = default;

Pictures& Pictures::Instance()
{
    static Pictures pictures;
    return pictures;
}

const Picture& Pictures::Get(std::string_view name, float shownWidth, bool grey)
{
    if (_atlas->Lost()) {
        Forget();
    }
    Entry& entry = Find(name);
    if (entry.source.Missing() && !std::exchange(entry.reported, true)) {
        Log::Warning("No picture \"{0}\"", name);
    }
    int width = entry.PixelWidth(shownWidth, _pixelScale);
    Maybe<Drawn> drawn = entry.Find(width, grey);
    const auto inUse = [this](const auto& one) { return one->asked == _count; };
    if (!drawn && std::ranges::count_if(entry.drawn, inUse) >= kMostExactSizes) {
        width = RoundUpToStep(width);
        drawn = entry.Find(width, grey);
    }
    if (!drawn && _restless > 0) {
        drawn = entry.Substitute(grey);
    }
    if (drawn) {
        drawn->asked = _count;
        return Counted(drawn->picture);
    }
    const PictureSource& source = entry.source;
    if (source.IsDrawing() && (Hurried() || (_allowance && source.TakesLong(width, HeightAt(source, width))))) {
        return Counted(DrawAside(name, width, grey));
    }
    Maybe<const Picture> added;
    Spend([&] { added = Add(entry, Draw(source, width, grey), width, grey); });
    return *added;
}

const Picture& Pictures::Counted(const Picture& picture)
{
    _gaps += picture.texture == _atlas->Blank().texture && picture.uv == _atlas->Blank().uv;
    return picture;
}

void Pictures::Spend(const std::function<void()>& draw)
{
    const double start = Machine::ThreadSeconds();
    draw();
    _spent += Machine::ThreadSeconds() - start;
}

void Pictures::ShowWhole()
{
    _waited = 0;
    _opening = true;
    _waiting = false;
}

bool Pictures::ReadyToShow()
{
    constexpr float kLongestWait = 1;
    constexpr float kMostOfFrame = 0.1f; // a busy machine's long frames don't use up the wait
    if (_lack.use_count() == 1) {
        _waited = 0;
        _opening = _waiting = false;
    } else {
        _waited += std::min(Clock::UnscaledDelta(), kMostOfFrame);
        _waiting = _waited <= kLongestWait;
    }
    return !_waiting;
}

Pictures::Entry& Pictures::Find(std::string_view name)
{
    static const Dict<std::string, Corners> corners = ReadCorners();
    auto& entry = _entries[name];
    if (!entry) {
        entry = std::make_unique<Entry>(PictureSource(name), corners.Get(name));
    }
    return *entry;
}

const Picture& Pictures::DrawAside(std::string_view name, int width, bool grey)
{
    Entry& entry = Find(name);
    Picture meanwhile = entry.measures;
    std::shared_ptr<const void> awaited = Await();
    if (const Maybe<Drawn> other = entry.Substitute(grey)) {
        constexpr int kBlurred = 2;
        meanwhile = other->picture;
        if (!other->waiting && other->width * kBlurred > width) {
            awaited = nullptr;
        }
    } else {
        meanwhile.texture = _atlas->Blank().texture;
        meanwhile.uv = _atlas->Blank().uv;
    }
    DrawBeside(entry.source, width, grey, [this, awaited, name = std::string(name), width, grey](const Image& image) {
        Arrive(name, image, width, grey);
    });
    return entry.drawn.emplace_back(std::make_unique<Drawn>(Drawn { width, grey, 0, meanwhile, _count, true }))
        ->picture;
}

/// Takes the place of what was shown meanwhile, unless that is forgotten by now.
void Pictures::Arrive(std::string_view name, const Image& image, int width, bool grey)
{
    Entry& entry = Find(name);
    const Maybe<Drawn> drawn = entry.source.IsDrawing() ? entry.Find(width, grey) : nullptr;
    if (drawn && drawn->waiting) {
        drawn->PlaceOn(*_atlas, image);
        _version++;
    }
}

const Picture& Pictures::Add(Entry& entry, const Image& image, int width, bool grey)
{
    Drawn& drawn = *entry.drawn.emplace_back(std::make_unique<Drawn>(Drawn { width, grey, 0, entry.measures, _count }));
    if (entry.source.IsDrawing()) {
        drawn.PlaceOn(*_atlas, image);
    } else {
        drawn.picture.texture = drawn.own = Device::Instance().MakeTexture(image);
        _photoBytes += drawn.Bytes();
    }
    return drawn.picture;
}

const Picture& Pictures::Measure(std::string_view name) { return Find(name).measures; }

bool Pictures::Exists(std::string_view name) { return !name.empty() && !Find(name).source.Missing(); }

void Pictures::Put(std::string_view name, const Image& image)
{
    Remove(name);
    if (image.Empty()) {
        return;
    }
    const int longest = std::max(image.width, image.height);
    const auto fit = [longest](int side) { return std::max(1, side * kLargestPhoto / longest); };
    PictureSource photo(longest > kLargestPhoto ? image.Scaled(fit(image.width), fit(image.height)) : image);
    _entries[name] = std::make_unique<Entry>(std::move(photo), Corners());
}

void Pictures::Remove(std::string_view name)
{
    const auto entry = _entries.Find(name);
    if (!entry) {
        return;
    }
    for (const auto& drawn : (*entry)->drawn) {
        drawn->Free(*_atlas, _photoBytes);
    }
    _entries.Remove(name);
    _version++; // whoever asked for it, even in vain, must ask again
}

void Pictures::SetPixelScale(float scale)
{
    constexpr int kRest = 20; // frames
    if (!(scale > 0)) {
        return;
    }
    _nextScale = scale;
    _restless = _hurried || _allowance ? kRest : 0;
    if (_restless == 0 && scale != _pixelScale) {
        TakeScale();
        Forget();
    }
}

/// The sizes that are there show until the new ones come.
void Pictures::TakeScale()
{
    _pixelScale = _nextScale;
    _needed = 0;
    _atlas->SetPageSize(PageSizeAt(_pixelScale));
    _version++;
    _count++;
}

uint32_t Pictures::Version()
{
    if (_atlas->Lost()) {
        Forget();
    }
    return _version;
}

size_t Pictures::Bytes() const { return _atlas->Bytes() + _photoBytes; }

size_t Pictures::Budget() const
{
    return static_cast<size_t>(std::clamp(kBudget * _pixelScale * _pixelScale, kBudget, kLargestBudget)) * kMegabyte;
}

void Pictures::Tidy()
{
    _spent = 0;
    _moving = false;
    if (std::exchange(_counting, false)) {
        DropIdle();
    } else if (_atlas->Held() + _photoBytes > std::max(Part(Budget(), kMany), _needed + Part(Budget(), kSpare))) {
        _counting = true;
        _count++;
        _version++;
    }
    if (_restless > 0 && --_restless == 0) {
        TakeScale();
    }
}

/// The longest idle go first, and of those the largest.
void Pictures::DropIdle()
{
    std::vector<std::pair<Entry*, Drawn*>> idle;
    size_t shown = 0;
    for (const auto& entry : _entries) {
        const auto& drawn = entry.value->drawn;
        const bool waits = std::ranges::any_of(drawn, &Drawn::waiting); // one of the others shows in its place
        for (const auto& one : drawn) {
            if (waits || one->asked == _count) {
                shown += one->Bytes();
            } else {
                idle.emplace_back(entry.value.get(), one.get());
            }
        }
    }
    std::ranges::sort(
        idle, {}, [](const auto& one) { return std::pair(one.second->asked, -ToInt<int64_t>(one.second->Bytes())); });
    const size_t most = std::max(Part(Budget(), kFew), shown + Part(Budget(), kSpare));
    for (const auto& [entry, drawn] : idle) {
        if (_atlas->Held() + _photoBytes <= most) {
            break;
        }
        drawn->Free(*_atlas, _photoBytes);
        std::erase_if(entry->drawn, [gone = drawn](const auto& one) { return one.get() == gone; });
    }
    _needed = _atlas->Held() + _photoBytes;
}

/// Lets all textures go; what is still shown is drawn again.
void Pictures::Forget()
{
    _counting = false;
    for (const auto& entry : _entries) {
        for (const auto& drawn : entry.value->drawn) {
            Device::Instance().FreeTexture(drawn->own);
        }
        entry.value->drawn.clear();
    }
    _atlas->Clear();
    _photoBytes = 0;
    _needed = 0;
    _version++;
}
