/*
 * Gives the tour its way to two screens that can't simply be opened: a running battle, and the
 * result, reached by winning that same battle.
 */
#include "tests/journey/tour/TourHint.h"

namespace {

void BeginStage(Journey& journey)
{
    journey.Open(UIID_StageNew);
    journey.Tap("BT_Battle");
    journey.Tap("FR_Detail/BT_Start");
    journey.AwaitTurn();
}

void WinStage(Journey& journey)
{
    BeginStage(journey);
    journey.WinBattle();
    journey.WaitFor("UI_StageAccount");
}

const TourHint kBattleHint(UIID_BattleMain, { .open = BeginStage });
const TourHint kResultHint(UIID_StageAccount, { .open = WinStage });

}
