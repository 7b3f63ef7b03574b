/*
 * Draws widgets onto a Canvas that writes one letter for each quad, so a whole frame can be
 * compared as a string. The fixture installs the canvas and a "Screen" group of depth 10; Add
 * hides a widget's letter in the red of its colour, and Draw returns the letters in drawing order.
 * Canvas also keeps the last quad's place, clip and alpha. Positions in the tree are measured from
 * the middle with y upwards, those on the canvas from the upper left in pixels.
 */
#include "engine/object/Background.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/HoleMask.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/PictureMesh.h"
#include "engine/widget/Veil.h"

#include <gtest/gtest.h>

namespace {

/// Keeps what is drawn: a letter for each quad, by the red of its colour, and the last one's place, clip and alpha.
class Canvas final : public Device {
public:
    std::string drawn;
    Vec2 place; // upper left, in pixels
    Rect clip;
    int alpha = 0;

    Vec2 Size() const override { return { 1280, 720 }; }
    TextureId MakeTexture(const Image&) override { return 1; }
    TextureId MakeTexture(int, int) override { return 1; }
    void UpdateTexture(TextureId, int, int, const Image&) override { }
    void FreeTexture(TextureId) override { }
    void BeginFrame(Color) override { }
    void EndFrame() override { }
    Image Capture() override { return {}; }
    int Triangles() const override { return 0; }
    void Draw(const DrawList& list) override
    {
        for (const DrawCommand& command : list.Commands()) {
            // Six indices make a quad, and its first corner stands for all of it. Red is the
            // lowest byte of the colour and alpha the highest, so a red of 97 / 255 reads back as
            // 'a'.
            for (uint32_t i = 0; i < command.indexCount; i += 6) {
                const Vertex& corner = list.Vertices()[list.Indices()[command.firstIndex + i]];
                drawn += static_cast<char>(corner.color & 255);
                place = corner.position;
                clip = command.clip;
                alpha = static_cast<int>(corner.color >> 24);
            }
        }
    }
};

class LetterWidget : public Widget {
public:
    void FillGeometry(DrawList& list) override
    {
        const Rect box = LocalBox();
        // Starts with the upper left corner, the one Canvas keeps as the place.
        list.AddQuad(
            0, { { box.min.x, box.max.y }, box.max, { box.max.x, box.min.y }, box.min }, {}, PackColor(GetColor()));
    }
};

class Foreign : public LetterWidget {
public:
    bool DrawsItself() const override { return true; }
    void DrawItself(DrawList& list) override { FillGeometry(list); }
    void FillGeometry(DrawList& list) override
    {
        // The first call adds nothing and the later ones add the quad. For the letter to show in
        // the very first frame, FillGeometry must therefore have been called once before
        // DrawItself uses it.
        if (_inFrame) {
            LetterWidget::FillGeometry(list);
        }
        _inFrame = true;
    }

private:
    bool _inFrame = false;
};

class WidgetTest : public testing::Test {
protected:
    void SetUp() override
    {
        auto canvas = std::make_unique<Canvas>();
        // The device takes ownership, so only a plain pointer is kept here; it is good until
        // TearDown replaces the device.
        _canvas = canvas.get();
        Device::Use(std::move(canvas));
        Interface::SetScreen({ 1280, 720 });
        screen = &AddGroup("Screen", Interface::Root(), 10);
    }
    void TearDown() override
    {
        // The world goes first, so that widgets are destroyed while the device they drew with
        // still exists.
        World::Instance().Reset();
        Device::Use(nullptr);
    }
    static DepthGroup& AddGroup(std::string_view name, Node& parent, int depth)
    {
        auto& group = Node::Make(name, &parent).Add<DepthGroup>();
        group.SetDepth(depth);
        return group;
    }
    template <class T = LetterWidget> static T& Add(char letter, Node& parent, int depth = 0)
    {
        T& widget = Node::Make(std::string(1, letter), &parent).Add<T>();
        // Dividing by 255 makes the red byte equal to the character's code.
        widget.SetColor({ static_cast<float>(letter) / 255, 0.5f, 0.5f, 1 });
        widget.SetDepth(depth);
        return widget;
    }
    // Returns the canvas's own string, which the next call overwrites; a test that compares two
    // frames needs a copy.
    const std::string& Draw()
    {
        _canvas->drawn.clear();
        Interface::Draw();
        return _canvas->drawn;
    }
    const Canvas& Seen() const { return *_canvas; }

    DepthGroup* screen = nullptr;

private:
    Canvas* _canvas = nullptr;
};

}

