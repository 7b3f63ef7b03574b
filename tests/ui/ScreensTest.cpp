#include "core/EventManager.h"
#include "engine/input/Input.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/storage/Files.h"
#include "engine/widget/Veil.h"
#include "services/ResourceManager.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

#include <gmock/gmock.h>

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
        for (const float width : kWidths) {
            Interface::SetScreen({ width, kHeight });
            Step(0.1f);
            Shot(Format("{0}-{1}.png", config->_res_name, width));
        }
        Close(id);
        EXPECT_EQ(EventManager::Instance().ListenerCount(), listeners);
        EXPECT_EQ(Errors(), "");
    }
    EXPECT_GT(opened, 3);
}

TEST_F(ScreensTest, ATapBesideAWindowClosesItWhereItsRowSaysSo)
{
    MeetPlayer();
    int closed = 0;
    for (const EUIResID id : UIConfig::AllScreens()) {
        if (!UIConfig::GetUIConfig(id)->backgroud_close_collision) {
            continue;
        }
        Open(id);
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
    EXPECT_GT(closed, 30);
}

TEST_F(ScreensTest, AllLayoutsAreSound)
{
    for (const std::filesystem::path file : Files::ListContent("layouts")) {
        if (file.extension() == ".xml" && file.filename() != "common.xml" && file.stem().extension() != ".templates") {
            Build(LayoutLibrary::Instance().Get(file.stem().string()), &Interface::Root());
            EXPECT_EQ(Errors(), "") << file;
        }
    }
}

TEST_F(ScreensTest, AllTemplatesAreSound)
{
    constexpr std::string_view kFolder = "templates/", kEnding = ".xml";
    for (const std::string& path : Files::ListContent("templates")) {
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
        const std::string copy = Files::DataRoot() + "/content";
        std::filesystem::copy(_shipped, copy, std::filesystem::copy_options::recursive);
        Files::SetContentRoot(copy);
    }
    ~BrokenContentTest() override
    {
        Files::SetContentRoot(_shipped);
        LayoutLibrary::Instance().Clear();
    }
    static void Break(std::string_view file, std::string_view bytes)
    {
        Files::Write(Format("{0}/{1}", Files::ContentRoot(), file), bytes);
        LayoutLibrary::Instance().Clear();
    }

private:
    std::string _shipped = Files::ContentRoot();
};

TEST_F(BrokenContentTest, AScreenWithABrokenLayoutStaysShut)
{
    MeetPlayer();
    Open(UIID_Main);
    Break("layouts/account/UI_Setting.xml", "<screen>\n<frame");
    for (int attempt = 0; attempt < 2; ++attempt) {
        Click("an_top_left/FR_Buttons/BT_Setting");
        EXPECT_EQ(Top(), UIID_Main);
    }
    EXPECT_THAT(
        std::exchange(errors, {}), testing::ElementsAre(testing::StartsWith("layouts/account/UI_Setting.xml:2: ")));
}

TEST_F(BrokenContentTest, SoundsAndTemplatesAreReportedOnceForAllScenes)
{
    Break("sounds/cracked.ogg", "OggS and no more");
    Break("templates/cracked.xml", "<node");
    ResourceManager& resources = ResourceManager::Instance();
    for (int scene = 0; scene < 2; ++scene) {
        EXPECT_FALSE(resources.GetResource<AudioClip>("cracked", false, ResPath::Sound));
        EXPECT_FALSE(resources.GetResource<Node>("cracked", true));
        resources.ClearAllCaches();
    }
    EXPECT_THAT(std::exchange(errors, {}),
        testing::ElementsAre("sounds/cracked.ogg is broken", testing::HasSubstr("templates/cracked.xml")));
}
