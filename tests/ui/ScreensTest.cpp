/*
 * Runs the screens in a test client and checks that they open, draw, change and close without
 * errors or leftovers. PageChangesTest looks once a frame at what lies on top and shortens that to
 * a story without repeats, which is compared with the expected way. BrokenContentTest points the
 * content root at a copy and damages files there. Where listeners are counted, the pages are
 * opened and closed once beforehand, so that lasting listeners are already part of the count.
 */
#include "app/GuildScenes.h"
#include "core/EventManager.h"
#include "engine/input/Input.h"
#include "engine/input/Untouchable.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/storage/Files.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Veil.h"
#include "services/ResourceManager.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

#include <gmock/gmock.h>

#include <random>
#include <ranges>

/// What every screen has to do. A new one takes part as soon as its class is known.
class ScreensTest : public TestClient { };

TEST_F(ScreensTest, EachOpensDrawsAndClosesWithoutATrace)
{
    constexpr float kWidths[] = { 1280, 1560, 960 }, kHeight = 720;
    Display(1560, 720); // there is room for all: on a new device pictures and letters would be drawn anew
    MeetPlayer();
    int opened = 0;
    for (const EUIResID id : UIConfig::AllScreens()) {
        const auto config = UIConfig::GetUIConfig(id);
        if (!ComponentTable::Instance().Find(config->screenClass)) {
            continue;
        }
        SCOPED_TRACE(config->_res_name);
        ++opened;
        Open(id); // what a screen listens to for good begins now
        Close(id);
        const size_t listeners = EventManager::Instance().ListenerCount();
        Open(id);
        // The page stays open from width to width, so what goes wrong on a change of size is
        // caught as well.
        for (const float width : kWidths) {
            Interface::SetScreen({ width, kHeight });
            Step(0.1f);
            Shot(Format("{0}-{1}.png", config->_res_name, width));
        }
        Close(id);
        EXPECT_EQ(EventManager::Instance().ListenerCount(), listeners);
        EXPECT_EQ(Errors(), "");
    }
    // Screens without a known class are skipped, so an empty table would otherwise let the test
    // pass without opening anything.
    EXPECT_GT(opened, 3);
}

/// Tells what one sees while pages come and go: whichever lies on top, or "dark" for the black cover. Each is named
/// once for as long as it stays.
class PageChangesTest : public TestClient {
protected:
    using Story = std::vector<std::string_view>;
    static constexpr float kFrame = 0.04f;

    // The cover is asked first, because it hides whatever page lies below. After that the depth
    // groups are walked from the last to the first, and the first one that belongs to a page, has
    // some alpha and is not shrunk to a speck gives the name.
    static std::string_view Seen()
    {
        // A cover at 0.85 or less still counts as see-through, so the page behind it is named
        // while it fades.
        constexpr float kDark = 0.85f, kSpeck = 0.05f;
        const Node& cover = At("UI_Tips/AN_CENTER/SP_BlackMask");
        if (cover.Active() && cover.Get<DepthGroup>()->Alpha() > kDark) {
            return "dark";
        }
        for (const Ref<DepthGroup>& group : std::views::reverse(DepthGroup::InOrder())) {
            const Maybe<UIBasicPanel> page = group->GetNode().Get<UIBasicPanel>();
            if (page && group->FinalAlpha() > 0 && page->GetNode().Scale().x > kSpeck) {
                return UIConfig::ScreenName(page->ResID());
            }
        }
        return "nothing";
    }
    // Makes the change and records the view over at least ten frames, 0.4 seconds, and for as long
    // as the black cover is active. The short minimum gives a change without a cover time to show
    // a wrong page.
    static Story Watch(const std::function<void()>& change)
    {
        constexpr int kLeast = 10;
        const Node& cover = At("UI_Tips/AN_CENTER/SP_BlackMask");
        // The view before the change opens the story, so back() below has something to compare
        // with.
        Story story { Seen() };
        change();
        for (int frame = 0; frame < kLeast || cover.Active(); ++frame) {
            World::Instance().RunFrame(kFrame);
            // Taken between the world's frame and that of the root managers, so what the managers
            // change is seen one round later.
            if (const std::string_view seen = Seen(); seen != story.back()) {
                story.push_back(seen);
            }
            RootManagers::Frame();
            RootManagers::LateFrame();
        }
        return story;
    }
    // Way("UIID_Main", true, "UIID_Mail") gives UIID_Main, dark, UIID_Mail; without black the
    // middle entry is missing. A page that flashes up in between makes the watched story longer
    // and unequal.
    static Story Way(std::string_view from, bool throughBlack, std::string_view to)
    {
        return throughBlack ? Story { from, "dark", to } : Story { from, to };
    }

