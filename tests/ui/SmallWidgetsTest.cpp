/*
 * Tries small widgets one at a time, each built from a scrap of layout or called through its
 * class. Make puts the scrap under the interface's root, and the tests then let time pass with
 * Step, tap or hold, and answer requests. Pictures are read in the background, so those tests step
 * first and then wait for Background::Finish before they look.
 */
#include "core/PlayerManager.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/Background.h"
#include "engine/object/Operations.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Variables.h"
#include "engine/widget/PictureWidget.h"
#include "engine/widget/Sprite.h"
#include "features/social/feed/CosApi.h"
#include "standin/HttpServer.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "ui/widgets/FloatWord.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/SyncIconItem.h"
#include "ui/widgets/SyncPictureItem.h"
#include "ui/widgets/ToggleButton.h"

namespace {

class SmallWidgetsTest : public TestClient {
protected:
    /// The only child of a small layout.
    static Node& Make(std::string_view xml)
    {
        // The scrap lands in a screen named S, which is why paths begin with "S/". It needs at
        // least one element, since the first child is returned.
        return *Build(
            LayoutLibrary::Instance().Read(Format("<screen name='S'>{0}</screen>", xml), "test"), &Interface::Root())
                    .Child(0);
    }
    /// The floating lines that show, each with its height.
    static std::map<std::string, float> Lines()
    {
        // Lines are keyed by their words, so two with the same text would count as one.
        std::map<std::string, float> lines;
        for (const Ref<Label>& label : At("FloatObjectManage").AllBelow<Label>(false)) {
            lines[label->Text()] = label->GetNode().Parent()->Position().y;
        }
        return lines;
    }
};

}

TEST_F(SmallWidgetsTest, FloatingLinesStackFadeAndAreUsedAgain)
{
    for (const char* words : { "a", "b", "c" }) {
        FloatWord::text(words);
    }
    Step(1);
    // The oldest line stands highest, and each later one 60 lower: -204, -264, -324.
    EXPECT_EQ(Lines(), (std::map<std::string, float> { { "a", -204 }, { "b", -264 }, { "c", -324 } }));
    Step(1);
    EXPECT_TRUE(Lines().empty());

    int clicks = 0;
    // With the 8 the line still takes a tap after three seconds, when a plain one would be gone.
    FloatWord::ShowText("d", [&] { ++clicks; }, 8);
    Step(3);
    Tap({ 0, -324 });
    EXPECT_TRUE(Lines().empty());
    FloatWord::text("e");
    Tap({ 0, -324 });
    // The line "e" is tapped in the same place, but the action of "d" must not run a second time.
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(Lines().size(), 1u);
    // Five lines have been shown with three nodes, as many as were ever needed at once.
    EXPECT_EQ(At("FloatObjectManage").ChildCount(), 3u);
}

TEST_F(SmallWidgetsTest, FloatingLinesLeaveTheirPlaceOnlyToTheWordsThatTellToGoOn)
{
    Make("<TapOn at='0,-184'/>");
    Node& words = Make("<TapOn at='0,-300'/>");
    FloatWord::text("a");
    Step(0.5f);
    const auto height = [] { return Interface::Root().ToLocal(At("FloatObjectManage").Child(0)->WorldPosition()).y; };
    // The usual place at -324 would cover the words at -300, so the line has to stay above -260.
    // The other TapOn at -184 doesn't hold it up there.
    EXPECT_GT(height(), -300 + 40);
    words.SetActive(false);
    Step(0.1f);
    // Once the words are hidden, the line sinks to its usual place.
    EXPECT_FLOAT_EQ(height(), -324);
}

TEST_F(SmallWidgetsTest, ALongFloatingLineEndsSoonerWhenATapLeadsToAnotherScreen)
{
    MeetPlayer();
    for (const bool byTap : { false, true }) {
        Open(UIID_Mail);
        FloatWord::text("a line that takes more than two seconds to read");
        Step(0.5f);
        if (byTap) {
            Tap({ 0, 350 });
        }
        UIFactory::Instance().PushGamePanel(UIID_Setting, nullptr);
        Step(0.2f);
        EXPECT_EQ(Lines().size(), 1u);
        Step(1.2f);
        // The line has been up for 1.9 seconds by now. Only a tap before the change of screen cuts
        // it short; a screen that opens by itself leaves it time to be read.
        EXPECT_EQ(Lines().size(), byTap ? 0u : 1u);
        // Lets the line of the first round run out, or it would be counted in the second.
        Step(4);
    }
}

