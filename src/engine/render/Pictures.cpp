#include "engine/render/Pictures.h"
#include "engine/render/Atlas.h"
#include "engine/render/Device.h"
#include "engine/storage/Files.h"

struct Pictures::State {
    Dict<std::string, std::unique_ptr<Picture>> pictures;
    Atlas atlas { 2048 };
    float scale = 1;
    uint32_t version = 1;
};

Pictures::Pictures()
    : _state(std::make_unique<State>())
{
}
Pictures::~Pictures() = default;

Pictures& Pictures::Instance()
{
    static Pictures pictures;
    return pictures;
}

const Picture& Pictures::Get(std::string_view name, float, bool)
{
    auto& picture = _state->pictures[name];
    if (!picture) {
        picture = std::make_unique<Picture>();
        const auto bytes = Files::ReadContent("pictures/" + std::string(name) + ".svg");
        const auto image
            = bytes ? Image::Decode({ reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size() }) : std::nullopt;
        if (image) {
            const auto place = _state->atlas.Add(*image);
            *picture = { place.texture, place.uv,
                { static_cast<float>(image->width), static_cast<float>(image->height) }, 0, false };
        } else {
            Log::Warning("No picture \"{0}\"", name);
            picture->missing = true;
        }
    }
    return *picture;
}

bool Pictures::Exists(std::string_view name) { return !Get(name).missing; }
void Pictures::Put(std::string_view name, const Image& image)
{
    const auto place = _state->atlas.Add(image);
    _state->pictures[name] = std::make_unique<Picture>(Picture {
        place.texture, place.uv, { static_cast<float>(image.width), static_cast<float>(image.height) }, 0, false });
    _state->version++;
}
void Pictures::Remove(std::string_view name)
{
    _state->pictures.Remove(name);
    _state->version++;
}
void Pictures::SetPixelScale(float scale)
{
    _state->scale = scale;
    _state->version++;
}
float Pictures::PixelScale() const { return _state->scale; }
uint32_t Pictures::Version() { return _state->version; }