    UIFactory& screens = UIFactory::Instance();
};

TEST_F(PageChangesTest, NoOtherPageFlashesUpOnTheWayFromOneToTheNext)
{
    MeetPlayer();
    Open(UIID_Main);
    for (const EUIResID id : UIConfig::AllScreens()) {
        const auto config = UIConfig::GetUIConfig(id);
        const std::string_view home = "UIID_Main", page = UIConfig::ScreenName(id);
        if (id == UIID_Main || !ComponentTable::Instance().Find(config->screenClass)) {
            continue;
        }
        const bool comesInTheDark = config->_anim_open == UIAO_BlackMaskFading;
        // Watched before it is known whether the page opens at all; a page that refuses is left
        // out right after.
        const Story opening = Watch([&] { screens.PushGamePanel(id); });
        if (Top() != id) { // it has nothing to show
            continue;
        }
        EXPECT_EQ(opening, Way(home, comesInTheDark, page));
        const EUIResID other = id == UIID_Competition ? UIID_Role : UIID_Competition; // they come and go in the dark
        // Opens the next page before the current one closes, while UIID_Main lies below both and
        // must not show.
        const auto jump = [&] {
            screens.PushGamePanel(other);
            screens.GetUiPanel(id)->Close();
        };
        EXPECT_EQ(Watch(jump), Way(page, true, UIConfig::ScreenName(other)));
        EXPECT_EQ(Watch([&] { screens.PushGamePanel(id); }), Way(UIConfig::ScreenName(other), comesInTheDark, page));
        // The other page lies under this one by now. Once it is gone, closing this one has to lead
        // straight to UIID_Main.
        screens.PopGamePanel(other);
        EXPECT_EQ(
            Watch([&] { screens.PopGamePanel(id); }), Way(page, config->_anim_close == UIAO_BlackMaskFadeOut, home));
    }
}

TEST_F(PageChangesTest, AClosedPageStaysUntilTheDarkOrTheCloudsCoverIt)
{
    MeetPlayer();
    Open(UIID_Main);
    Open(UIID_GuildList);
    // Closes first and opens afterwards. Between the two calls UIID_Main is the top page, yet the
    // story must not contain it.
    const auto enterGuild = [&] {
        screens.PopGamePanel(UIID_GuildList);
        screens.PushGamePanel(UIID_Guild);
    };
    EXPECT_EQ(Watch(enterGuild), Way("UIID_GuildList", true, "UIID_Guild"));
    Open(UIID_How);
    // UIID_Guild is still open under UIID_How, so pushing it brings back a page that is there
    // already, and no darkness is expected.
    const auto jumpBack = [&] {
        screens.PushGamePanel(UIID_Guild);
        screens.PopGamePanel(UIID_How);
    };
    EXPECT_EQ(Watch(jumpBack), Way("UIID_How", false, "UIID_Guild")) << "it was to be seen behind the window";
    Close(UIID_Guild);
    const auto leaveForWar = [&] {
        screens.PopGamePanel(UIID_Main);
        MakePtr<GuildBattleScene>()->Load();
    };
    // One entry only: UIID_Main has been popped, yet it is what one sees in every recorded frame.
    EXPECT_EQ(Watch(leaveForWar), Story { "UIID_Main" });
}

