/*
 * Plays two journeys through the running game: one from the settings by way of the gift code and
 * the map to a won duel, the other through three screens with hanging signs. The first takes
 * pictures on its way; the second measures where the pieces of rope lie.
 */
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/widget/Strip.h"
#include "tests/journey/Journey.h"
#include "ui/widgets/FloatWord.h"

class LookJourney : public Journey, public testing::WithParamInterface<int> { };

/// On the narrow, the usual and the wide display; English on the first, and on the last after a change.
TEST_P(LookJourney, FromTheSettingsToTheStageAfterTheFirst)
{
    const auto shot = [this](std::string_view name) { Shot(Format("look-{0}-{1}", name, GetParam())); };
    StartAsNewcomer({ .english = GetParam() == 960, .width = GetParam() });
    Tap("BT_Setting");
    shot("settings");
    // After the change of language the player has to log in again, so the way starts once more at
    // the settings.
    if (GetParam() == 1560) {
        Tap("BT_English");
        Wait(1);
        LogIn();
        Tap("BT_Setting");
    }
    Tap("BT_CDkey");
    EXPECT_EQ(Read("Fr_Input/Input"), GetParam() == 1280 ? "在这里输入" : "Type here");
    FloatWord::text("1 2 3");
    Wait(0.5f);
    shot("gift-code");
    Tap("Fr_Input/BT_Close");
    Tap("UI_Setting/SP_Close");

    Open(UIID_StageNew);
    Wait(4);
    if (Shows("FR_Map")) {
        Tap("FR_Chapter_1");
    }
    shot("map");
    Tap("FR_Bottom/BT_Battle");
    shot("stage");
    Tap("FR_Detail/BT_Start");
    AwaitTurn();
    Wait(3);
    shot("duel");
    WinBattle();
    Wait(3); // the buttons are still flying in
    shot("stage-won");
    Tap("WinP/BUTTONS/1");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    Settle();
    shot("map-afterwards");
    EXPECT_EQ(PlayerData::Instance().stageInfo->curHangUpStageID, 1); // the one just fought
}

// A new width needs its own place in the test: 1400, say, would start without English and yet be
// expected to show "Type here".
INSTANTIATE_TEST_SUITE_P(Widths, LookJourney, testing::Values(960, 1280, 1560));

class SideTabsJourney : public Journey { };

TEST_F(SideTabsJourney, TheRopesRunOnStraightFromSignToSign)
{
    constexpr float kColumn = -400, kTitlesRopes = 450; // what lies right of the one and above the other isn't theirs
    StartAsVeteran();
    const auto expectTwoLines = [this](const std::string& name) {
        std::vector<int> places;
        for (const Ref<Strip>& rope : At(name).AllBelow<Strip>(false)) {
            const Vec2 place = rope->GetNode().WorldPosition();
            if (place.x < kColumn && place.y < kTitlesRopes) {
                // Rounded, so that tiny differences don't make new lines: -500.4 and -499.8 both
                // count as -500.
                places.push_back(ToInt(std::round(place.x)));
            }
        }
        // At least nine pieces must be found, or two places would prove little.
        EXPECT_GT(places.size(), 8) << name;
        EXPECT_EQ(std::set(places.begin(), places.end()).size(), 2) << name;
    };
    Tap("BT_Talk");
    expectTwoLines("AN_LEFT/FR_Button");
    Tap("AN_LEFT/BT_Close");
    Open(UIID_AllShops);
    expectTwoLines("UI_AllShops");
    Open(UIID_EventActivity);
    expectTwoLines("FR_List");
}