TEST_F(WidgetTest, GroupsThenWidgetDepthThenTheTreeOrderDrawing)
{
    Node& root = screen->GetNode();
    LetterWidget& a = Add('a', root);
    Add('b', root, -1);
    LetterWidget& c = Add('c', root);
    Add('d', c.GetNode());
    Add('e', AddGroup("Nested", root, 5).GetNode());
    Add('f', AddGroup("Popup", root, 10).GetNode());
    // Nested has depth 5 and comes first. Within Screen, b is at -1, then a, c and c's child d
    // follow the tree. Popup has Screen's depth of 10 but comes later in the tree.
    EXPECT_EQ(Draw(), "ebacdf");

    c.GetNode().SetIndex(0);
    EXPECT_EQ(Draw(), "ebcdaf");
    // As c's last child, a is still drawn after d, so the order stays.
    a.GetNode().SetParent(&c.GetNode());
    EXPECT_EQ(Draw(), "ebcdaf");
    c.GetNode().SetParent(root.Find("Popup").Get());
    // c takes d and a along into Popup, where they follow f.
    EXPECT_EQ(Draw(), "ebfcda");
    a.SetDepth(-1);
    c.SetEnabled(false);
    // Now a comes before f within Popup only, not before Screen's b. Disabling c hides c alone,
    // and its children are still drawn.
    EXPECT_EQ(Draw(), "ebafd");
    c.GetNode().SetActive(false);
    // An inactive node hides everything below it as well.
    EXPECT_EQ(Draw(), "ebf");
}

TEST_F(WidgetTest, AWidgetThatDrawsItselfKeepsItsPlaceBetweenTheOthers)
{
    Node& root = screen->GetNode();
    Add('a', root);
    Add<Foreign>('x', root);
    Add('b', root);
    EXPECT_EQ(Draw(), "axb");
    // The second frame has no changes, so the place between a and b must hold without being worked
    // out anew.
    EXPECT_EQ(Draw(), "axb");
}

TEST_F(WidgetTest, ClipsNestAndAlphaMultiplies)
{
    screen->SetClips(true);
    screen->SetClip({ 0, 0 }, { 400, 400 });
    DepthGroup& inner = AddGroup("Inner", screen->GetNode(), 11);
    inner.SetClips(true);
    inner.SetClip({ 0, 0 }, { 200, 200 });
    inner.GetNode().SetPosition({ 150, 0 });
    LetterWidget& parent = Add('a', inner.GetNode());
    LetterWidget& child = Add('b', parent.GetNode());
    Draw();
    // The outer region is 400 wide round the middle of the screen, 440 to 840 across. The inner
    // one is 200 wide round 640 + 150, 690 to 890, so 690 to 840 is left of it. Vertically the
    // inner one decides: 260 to 460.
    EXPECT_EQ(Seen().clip, (Rect { { 690, 260 }, { 840, 460 } }));

    screen->SetAlpha(0.5f);
    parent.SetAlpha(0.5f);
    Draw();
    // 0.5 from the group times 0.5 from the parent is 0.25, and 255 times that rounds to 64.
    EXPECT_EQ(Seen().alpha, 64);
    EXPECT_FLOAT_EQ(child.FinalAlpha(), 0.25f);

    // The inner region now starts at 940, beyond the outer one's end at 840, so they share
    // nothing.
    inner.GetNode().SetPosition({ 400, 0 }); // out of the outer region
    EXPECT_EQ(Draw(), "");
}

TEST_F(WidgetTest, AWholeGroupWaitsForItsLettersAndTheOthersGoOn)
{
    Add('a', screen->GetNode());
    DepthGroup& bubble = AddGroup("Bubble", Interface::Root(), 11);
    // A whole group shows nothing until all of it can be drawn: b needs no letters and still waits
    // for the label.
    bubble.SetWhole(true);
    Add('b', bubble.GetNode());
    Pictures::Instance().SetHurried(true);
    Add<Label>('c', bubble.GetNode()).SetText("Missed me!");
    EXPECT_EQ(Draw(), "a");
    EXPECT_EQ(Draw(), "a");
    EXPECT_TRUE(bubble.Lacks());
    // Lets the label's letters be finished, after which the next frame can show the group.
    Background::Finish();
    EXPECT_TRUE(Draw().starts_with("ab"));
    EXPECT_FALSE(bubble.Lacks());
    Add<Label>('d', bubble.GetNode()).SetText("Yes, you!");
    // Once shown, the group isn't taken away again while a new label waits.
    EXPECT_TRUE(Draw().starts_with("ab")) << "it doesn't flicker";
    Background::Finish();
}