TEST_F(PageChangesTest, NothingComesBackBeforeItIsDarkAndWhatIsClosedNeverAfterIt)
{
    MeetPlayer();
    Open(UIID_Main);
    Open(UIID_Mail);
    Open(UIID_How); // a window over a window that it hides
    const auto alphaOf = [&](EUIResID id) { return screens.GetUiPanel(id)->GetNode().Get<DepthGroup>()->Alpha(); };
    screens.PopGamePanel(UIID_How);
    Step(kFrame);
    // One frame after the upper window closes, the lower one is still hidden; a second later it is
    // fully back.
    EXPECT_EQ(alphaOf(UIID_Mail), 0);
    Step(1);
    EXPECT_EQ(alphaOf(UIID_Mail), 1);
    Close(UIID_Mail);

    Open(UIID_Competition);
    const auto openAgain = [&] {
        screens.PopGamePanel(UIID_Competition);
        screens.PushGamePanel(UIID_Competition);
    };
    // The same name stands at both ends. Only neighbours that are equal are merged, so the
    // darkness between them keeps both in the story.
    EXPECT_EQ(Watch(openAgain), Way("UIID_Competition", true, "UIID_Competition"));
    const auto findOpponentOnTheWayHome = [&] {
        screens.PopGamePanel(UIID_Competition);
        // Lets the way home begin before the scene loads. This step belongs to the change, so its
        // frame is not recorded.
        Step(kFrame);
        MakePtr<GuildBattleScene>()->Load();
    };
    EXPECT_EQ(Watch(findOpponentOnTheWayHome), Way("UIID_Competition", true, "UIID_Main"));
}

TEST_F(PageChangesTest, HoweverFastPagesComeAndGoNoneStaysUnseenUntouchableOrListening)
{
    constexpr EUIResID kOfEachKind[] = { UIID_ShopNew, UIID_MyRoomNew, UIID_How, UIID_Prop, UIID_Mail, UIID_Speed,
        UIID_Rename, UIID_Rank, UIID_StarPower };
    constexpr int kRounds = 40, kChanges = 8, kMostFrames = 12;
    MeetPlayer();
    Open(UIID_Main);
    for (const EUIResID id : kOfEachKind) { // what they listen to for good begins now
        Open(id);
        Close(id);
    }
    const size_t listeners = EventManager::Instance().ListenerCount();
    // Without a seed it gives the same sequence in each run, so a failing round can be repeated.
    std::minstd_rand chance;
    for (int round = 0; round < kRounds; ++round) {
        SCOPED_TRACE(round);
        for (int change = 0; change < kChanges; ++change) {
            const EUIResID id = kOfEachKind[chance() % std::size(kOfEachKind)];
            // An odd number opens and an even one closes, whether or not the page is open at that
            // moment.
            chance() % 2 ? screens.PushGamePanel(id) : screens.PopGamePanel(id);
            // Waits between 0 and 11 frames, up to 0.44 seconds, so changes also meet without a
            // pause or in the middle of a fade.
            Step(kFrame * static_cast<float>(chance() % kMostFrames));
        }
        Step(1);
        for (const auto& [id, panel] : screens.Panels()) {
            const Node& page = panel->GetNode();
            // Only pages that show are checked: after a second of rest they must be on the stack,
            // opaque, in full size and open to touches. Anything else would be a fade that was cut
            // off.
            if (page.Active()) {
                EXPECT_TRUE(panel->IsOnStack()) << page.Name();
                EXPECT_EQ(page.Get<DepthGroup>()->Alpha(), 1) << page.Name();
                EXPECT_EQ(page.Scale(), (Vec2 { 1, 1 })) << page.Name();
                EXPECT_FALSE(page.Get<Untouchable>()->Enabled()) << page.Name();
            }
        }
        EXPECT_TRUE(screens.GetTopPanel()->GetNode().Active());
        // UIID_Main is not among the kinds above, so no round closes it and the loop ends there.
        while (Top() != UIID_Main) {
            screens.PopTopUI();
        }
        Step(1);
        EXPECT_EQ(EventManager::Instance().ListenerCount(), listeners);
    }
}

TEST_F(ScreensTest, ATapBesideAWindowClosesItWhereItsRowSaysSo)
{
    MeetPlayer();
    int closed = 0;
    for (const EUIResID id : UIConfig::AllScreens()) {
        if (!UIConfig::GetUIConfig(id)->backgroud_close_collision) {
            continue;
        }
        SceneLoadManager::Drop(); // the last tap may have led to another scene
        Open(id);
        // The origin is the middle of the display, so half the size would be its edge. At 1280 by
        // 720 this is (-627.2, -352.8), just inside a corner.
        const Vec2 corner = Interface::Size() * -0.49f;
        const Maybe<Node> beside = Input::HitAt(corner);
        if (Top() == id && beside && beside->Get<Veil>()) { // some fill the display or have nothing to show here
            Tap(corner);
            Step(1);
            EXPECT_NE(Top(), id) << UIConfig::ScreenName(id);
            ++closed;
        }
        Close(id);
    }
    // Screens whose corner shows no Veil are skipped above, so this keeps the test from passing
    // with hardly any tap made.
    EXPECT_GT(closed, 30);
}

