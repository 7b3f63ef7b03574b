/*
 * Keeps the one device that all drawing goes through, and has the counting device that stands in
 * when no other is set. `Current` makes that one on first use, and `Use` falls back to it on null,
 * so `Instance` can always return a reference.
 */
#include "engine/render/Device.h"

namespace {

class CountingDevice final : public Device {
public:
    CountingDevice(int width, int height)
        : _size { static_cast<float>(width), static_cast<float>(height) }
    {
    }

    Vec2 Size() const override { return _size; }
    TextureId MakeTexture(const Image&) override { return NewTexture(); }
    TextureId MakeTexture(int, int) override { return NewTexture(); }
    void UpdateTexture(TextureId, int, int, const Image&) override { }
    void FreeTexture(TextureId) override { }

    void BeginFrame(Color) override { _triangles = 0; }
    void Draw(const DrawList& list) override { _triangles += static_cast<int>(list.Indices().size() / 3); }
    void EndFrame() override { }
    Image Capture() override { return Image::Blank(1, 1); } // there is nothing to see
    int Triangles() const override { return _triangles; }

private:
    Vec2 _size;
    int _triangles = 0;
};

std::unique_ptr<Device>& Current()
{
    static std::unique_ptr<Device> device = MakeCountingDevice(1280, 720);
    return device;
}

}

Device& Device::Instance() { return *Current(); }

void Device::Use(std::unique_ptr<Device> device)
{
    Current() = device ? std::move(device) : MakeCountingDevice(1280, 720);
}

// Each device takes a new number when it is made, so replacing the device also tells holders of
// textures that theirs are gone.
uint32_t Device::NewGeneration()
{
    static uint32_t last = 0;
    return ++last;
}

TextureId Device::NewTexture()
{
    // The first one is 1, as 0 means plain white.
    static TextureId last = 0;
    return ++last;
}

std::unique_ptr<Device> MakeCountingDevice(int width, int height)
{
    return std::make_unique<CountingDevice>(width, height);
}