TEST_F(SmallWidgetsTest, AHeldCellExplainsItselfWithinTheDisplay)
{
    constexpr int kGold = 80001;
    constexpr Vec2 kCorner { 580, 300 };
    MeetPlayer();
    Make("<Cell icon='icon-coin' at='580,300'/>").Add<FloatGoodsItemInstance>().InitGoods(kGold, 1, true);
    Input::FingerDown(0, Interface::ToScreen(kCorner));
    // The tip needs a hold of more than 0.2 seconds; at 0.3 it has to be there.
    Step(0.2f);
    EXPECT_FALSE(Visible("UI_ItemTip"));
    Step(0.1f);
    ASSERT_TRUE(Visible("UI_ItemTip"));
    Shot("item-tip.png");
    Vec2 corners[4];
    At("UI_ItemTip/LB_Des/Sprite").Get<Sprite>()->WorldCorners(corners);
    // The display reaches to 640 and 360 from its middle. The cell sits near that corner, so the
    // tip is moved until it just touches both edges.
    EXPECT_NEAR(corners[2].x, 640, 0.1);
    EXPECT_NEAR(corners[2].y, 360, 0.1);

    // Moving the finger 100 away from the cell ends the explanation, even though it is still down.
    Input::FingerMove(0, Interface::ToScreen(kCorner - Vec2 { 0, 100 }));
    Step();
    EXPECT_FALSE(Visible("UI_ItemTip"));
    Input::FingerUp(0, Interface::ToScreen(kCorner));
    Step();

    Node& frame = Make("<Cell icon='icon-coin'/>"); // its screen closes under the finger
    frame.GetOrAdd<FloatGoodsItemInstance>().InitHeadFrame(1025, true);
    Input::FingerDown(0, Interface::ToScreen({}));
    // For a head frame set up this way a single step is enough; there is no delay to wait for.
    Step();
    EXPECT_TRUE(Visible("UI_ItemTip"));
    frame.SetActive(false);
    Step();
    EXPECT_FALSE(Visible("UI_ItemTip"));
}

TEST_F(SmallWidgetsTest, AHeadAsksOnceItIsInViewAndIsKnownFromThenOn)
{
    constexpr int kIcon = 2093;
    // At 900 the head lies beyond the edge at 640, so nothing may be asked until it moves into
    // view.
    Node& head = Make("<frame at='900,0'><sprite name='SP_Icon' picture='' size='60'><picture name='SP_Icon_Texture' "
                      "size='*'/></sprite></frame>");
    const auto picture = [&] { return head.Find("SP_Icon")->Get<Sprite>()->SpriteName(); };
    SyncIconItem& item = head.Add<SyncIconItem>();
    item.InitIconItem(7, head);
    Step(1.2f);
    EXPECT_EQ(Sent(), Ints {});
    head.SetPosition({});
    Step(2.2f);
    EXPECT_EQ(Sent(), Ints { kIcon });

    // The cell is given to nobody while the answer for player 7 is under way. The answer must not
    // change the picture here, but it has to be remembered.
    item.InitIconItem(0, head);
    Reply(kIcon, { { "str_icon", "portrait-sheep" }, { "head_frame_id", 1001 } });
    EXPECT_EQ(picture(), "portrait-nobody");
    Make("<frame/>").Add<SyncIconItem>(); // another row comes in
    item.InitIconItem(7, head);
    EXPECT_EQ(picture(), "portrait-sheep");
    Step(1.2f);
    // The picture came from memory, so no request goes out.
    EXPECT_EQ(Sent(), Ints {});

    Step(60); // heads change
    item.InitIconItem(7, head);
    // After a minute the remembered head is shown at once and asked for again, so the cell is not
    // empty meanwhile and takes the new picture from the reply.
    EXPECT_EQ(picture(), "portrait-sheep");
    Step(1.2f);
    EXPECT_EQ(std::ranges::count(Sent(), kIcon), 1);
    Reply(kIcon, { { "str_icon", "portrait-cat" }, { "head_frame_id", 1001 } });
    EXPECT_EQ(picture(), "portrait-cat");
}