TEST_F(WidgetTest, ATextStaysUntilTheNextOneIsWhole)
{
    Label& label = Add<Label>('a', screen->GetNode());
    label.SetText("Round 1");
    // A copy, since Draw reuses its string.
    const std::string before = Draw();
    ASSERT_FALSE(before.empty());
    Pictures::Instance().SetHurried(true);
    label.SetText("Round 12");
    // The new text needs a letter that isn't there yet, so the old one is drawn unchanged.
    EXPECT_EQ(Draw(), before);
    Background::Finish();
    EXPECT_GT(Draw().size(), before.size());
    label.SetText("");
    // An empty text has nothing to wait for and clears the old one at once, which leaves nothing
    // to show in place of "3".
    EXPECT_EQ(Draw(), "");
    label.SetText("3");
    EXPECT_EQ(Draw(), "");
    Background::Finish();
}

TEST_F(WidgetTest, OnlyWhatChangedIsDrawnAnew)
{
    Node& root = screen->GetNode();
    LetterWidget& a = Add('a', root);
    Add('b', root);
    Draw();
    // Both are running totals, so only the differences mean anything.
    const int64_t rebuilds = DepthGroup::Rebuilds();
    const int64_t patches = DepthGroup::Patches();
    Draw();
    EXPECT_EQ(DepthGroup::Patches(), patches);

    a.GetNode().SetPosition({ 100, 0 });
    a.SetSize({ 10, 10 });
    Draw();
    // Two changes to one widget before a frame cost one patch, and the group isn't rebuilt.
    EXPECT_EQ(DepthGroup::Patches(), patches + 1);
    EXPECT_EQ(DepthGroup::Rebuilds(), rebuilds);

    root.SetPosition({ 0, 20 }); // everything in it
    Draw();
    // b is drawn last. It is 100 by 100 round the middle of the screen, moved up by 20: 640 - 50
    // across and 360 - 20 - 50 down.
    EXPECT_EQ(Seen().place, (Vec2 { 590, 290 }));
    EXPECT_EQ(DepthGroup::Rebuilds(), rebuilds);

    Interface::SetScreen({ 2560, 1440 });
    Draw();
    // Twice the pixels for the same design, so the place doubles too.
    EXPECT_EQ(Seen().place, (Vec2 { 1180, 580 }));
    EXPECT_EQ(DepthGroup::Rebuilds(), rebuilds + 2); // the interface's own group too
}

TEST(InterfaceTest, ShowsTheWholeDesignOnEveryDisplay)
{
    const struct {
        Vec2 screen;
        Vec2 size;
    } cases[]
        = { { { 1280, 720 }, { 1280, 720 } }, { { 1560, 720 }, { 1560, 720 } }, { { 1024, 768 }, { 1280, 960 } } };
    // The design is 1280 by 720 and never shrinks; a display of another shape adds room on one
    // side. 1024 by 768 has a scale of 0.8, which makes it 1280 by 960.
    for (const auto& [screen, size] : cases) {
        Interface::SetScreen(screen);
        EXPECT_EQ(Interface::Size(), size);
        const Vec2 corner = Interface::FromScreen({ 0, 0 });
        EXPECT_NEAR(corner.x, -size.x / 2, 1e-3);
        EXPECT_NEAR(corner.y, size.y / 2, 1e-3);
    }
    // The screen's size is shared, so it is set back for later tests.
    Interface::SetScreen({ 1280, 720 });
}

TEST(PictureMeshTest, CoversItsPart)
{
    const Picture plain { .size = { 100, 100 } };
    const Picture round { .size = { 60, 20 }, .corner = 10, .cornerTop = 10, .cornerBottom = 10 };
    const Rect box { { 0, 0 }, { 200, 100 } };
    const auto area = [](const DrawList& list) {
        float sum = 0;
        const auto at = [&](size_t i) { return list.Vertices()[list.Indices()[i]].position; };
        for (size_t i = 0; i < list.Indices().size(); i += 3) {
            // Half the cross product is a triangle's area, and abs makes its winding irrelevant.
            // Triangles that overlap count twice, so a share that is right also speaks against
            // doubled parts.
            sum += std::abs(Vec2::Cross(at(i + 1) - at(i), at(i + 2) - at(i))) / 2;
        }
        // The box is 200 by 100, so this is the share of it that is covered.
        return sum / 20000;
    };
    const struct {
        const char* name;
        const Picture& picture;
        void (*add)(PictureMesh&);
        float share;
    } cases[] = {
        { "sliced", round, [](PictureMesh& mesh) { mesh.AddSliced(); }, 1 },
        { "tiled", plain, [](PictureMesh& mesh) { mesh.AddTiled(); }, 1 },
        { "half", plain, [](PictureMesh& mesh) { mesh.AddPart(0.5f, false, false); }, 0.5f },
        { "half, round", round, [](PictureMesh& mesh) { mesh.AddPart(0.5f, false, true); }, 0.5f },
        { "three quarters round the middle", plain, [](PictureMesh& mesh) { mesh.AddWedge(0.75f, 360, false); },
            0.75f },
        { "half round the middle", plain, [](PictureMesh& mesh) { mesh.AddWedge(0.5f, 360, true); }, 0.5f },
        { "half round the edge", plain, [](PictureMesh& mesh) { mesh.AddWedge(0.5f, 180, false); }, 0.5f },
        { "half round the corner", plain, [](PictureMesh& mesh) { mesh.AddWedge(0.5f, 90, false); }, 0.5f },
        { "nothing", plain, [](PictureMesh& mesh) { mesh.AddWedge(0, 360, false); }, 0 },
    };
    for (const auto& test : cases) {
        DrawList list;
        PictureMesh mesh { list, test.picture, box, 0xFFFFFFFF };
        test.add(mesh);
        EXPECT_NEAR(area(list), test.share, 0.001) << test.name;
    }
}

