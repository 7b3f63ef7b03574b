/*
 * Builds small screens from layout text, runs frames on them and checks what comes of it, such as
 * opacity, clicks, places, font sizes and focus. Show turns the text into nodes below the
 * interface's root and lets 0.3 seconds pass; the tests then look nodes up by their path within
 * that screen. Widget and input components are registered in the constructor, before a layout is
 * built. The display's size outlives a test, so the destructor puts it back.
 */
#include "engine/controls/InputField.h"
#include "engine/input/ClickListener.h"
#include "engine/input/InputComponents.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/text/TextLook.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "engine/widget/WidgetComponents.h"
#include "tests/engine/InterfaceFixture.h"

/// What the shared templates promise to every screen.
class WindowsTest : public InterfaceFixture {
protected:
    WindowsTest()
    {
        AddWidgetComponents();
        AddInputComponents();
    }
    ~WindowsTest() override { Interface::SetScreen({ 1280, 720 }); }

    void Show(std::string_view inside)
    {
        const std::string xml = Format("<screen>{0}</screen>", inside);
        screen = Build(LayoutLibrary::Instance().Read(xml, "test.xml"), &Interface::Root());
        Frames(0.3);
    }
    float Opacity(std::string_view path) const { return screen->Find(path)->Get<Widget>()->FinalAlpha(); }
    void CountClicks(std::string_view path)
    {
        ClickListener::On(*screen->Find(path)).onClick.Set(Callback<Node&>(screen.Get(), [this](Node&) { ++clicks; }));
    }

    Ref<Node> screen;
    int clicks = 0;
};

TEST_F(WindowsTest, TheTopmostWindowQuietensThoseBelowUntilItCloses)
{
    Show(R"(<region name="an_tl"><Btn name="Corner"/></region>
        <BigWindow name="Lower" title="a"><Btn name="Content"/></BigWindow><BigWindow name="Upper" title="b"/>)");
    for (const char* path : { "an_tl/Corner", "Lower/LB_Title", "Lower/BT_Close", "Lower/SP_BgMask" }) {
        EXPECT_EQ(Opacity(path), 0) << path;
    }
    // Only the window's own trimmings fade; what was put into it stays.
    EXPECT_EQ(Opacity("Lower/Content"), 1);
    EXPECT_EQ(Opacity("Upper/LB_Title"), 1);

    screen->Find("Upper")->SetActive(false);
    Frames(0.3);
    EXPECT_EQ(Opacity("Lower/LB_Title"), 1);
    EXPECT_GT(Opacity("Lower/SP_BgMask"), 0.5f);
    // Lower is still open, so the corner stays hidden although Upper has gone.
    EXPECT_EQ(Opacity("an_tl/Corner"), 0);
}

TEST_F(WindowsTest, ABoxThatGrowsFromFourFifthsDarkensTheWholeDisplayAtOnce)
{
    Show(R"(<frame name="Box" hidden="1"><Dim name="SP_BgMask"/></frame>)");
    Node& box = *screen->Find("Box");
    box.SetActive(true);
    // No frame runs between Pop and the measurement, so the box still has the scale it starts
    // from. At 0.8 the mask must be at least 1600 wide to cover 1280.
    Pop(box);
    const Node& mask = *box.Find("SP_BgMask");
    EXPECT_GE(mask.Get<Widget>()->Width() * mask.WorldScale().x, 1280);
}

TEST_F(WindowsTest, ACloseButtonStandsInForTheMask)
{
    Show(R"(<Dim name="SP_BgMask"/><Window name="Box" size="600x400"><CloseFor name="Close"/></Window>)");
    CountClicks("SP_BgMask");
    // The origin is the middle of the display, where the box lies over the mask, so this tap must
    // not get through.
    Tap({ 0, 0 });
    EXPECT_EQ(clicks, 0);
    Tap(screen->Find("Box/Close")->WorldPosition());
    EXPECT_EQ(clicks, 1);
}

TEST_F(WindowsTest, ABackButtonStaysInItsCorner)
{
    Show("<Page/>");
    // The button keeps 100 from the left edge and 56 from the top. 1560x720 reaches from -780 to
    // 780, which gives -680 and 360 - 56 = 304. 960x720 is too narrow and becomes 1280x960 units,
    // which gives -580 and 480 - 56 = 424.
    const std::pair<Vec2, Vec2> cases[]
        = { { { 1560, 720 }, { -680, 304 } }, { { 960, 720 }, { -580, 424 } }, { { 1280, 720 }, { -580, 304 } } };
    for (const auto& [display, place] : cases) {
        Interface::SetScreen(display);
        Frame();
        EXPECT_EQ(screen->Find("BT_Back")->WorldPosition(), place) << display.x;
    }
}

TEST_F(WindowsTest, NeighboursShrinkAndGrowTogether)
{
    Show(R"(<row><Btn name="A" text="Go"/><Btn name="B" text="Unfriendly"/></row>)");
    const auto label = [this](const char* path) { return screen->Find(path)->Get<Label>(); };
    EXPECT_LT(label("A/Label")->FontSize(), TextSize::Large);
    EXPECT_EQ(label("A/Label")->FontSize(), label("B/Label")->FontSize());
    // The longer text held both labels down; once it is short, both grow with the next frame.
    label("B/Label")->SetText("No");
    Frame();
    EXPECT_EQ(label("A/Label")->FontSize(), TextSize::Large);
}

TEST_F(WindowsTest, TabGoesRoundTheFieldsAndEnterSubmits)
{
    Show(R"(<col><Input name="A"/><Input hidden="1"/><Input name="B" enter="Okay"/><Btn name="Okay"/></col>)");
    CountClicks("Okay");
    screen->Find("A")->Get<InputField>()->SetFocused(true);
    // Tab passes over the hidden field and wraps from B to A. Enter moves on from A, which names
    // no button, while in B it clicks Okay and drops the focus. Clicks are checked before each
    // key, so only the last may cause one.
    const std::pair<Input::Key, std::string_view> steps[]
        = { { Input::Key::Tab, "B" }, { Input::Key::Tab, "A" }, { Input::Key::Enter, "B" }, { Input::Key::Enter, "" } };
    for (const auto& [key, focused] : steps) {
        EXPECT_EQ(clicks, 0);
        Input::KeyDown(key);
        Frame();
        EXPECT_EQ(Input::Focus() ? Input::Focus()->GetNode().Name() : "", focused);
    }
    EXPECT_EQ(clicks, 1);
}

TEST(Ink, DarkensWhatIsFaintOnPaperAndKeepsItsHue)
{
    const Color plum = Color::Hex(0x3B2245);
    EXPECT_EQ(Ink(plum), plum);
    EXPECT_EQ(Ink(Color()), plum);
    // Green starts at 205 of 255, about 0.8, and is nearly three times red (69). It must fall
    // below half and still be more than twice red.
    const Color teal = Ink(Color::Hex(0x45CDB8));
    EXPECT_LT(teal.g, 0.5f);
    EXPECT_GT(teal.g, 2 * teal.r);
}
