// Draws a layout, or an animal in all its moods, into a PNG, without a window: preview UI_Main 1280x720 out.png

#include "engine/effect/Effects.h"
#include "engine/input/InputComponents.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Files.h"
#include "engine/widget/Interface.h"
#include "engine/widget/WidgetComponents.h"

namespace {

/// The screen of that name; for the name of an animal its drawing, dressed as in the game, also as small as in lists.
NodeTemplate Read(const std::string& name)
{
    LayoutLibrary& layouts = LayoutLibrary::Instance();
    if (!Files::ReadContent(Format("pictures/animals/animal-{0}.svg", name))) {
        return layouts.Get(name);
    }
    std::string animals;
    for (const char* mood : { "calm", "happy", "hurt", "scared", "angry", "asleep" }) {
        animals += Format(R"(<Animal species="{0}" mood="{1}" size="300"/>)", name, mood);
    }
    return layouts.Read(Format(R"(<screen name="{0}"><region name="an_center"><grid columns="3" gap="30">{1}</grid>
        <Animal species="{0}" size="100" at="-560,0"/><Animal species="{0}" size="50" at="-560,-90"/></region></screen>)",
                            name, animals),
        name);
}

}

int main(int count, char** arguments)
{
    if (count < 2) {
        Log::Error("preview LAYOUT|ANIMAL [WIDTHxHEIGHT] [FILE.png]");
        return 2;
    }
    const std::string_view size = count > 2 ? arguments[2] : "1280x720";
    const int width = NumberOr<int>(size.substr(0, size.find('x')), 1280);
    const int height = NumberOr<int>(size.substr(size.find('x') + 1), 720);
    Device::Use(MakeMemoryDevice(width, height));
    Interface::SetScreen({ static_cast<float>(width), static_cast<float>(height) });
    AddWidgetComponents();
    AddInputComponents();
    AddEffectComponents();

    LayoutLibrary::Instance().ShowSamples(true);
    Build(Read(arguments[1]), &Interface::Root());
    for (int i = 0; i < 50; ++i) { // until everything has found its place and popped up
        World::Instance().RunFrame(0.02);
    }
    Device& device = Device::Instance();
    device.BeginFrame(Color::Hex(0x9FD8E8));
    Interface::Draw();
    device.EndFrame();
    const std::vector<uint8_t> png = device.Capture().ToPng();
    const std::string file = count > 3 ? arguments[3] : std::string(arguments[1]) + ".png";
    return Files::Write(file, { reinterpret_cast<const char*>(png.data()), png.size() }) ? 0 : 1;
}
