/*
 * Two journeys over the stage map, driven by taps and checked by what its widgets show. One opens
 * the map while a request hangs unanswered, the other leaves it and returns by different ways.
 */
#include "tests/journey/Journey.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"

class MapJourney : public Journey { };

TEST_F(MapJourney, TheRoadShowsBeforeTheServerHasAnsweredAndItsBattleButtonStays)
{
    StartAsVeteran();
    // Request 2034 stays unanswered until AnswerAgain, so the stage list and name seen before that
    // come from what the client already has.
    Ignore(2034);
    Open(UIID_StageNew);
    EXPECT_TRUE(Shows("FR_Select/Scollview/grid/[0]/LB_Stage"));
    EXPECT_NE(Read("FR_Main/LB_StageName"), "");
    AnswerAgain();
    GoHome();

    OpenScreen(UIID_StageNew);
    // Ten waits of 0.04 s watch the first 0.4 s after opening, which catches a button that
    // vanishes for a moment.
    for (int frame = 0; frame < 10; ++frame) {
        Wait(0.04f);
        EXPECT_TRUE(Shows("FR_Bottom/BT_Battle")) << frame;
    }
}

TEST_F(MapJourney, AWindowOutlivesTheWayBackFromTheScreenAboveButNoJumpToTheMap)
{
    StartAsVeteran();
    Open(UIID_StageNew);
    Tap("FR_Bottom/BT_Battle");
    Tap("FR_Detail/BT_Team");
    Tap("UI_MyRoomNew/BT_Back");
    EXPECT_TRUE(Shows("FR_Detail"));

    Tap("FR_Detail/BT_Team");
    const auto sweep = MakePtr<UIStageNewOpenParam>();
    sweep->skipToSweep = true;
    Open(UIID_StageNew, sweep);
    EXPECT_FALSE(Shows("FR_Detail"));

    Tap("BT_Idle");
    Tap("BT_Quick");
    Open(UIID_Event); // where diamonds are bought
    Open(UIID_StageNew);
    EXPECT_FALSE(Shows("FR_QuickBattle"));
}
