/*
 * Pushes chosen draw results to a running client and steps the wheel's spin by hand, to check what
 * is dropped, what is still shown and where the wheel stops.
 */
#include "features/events/WishManager.h"
#include "screens/events/wheel/WheelSpin.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"

class DrawPushes : public Journey { };

TEST_F(DrawPushes, AResultKeepsOnlyWhatCanBeShown)
{
    StartAsVeteran();
    OnServer([](Player& him) { // a head frame, three numbers, an unknown item and a broken entry lie between two prizes
        him.Push(4033, { { "slots", "5,1" }, { "awards", "81112,3;260001,1;81112,1,2;7,1;x;80001,9" } });
    });
    Wait(1);
    EXPECT_EQ(WishManager::Instance().Result, (std::vector { 5, 1 }));
    EXPECT_EQ(WishManager::Instance().ResultAwards, (std::vector<std::vector<int>> { { 81112, 3 }, { 80001, 9 } }));
}

TEST_F(DrawPushes, APrizeThatIsNotOnTheWheelIsShownAllTheSame)
{
    StartAsVeteran({ .day = 66 });
    Tap("BT_Star");
    Wait(1);
    // The request of the tap goes unanswered, so the pushed item 21 is the result the wheel has to
    // deal with.
    Ignore(3409);
    Tap("BT_Lottery/Sprite");
    OnServer([](Player& him) { him.Push(3409, { { "function", 2 }, { "item", 21 } }); }); // of another week
    WaitFor("UI_Get", 25);
}

TEST(WheelSpin, StopsAtEveryAngleAtAnyFrameRate)
{
    for (const float frame : { 1 / 120.f, 0.04f, 0.3f }) {
        for (const float end : { 360.f, 315.f, 180.f, 1.f }) {
            WheelSpin spin;
            spin.Start(end);
            float seconds = 0;
            // Nine seconds bound the loop, so a spin that doesn't end fails the check below
            // instead of hanging.
            for (; spin.Turning() && seconds < 9; seconds += frame) {
                spin.Update(frame);
            }
            EXPECT_FALSE(spin.Turning()) << frame << " " << end;
            EXPECT_GE(seconds, 1.49f);
            // A full turn of 360 is reported as 0, while 315 stays 315.
            EXPECT_EQ(spin.Angle(), end == 360 ? 0 : end);
        }
    }
}
