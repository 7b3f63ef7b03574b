// Draws a node template as a strip of moments: preview-effect Effect/hit 8 0.08 out.png

#include "engine/effect/Effects.h"
#include "engine/effect/Puppet.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/render/Drawables.h"
#include "engine/storage/Files.h"

namespace {

constexpr int kMoment = 240; // pixels
constexpr float kPixelsInUnit = 100; // between a duel's near and far view

// Copies the whole picture into the strip with its left edge at column x, row by row at four bytes
// a pixel. The caller must make the strip high and wide enough, as nothing is checked here.
void Paste(const Image& from, Image& to, int x)
{
    for (int row = 0; row < from.height; ++row) {
        std::copy_n(&from.pixels[4 * row * from.width], 4 * from.width, &to.pixels[4 * (row * to.width + x)]);
    }
}

}

int main(int count, char** arguments)
{
    if (count < 2) {
        Log::Error(
            "preview-effect TEMPLATE [MOMENTS] [SECONDS BETWEEN THEM] [FILE.png] [PIXELS IN A UNIT] [ANIMATION]");
        return 2;
    }
    // At least one moment, and at most 100, which bounds the strip to 24000 pixels in width.
    const int moments = count > 2 ? std::clamp(NumberOr<int>(arguments[2]), 1, 100) : 8;
    const float between = count > 3 ? NumberOr<float>(arguments[3]) : 0.1f;
    const float scale = count > 5 ? NumberOr<float>(arguments[5]) : kPixelsInUnit;
    Device::Use(MakeMemoryDevice(kMoment, kMoment));
    InstallDrawables();
    AddEffectComponents();
    Camera::SetSharpness(scale);
    World::Instance().SetDrawing(nullptr);

    Node& camera = Node::Make("Camera");
    // With 100 pixels in a unit this is 240 / 100 / 2 = 1.2, so the picture spans 2.4 units.
    camera.Add<Camera>().SetHalfHeight(kMoment / scale / 2);
    const Maybe<const NodeTemplate> entry = TemplateLibrary::Instance().Get(arguments[1]);
    if (!entry) {
        return 1;
    }
    const Maybe<Puppet> puppet = Build(*entry).GetBelow<Puppet>();
    if (puppet) {
        camera.SetPosition({ 0, kMoment / scale / 3 }); // it stands on its node
        puppet->SetAnimation(0, count > 6 ? arguments[6] : puppet->Current(), true);
    }
    Image strip = Image::Blank(kMoment * moments, kMoment);
    Device& device = Device::Instance();
    for (int i = 0; i < moments; ++i) {
        // Time moves on before each drawing, so the first picture shows the effect after one
        // interval, not at its start. Steps are at most 0.02 and the last takes the rest: 0.05
        // runs as 0.02, 0.02 and 0.01.
        for (float time = 0; time < between; time += 0.02f) {
            World::Instance().RunFrame(std::min(0.02f, between - time));
        }
        // Two alternating backgrounds show where one moment ends and the next begins.
        device.BeginFrame(Color::Hex(i % 2 ? 0xA9E0E4 : 0xB4E6E6));
        Camera::DrawAll();
        device.EndFrame();
        Paste(device.Capture(), strip, i * kMoment);
    }
    const std::vector<uint8_t> png = strip.ToPng();
    const std::string file = count > 4 ? arguments[4] : "effect.png";
    return Files::Write(file, { reinterpret_cast<const char*>(png.data()), png.size() }) ? 0 : 1;
}
