#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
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
