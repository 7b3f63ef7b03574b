// The kinds of steps that no guide of the sample table has.

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "engine/widget/Interface.h"
#include "tables/missions/TutorialTables.h"
#include "tests/journey/Journey.h"
#include "tutorial/NewbeeGuide.h"

// Plays a made-up guide of two rows, 9001 with the kind under test and 9002 a plain talk, and
// checks which touches end the first.
class StepKindsJourney : public Journey {
protected:
    /// A guide of such a step and a talk after it, at home. It aims at the mail.
    void Begin(std::string_view kind, std::string_view trigger = "no_trigger,0")
    {
        StartAsVeteran();
        constexpr const char* kRow
            = "{0}\t9000\t0\t0\t{1}\t1\t0\t1\t{2}\t50270001\t\tportrait-rabbit\tUI_Main/BT_Mail\t\t\t\t\t\t\t\t\t0\n";
        // The first line is a header; its key is no number, so it gives no row.
        LoadText(TableNewbee2::Instance(),
            "columns\n" + Format(kRow, kFirst, kind, trigger) + Format(kRow, kFirst + 1, 1, "no_trigger,0"));
        NewbeeGuide::Instance().TriggerReplayGuide(kFirst - 1, false);
        // The waiting kind frames its target with maskOBj, so either sign will do.
        WaitUntil("the step", [this] { return Shows("FR_Step") || Shows("maskOBj"); });
        Wait(1);
    }
    // 0 while the first step lasts, 1 once the talk has come.
    static int StepsDone() { return NewbeeGuide::Instance().CurIdx() - kFirst; }
    void TapTheMail() { TapAt(Interface::Root().ToLocal(At("BT_Mail").WorldPosition())); }

    static constexpr int kFirst = 9001;
};

TEST_F(StepKindsJourney, ADragStepSwipesAndEndsOnlyByADrag)
{
    Begin("5,20000");
    EXPECT_TRUE(Shows("Finger_toright") && !Shows("Finger_toleft"));
    Shot("guide-drag");
    // A tap on the target neither ends the step nor opens the mail.
    TapTheMail();
    EXPECT_EQ(StepsDone(), 0);
    DragAt({ -200, 0 }, { 200, 0 });
    EXPECT_EQ(StepsDone(), 1);
    EXPECT_FALSE(Shows("Finger_toright"));
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(StepKindsJourney, APulsingButtonHoldsThePlayerForTwoSeconds)
{
    Begin("4");
    EXPECT_NEAR(At("BT_Mail").Scale().x, 1.5f, 0.1f);
    Shot("guide-pulse");
    // About one second in, as Begin waits that long; 1.2 more pass the two seconds, and then the
    // same tap counts.
    TapAt({});
    EXPECT_EQ(StepsDone(), 0);
    Wait(1.2f);
    EXPECT_EQ(At("BT_Mail").Scale().x, 1);
    TapAt({});
    EXPECT_EQ(StepsDone(), 1);
}

TEST_F(StepKindsJourney, WaitingForAChestFramesItAndLetsNoTouchThrough)
{
    Begin("1", "wait_chest_open,0");
    Wait(9.5f);
    EXPECT_LT((At("maskOBj").WorldPosition() - At("BT_Mail").WorldPosition()).Length(), 0.01f);
    Shot("guide-wait");
    TapTheMail();
    EXPECT_EQ(Top(), UIID_Main);
    // The event takes the frame away and brings the words, but the step itself goes on: its count
    // is still 0.
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ChestReady);
    Wait(1);
    EXPECT_TRUE(Shows("Talk_Left") && !Shows("maskOBj"));
    EXPECT_EQ(StepsDone(), 0);
}
