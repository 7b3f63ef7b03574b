/*
 * Holds the sizes of display and design and converts points between them. SetScreen and SetDesign
 * both go through Change, which raises the version that others compare to learn that they must lay
 * themselves out again. Draw walks the depth groups, then tidies pictures and letters.
 */
#include "engine/widget/Interface.h"

#include "base/Numbers.h"
#include "engine/object/Layers.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/text/Letters.h"
#include "engine/widget/DepthGroup.h"

namespace {

constexpr Vec2 kDesign { 1280, 720 };

struct Display {
    Vec2 pixels = kDesign;
    Vec2 design = kDesign;
    float height = kDesign.y; // that the root shows
    uint32_t version = 1;
};
Display display;

// Change and PixelScale divide by these sizes, so no side may be 0.
Vec2 AtLeastOne(Vec2 size) { return { std::max(size.x, 1.f), std::max(size.y, 1.f) }; }

void Change(Vec2 pixels, Vec2 design)
{
    if (pixels == display.pixels && design == display.design) {
        return;
    }
    // 1280 × 960 is taller than the design: the height becomes 960 and the scale 1. 2400 × 1080 is
    // not: the height stays 720, the scale is 1.5 and Size() gives 1600 × 720.
    const bool tall = pixels.y / pixels.x > design.y / design.x;
    const float height = tall ? static_cast<float>(RoundHalfToEven(design.x / pixels.x * pixels.y)) : design.y;
    display = { pixels, design, height, display.version + 1 };
    // Must follow the assignment, since PixelScale() reads display.
    Pictures::Instance().SetPixelScale(Interface::PixelScale());
}

}

Node& Interface::Root()
{
    static Ref<Node> root;
    if (!root) {
        root = Node::Make("UIRoot");
        root->SetLayer(Layers::Number("UI"));
        root->KeepAcrossScenes();
        root->Add<DepthGroup>();
    }
    return *root;
}

void Interface::SetScreen(Vec2 pixels) { Change(AtLeastOne(pixels), display.design); }
Vec2 Interface::Screen() { return display.pixels; }
Vec2 Interface::Size() { return display.pixels / PixelScale(); }
void Interface::SetDesign(Vec2 size) { Change(display.pixels, AtLeastOne(size)); }
float Interface::PixelScale() { return display.pixels.y / display.height; }
uint32_t Interface::Version() { return display.version; }

Vec2 Interface::FromScreen(Vec2 pixel) { return ScreenMatrix().Inverse() * pixel; }
Vec2 Interface::ToScreen(Vec2 design) { return ScreenMatrix() * design; }

Affine Interface::ScreenMatrix()
{
    const float scale = PixelScale();
    // The minus turns y round: pixels count downward, design pixels upward.
    return { scale, 0, 0, -scale, display.pixels.x / 2, display.pixels.y / 2 };
}

void Interface::Draw()
{
    const std::vector<Ref<DepthGroup>> groups = DepthGroup::InOrder(); // drawing may bring widgets to life
    for (const Ref<DepthGroup>& group : groups) {
        if (group) {
            group->Draw(Device::Instance());
        }
    }
    Pictures::Instance().Tidy();
    Letters::Instance().Tidy();
}
