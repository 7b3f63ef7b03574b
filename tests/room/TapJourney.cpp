/*
 * Drives the room and home screens with taps that don't wait for the game to settle, while the
 * server's answers are late or missing. Both tests find the button's point while all is calm, then
 * hold the answers back and check that no tap is lost.
 */
#include "core/player/GoodData.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "features/items/GoodRules.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/UnitDetail.h"
#include "settings/Animals.h"
#include "standin/room/Units.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "ui/framework/UIFactory.h"

/// Fingers that don't wait until everything is at rest.
class TapJourney : public Journey {
protected:
    // The frame after each half lets the game see the press and the release apart; nothing here
    // waits for answers.
    void TapNow(Vec2 point)
    {
        Input::FingerDown(0, Interface::ToScreen(point));
        Rig().RunFrame();
        Input::FingerUp(0, Interface::ToScreen(point));
        Rig().RunFrame();
    }
};

TEST_F(TapJourney, EachTapOnStrengthenCountsHoweverLateTheAnswersCome)
{
    static constexpr int kLion = Animals::Type(Species::Lion);
    constexpr int kTaps = 3;
    StartAsVeteran();
    Open(UIID_MyRoomNew);
    At("FR_Tree").GetAbove<UI_MyroomNew>()->Detail().Open({ kLion }, UnitDetail::kEquipmentTab);
    Tap("BT_Carry");
    const Vec2 button = *Sight::TouchPoint(At("Animal_Equip/1/BT_Strong"));
    Deliver(Delivery::Late);
    for (int tap = 0; tap < kTaps; ++tap) {
        TapNow(button);
        TapNow(button); // a double tap counts once
        Wait(0.5f);
    }
    const auto level = [&] {
        // Looked up anew at each call, since an answer may put another record or piece in place.
        const GoodList& worn = *PlayerUnits::Instance()._newActorDic.Get(kLion)->equipList;
        return GoodRules::GetEquipByPart(worn, 1)->strongLevel;
    };
    WaitUntil("all levels", [&] { return level() == kTaps; }, 60);
    // Leaves time for a surplus level to arrive: six taps were made, and only three may count.
    Wait(20);
    EXPECT_EQ(level(), kTaps);
}

TEST_F(TapJourney, NewsThatNobodyAskedForKeepNoTapAtHome)
{
    StartAsNewcomer();
    Open(UIID_MyRoomNew);
    GoHome();
    const Vec2 team = *Sight::TouchPoint(At("BT_Room"));
    Ignore();
    UIFactory::Instance().PushGamePanel(UIID_Main); // asks for its news
    Rig().RunFrame();
    TapNow(team);
    EXPECT_EQ(Top(), UIID_MyRoomNew);
}
