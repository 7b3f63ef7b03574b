#include "core/EventManager.h"
#include "engine/storage/Files.h"
#include "engine/widget/LayoutLibrary.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

/// What every screen has to do. A new one takes part as soon as its class is known.
class ScreensTest : public TestClient { };

TEST_F(ScreensTest, EachOpensDrawsAndClosesWithoutATrace)
{
    constexpr std::pair<int, int> kDisplays[] = { { 1280, 720 }, { 1560, 720 }, { 960, 720 } };
    MeetPlayer();
    int opened = 0;
    for (int number = UIID_Begin + 1; number < UIID_End; ++number) {
        const auto id = static_cast<EUIResID>(number);
        const auto config = UIConfig::GetUIConfig(id);
        if (!config || !ComponentTable::Instance().Find(config->screenClass)) {
            continue;
        }
        SCOPED_TRACE(config->_res_name);
        ++opened;
        Open(id); // what a screen listens to for good begins now
        Close(id);
        const size_t listeners = EventManager::Instance().ListenerCount();
        Open(id);
        for (const auto& [width, height] : kDisplays) {
            Display(width, height);
            Step(0.1f);
            Shot(Format("{0}-{1}.png", config->_res_name, width));
        }
        Close(id);
        EXPECT_EQ(EventManager::Instance().ListenerCount(), listeners);
        EXPECT_EQ(Errors(), "");
    }
    EXPECT_GT(opened, 3);
}

TEST_F(ScreensTest, AllLayoutsAreSound)
{
    for (const std::string folder : { "", "UITips/" }) {
        for (const std::string& file : Files::List(Files::ContentRoot() + "/layouts/" + folder)) {
            if (file.ends_with(".xml") && file != "common.xml") {
                Build(LayoutLibrary::Instance().Get(folder + file.substr(0, file.rfind('.'))), &Interface::Root());
                EXPECT_EQ(Errors(), "") << file;
            }
        }
    }
}
