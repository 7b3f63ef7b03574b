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
    void TapNow(Vec2 point)
    {
        Input::FingerDown(0, Interface::ToScreen(point));
        Rig().RunFrame();
        Input::FingerUp(0, Interface::ToScreen(point));
        Rig().RunFrame();
    }
};

TEST_F(TapJourney, ALevelUpCountsFromTheFirstFrameOfItsWindow)
{
    constexpr int kSheep = 10001, kLevelUp = 2131;
    const char* const inList = "tempInfoObj/BT_Upgrade"; // over the sheep that was tapped
    StartAsNewcomer();
    const auto makeReady = [&] {
        OnServer([](Player& him) {
            ActionParam& sheep = *Units::Find(him, Units::Animal, kSheep);
            sheep.Set("level", 1);
            sheep.Set("pieceCount", 4);
            Units::Push(him, Units::Animal, sheep);
        });
    };
    makeReady();
    Tap("BT_Room");
    Tap("FR_Tree/Animal_1/SP_Animal");
    Tap(inList);
    const Vec2 button = Sight::Middle(At("BT_UpGrade_Center"));
    Tap("FR_DetailInfo/SP_Close");
    for (const int frames : { 0, 1, 2, 4, 7, 12 }) {
        if (!CanTap(inList)) {
            Tap("FR_Tree/Animal_1/SP_Animal");
        }
        Wait(1);
        const int asked = Asked(kLevelUp);
        TapNow(*Sight::TouchPoint(At(inList)));
        for (int i = 0; i < frames; ++i) {
            Rig().RunFrame();
        }
        TapNow(button);
        EXPECT_EQ(Asked(kLevelUp), asked + 1) << "after frame " << frames;
        WaitFor("FR_LevelUpAnimal(Clone)");
        Wait(1);
        TapAt({ 0, -300 });
        Tap("FR_DetailInfo/SP_Close");
        makeReady();
    }
}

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
        const GoodList& worn = *PlayerUnits::Instance()._newActorDic.Get(kLion)->equipList;
        return GoodRules::GetEquipByPart(worn, 1)->strongLevel;
    };
    WaitUntil(
        "all levels", [&] { return level() == kTaps; }, 60);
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