TEST_F(SmallWidgetsTest, APhotoAsAHeadIsReadBesideTheFramesAndComesBackAfterManyOthers)
{
    Node& head = Make("<frame><sprite name='SP_Icon' picture='' size='60'><picture name='SP_Icon_Texture' size='*'/>"
                      "</sprite></frame>");
    const auto width = [&, &widget = *head.Find("SP_Icon/SP_Icon_Texture")->Get<PictureWidget>()] {
        const bool there = Pictures::Instance().Exists(widget.Picture());
        // Zero stands for a picture that isn't there yet or no longer.
        return there ? Pictures::Instance().Measure(widget.Picture()).size.x : 0;
    };
    const auto show = [&](const std::string& base64) {
        Util::SetPlayerIcon(head, base64, 0, 0);
        // Reading must not hold up the caller, so right after the call there is no picture. This
        // also means that each photo shown has to be one that isn't in memory.
        EXPECT_EQ(width(), 0);
        Step();
        Background::Finish();
        return width();
    };
    const auto photo = [](int side) { return Text::ToBase64(Image::Blank(side, 8).ToPng()); };
    const std::string first = photo(20);
    EXPECT_EQ(show(first), 20);
    // A side of 256 is still accepted and halved to 128. One more is refused, and the width is 4,
    // the same as for text that is no picture.
    EXPECT_EQ(show(photo(256)), 128);
    EXPECT_EQ(show(photo(257)), 4);
    EXPECT_EQ(show("no picture, but longer than a name"), 4);
    EXPECT_EQ(std::exchange(errors, {}).size(), 2u); // for the log

    // Two hundred different photos, with sides from 21 to 220, push the first one out of memory.
    for (int other = 0; other < 200; ++other) {
        show(photo(21 + other));
    }
    // As show expects a width of 0 at the start, this passes only if the first photo had been
    // dropped and is read again.
    EXPECT_EQ(show(first), 20);
    PlayerState::ForgetAll([] { });
    EXPECT_EQ(width(), 0);
}

TEST_F(SmallWidgetsTest, APostsPictureIsDownloadedOnceAndAHugeOneIsLeftOut)
{
    std::atomic<int> downloads = 0;
    const HttpServer server([&](const HttpServer::Request& request) {
        ++downloads;
        // The huge picture is 2000 wide, the others 8 by 8.
        const Image picture = Image::Blank(request.path == "/huge.png" ? 2000 : 8, 8);
        return HttpServer::Reply { .body = std::string(AsText(picture.ToPng())) };
    });
    // Variables outlive the test, so the address is kept here and put back at the end.
    const std::string content = Variables::GetText("ContentAddress");
    Variables::Set("ContentAddress", server.Address(""));
    CosApi::Instance().SetConfig({ "b", "id", "key" });
    Node& cell = Make("<picture size='60'/>");
    const PictureWidget& widget = *cell.Get<PictureWidget>();
    const auto show = [&, &item = cell.Add<SyncPictureItem>()](const std::string& name) {
        item.InitData("https://b.storage.invalid/" + name);
        // Steps once before it asks, so that the download has begun; the short sleep gives it time
        // between steps.
        do {
            Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        } while (AnyOperationRuns());
        Background::Finish();
        Step(0.1f);
        return widget.Picture();
    };
    EXPECT_NE(show("a.png"), "");
    EXPECT_EQ(show("huge.png"), "");
    EXPECT_NE(show("a.png"), "");
    // Three calls, two downloads: the second "a.png" comes from memory, while the huge one is
    // fetched and then not shown.
    EXPECT_EQ(downloads, 2);
    Variables::Set("ContentAddress", content);
}

TEST_F(SmallWidgetsTest, ATabFindsItsPartsAndBeginsUnchosen)
{
    Node& node = Make(
        "<frame name='Tab'><frame name='SP_Unselected'/><frame name='SP_Selected'/><frame name='RedPoint'/></frame>");
    ToggleButton& tab = node.Add<ToggleButton>();
    // The layout hides neither part, so adding the ToggleButton alone has to do it.
    EXPECT_FALSE(Visible("S/Tab/SP_Selected") || Visible("S/Tab/RedPoint"));
    tab.SetSelected(true);
    tab.SetRedPointState(true);
    tab.SetLockState(true); // it has no lock
    EXPECT_TRUE(Visible("S/Tab/SP_Selected") && Visible("S/Tab/RedPoint"));
    EXPECT_FALSE(Visible("S/Tab/SP_Unselected"));
}
