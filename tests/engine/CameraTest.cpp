/*
 * Checks what a camera draws, in which order, and how it turns world places into screen places and
 * back. Stamps write their names as they are drawn, which shows the order, while a counting device
 * tells how many triangles got through. The two can differ for things out of view.
 */
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/render/Drawables.h"

#include <gtest/gtest.h>

namespace {

std::string drawn;

/// Writes its name when it is drawn, and covers a square.
class Stamp : public Drawable {
public:
    void Draw(DrawList& list) override
    {
        drawn += GetNode().Name();
        const Vec2 at = GetNode().WorldPosition();
        list.AddQuad(0, { at, at + Vec2 { 1, 0 }, at + Vec2 { 1, -1 }, at + Vec2 { 0, -1 } }, {}, 0);
    }
};

class CameraTest : public testing::Test {
protected:
    void SetUp() override
    {
        Device::Use(MakeCountingDevice(1280, 720));
        _camera = Node::Make("Camera").Add<Camera>();
        _camera->GetNode().SetPosition({ 10, 5 });
        // The view is 7.2 units high on 720 pixels, so a unit is 100 pixels and 6.4 units fit on
        // either side of the centre.
        _camera->SetHalfHeight(3.6f);
    }
    void TearDown() override { World::Instance().Reset(); }
    static std::string Draw()
    {
        Device::Instance().BeginFrame({});
        Camera::DrawAll();
        Device::Instance().EndFrame();
        // Emptied with each drawing, so that a result holds the names of one frame.
        return std::exchange(drawn, {});
    }
    static Stamp& Add(std::string_view name, Vec2 at, Node* parent = nullptr)
    {
        Node& node = Node::Make(name, parent);
        node.SetWorldPosition(at);
        return node.Add<Stamp>();
    }

    Ref<Camera> _camera;
};

}

TEST_F(CameraTest, DrawsByOrderThenTreeWhatIsOnItsLayersAndInView)
{
    Stamp& a = Add("a", { 10, 5 });
    Add("b", { 10, 5 });
    Add("c", { 10, 5 }, &a.GetNode());
    // With equal orders the tree decides: a, its child c, then b.
    EXPECT_EQ(Draw(), "acb");
    a.SetOrder(1);
    // The order isn't passed on to children: a moves to the end, while c stays in its place before
    // b.
    EXPECT_EQ(Draw(), "cba");
    a.GetNode().SetIndex(5);
    EXPECT_EQ(Draw(), "bca");
    EXPECT_EQ(Device::Instance().Triangles(), 6);

    // The right edge is at 10 + 6.4 = 16.4. Both stamps beyond it lose their triangles, and the
    // two of b remain.
    a.GetNode().SetPosition({ 17, 5 }); // just beyond the right edge, with its child
    Draw();
    EXPECT_EQ(Device::Instance().Triangles(), 2);
    a.GetNode().SetLayer(Layers::Number("TestHidden"));
    _camera->SetLayers(~Layers::Mask(Layers::Number("TestHidden")));
    // c is still named although it is out of view, and the layer of its parent doesn't hide it.
    EXPECT_EQ(Draw(), "bc");
}

TEST_F(CameraTest, ScreenAndWorldPlacesFitTogether)
{
    EXPECT_EQ(_camera->ToScreen({ 10, 5 }), (Vec2 { 640, 360 }));
    // One unit up takes 100 pixels off y, because the screen counts downwards.
    EXPECT_EQ(_camera->ToScreen({ 11, 6 }), (Vec2 { 740, 260 }));
    EXPECT_NEAR(_camera->ToWorld({ 0, 0 }).y, 8.6f, 1e-5f);
    // The share of y counts from the bottom. The centre moves to 960, 540, and the visible height
    // stays 7.2 on half the pixels.
    _camera->SetViewport({ { 0.5f, 0 }, { 1, 0.5f } }); // the lower right quarter
    EXPECT_EQ(_camera->ToScreen({ 10, 5 }), (Vec2 { 960, 540 }));
    EXPECT_NEAR(_camera->VisibleWorld().Size().y, 7.2f, 1e-5f);
}