TEST_F(ScreensTest, AllLayoutsAreSound)
{
    for (const std::filesystem::path file : Files::ListContent("layouts")) {
        // Files such as "x.templates.xml" are left out: their stem is "x.templates", which still
        // has an extension of its own.
        if (file.extension() == ".xml" && file.filename() != "common.xml" && file.stem().extension() != ".templates") {
            // The library is asked by the bare stem, without the folder the file lies in.
            Build(LayoutLibrary::Instance().Get(file.stem().string()), &Interface::Root());
            EXPECT_EQ(Errors(), "") << file;
        }
    }
}

TEST_F(ScreensTest, AllTemplatesAreSound)
{
    constexpr std::string_view kFolder = "templates/", kEnding = ".xml";
    for (const std::string& path : Files::ListContent("templates")) {
        // Cuts off the folder and the ending but keeps folders between: "templates/a/b.xml" has 17
        // characters, less 10 and 4 leaves the 3 of "a/b".
        const std::string name = path.substr(kFolder.size(), path.size() - kFolder.size() - kEnding.size());
        EXPECT_TRUE(TemplateLibrary::Instance().Get(name)) << name;
        EXPECT_EQ(Errors(), "") << name;
    }
}

/// The content is a folder in which a test breaks what it likes.
class BrokenContentTest : public TestClient {
protected:
    BrokenContentTest()
    {
        // The copy lies in the data folder, so what a test breaks never reaches the shipped files.
        const std::string copy = Files::DataRoot() + "/content";
        std::filesystem::copy(_shipped, copy, std::filesystem::copy_options::recursive);
        Files::SetContentRoot(copy);
    }
    ~BrokenContentTest() override
    {
        // The content root outlives the test, and so do layouts read from the copy. Without both
        // lines later tests would work with broken content.
        Files::SetContentRoot(_shipped);
        LayoutLibrary::Instance().Clear();
    }
    static void Break(std::string_view file, std::string_view bytes)
    {
        Files::Write(Format("{0}/{1}", Files::ContentRoot(), file), bytes);
        // A layout read earlier would otherwise be served from memory, and the damage would go
        // unnoticed.
        LayoutLibrary::Instance().Clear();
    }

private:
    // Set before the constructor's body runs, while the content root is still the shipped one.
    std::string _shipped = Files::ContentRoot();
};

TEST_F(BrokenContentTest, AScreenWithABrokenLayoutStaysShut)
{
    MeetPlayer();
    Open(UIID_Main);
    // The text breaks off in its second line, hence the 2 in the message expected below.
    Break("layouts/account/UI_Setting.xml", "<screen>\n<frame");
    for (int attempt = 0; attempt < 2; ++attempt) {
        Click("an_top_left/FR_Buttons/BT_Setting");
        EXPECT_EQ(Top(), UIID_Main);
    }
    // Two attempts, one message: the second click must fail without reporting the file again. The
    // exchange also leaves the list of errors empty.
    EXPECT_THAT(
        std::exchange(errors, {}), testing::ElementsAre(testing::StartsWith("layouts/account/UI_Setting.xml:2: ")));
}

TEST_F(BrokenContentTest, SoundsAndTemplatesAreReportedOnceForAllScenes)
{
    Break("sounds/cracked.ogg", "OggS and no more");
    Break("templates/cracked.xml", "<node");
    ResourceManager& resources = ResourceManager::Instance();
    // The caches are cleared after each round as between scenes, and still each broken file may be
    // reported only once.
    for (int scene = 0; scene < 2; ++scene) {
        EXPECT_FALSE(resources.GetResource<AudioClip>("cracked", false, ResPath::Sound));
        EXPECT_FALSE(resources.GetResource<Node>("cracked", true));
        resources.ClearAllCaches();
    }
    EXPECT_THAT(std::exchange(errors, {}),
        testing::ElementsAre("sounds/cracked.ogg is broken", testing::HasSubstr("templates/cracked.xml")));
}