TEST_F(WidgetTest, TheMaskLeavesItsHoleFree)
{
    auto& mask = Node::Make("Mask", &screen->GetNode()).Add<HoleMask>();
    mask.SetSize({ 1280, 720 });
    mask.SetHole({ { -100, -50 }, { 100, 50 } });
    DrawList list;
    mask.FillGeometry(list);
    const auto covered = [&](Vec2 point) {
        // Tells on which side of an edge the point lies. A point on the same side of all three
        // edges is inside the triangle, whichever way that one is wound.
        const auto side = [&](Vec2 a, Vec2 b) { return Vec2::Cross(b - a, point - a) > 0; };
        for (size_t i = 0; i < list.Indices().size(); i += 3) {
            const Vec2 a = list.Vertices()[list.Indices()[i]].position;
            const Vec2 b = list.Vertices()[list.Indices()[i + 1]].position;
            const Vec2 c = list.Vertices()[list.Indices()[i + 2]].position;
            if (side(a, b) == side(b, c) && side(b, c) == side(c, a)) {
                return true;
            }
        }
        return false;
    };
    EXPECT_FALSE(covered({ 1, 2 }));
    // Only 3 from the right edge but at mid-height, away from the rounded corners.
    EXPECT_FALSE(covered({ 97, 3 }));
    EXPECT_TRUE(covered({ 99, 49 })); // the hole's corners are round
    EXPECT_TRUE(covered({ 300, 3 }));
}

TEST_F(WidgetTest, AWindowKeepsItsTitleUntilTheNextOneHasGrownOverIt)
{
    Node& title = Add('a', screen->GetNode()).GetNode();
    title.Add<Recedes>();
    Node& next = AddGroup("Next", screen->GetNode(), 11).GetNode();
    Add('b', next).GetNode().Add<Veil>();
    const auto titleAfter = [&](Vec2 scale) {
        next.SetScale(scale);
        // Long enough for the title to fade out within one frame.
        World::Instance().RunFrame(0.2);
        return Recedes::OpacityAt(title);
    };
    EXPECT_EQ(titleAfter({ 0, 0 }), 1);
    // At half its size the next window is enough to make the title give way; at zero it covers
    // nothing.
    EXPECT_EQ(titleAfter({ 0.5f, 0.5f }), 0);
}

TEST_F(WidgetTest, TheDisplayStaysAsDarkWhileAWindowComesAndGoesOverOthers)
{
    constexpr float kDark = 0.6f, kShortFrame = 0.01f;
    auto& window = Add('a', screen->GetNode());
    auto& box = Add('b', AddGroup("Box", screen->GetNode(), 11).GetNode());
    auto& next = Add('c', AddGroup("Next", screen->GetNode(), 12).GetNode());
    for (auto* veil : { &window, &box, &next }) {
        veil->GetNode().Add<Veil>();
        veil->GetNode().Add<Recedes>();
        veil->SetAlpha(kDark);
    }
    for (const float shown : { kDark, kDark / 2, 0.f, kDark }) {
        next.SetAlpha(shown);
        // Much too short for a slow fade, so the darkness has to be right in each frame.
        World::Instance().RunFrame(kShortFrame);
        float left = 1;
        for (const auto* veil : { &window, &box, &next }) {
            // Each veil lets 1 - alpha through, and the shares multiply. Three full veils would
            // darken by 1 - 0.4³ = 0.936 instead of 0.6, so the lower ones must recede. With the
            // top one at 0.3, those below have to let 0.4 / 0.7, about 0.57, through.
            left *= 1 - veil->Alpha() * Recedes::OpacityAt(veil->GetNode());
        }
        EXPECT_NEAR(1 - left, kDark, 0.001f) << shown;
    }
}
