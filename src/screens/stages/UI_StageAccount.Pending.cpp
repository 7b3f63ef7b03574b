#include "screens/stages/UI_StageAccount.h"
#include "core/Pending.h"

// the results of other modes
void UI_StageAccount::DelayShwoTrial(float, const Event_TrialTower&) { PENDING(); }
void UI_StageAccount::DelayShowRescue(float, const Event_Rescue&) { PENDING(); }
void UI_StageAccount::ShowDailyChallenge(const Event_TrialTower&) { PENDING(); }

// the result of a lesson
void UI_StageAccount::ShowTutorialResult(const Event_StageAccount&) { PENDING(); }
void UI_StageAccount::ClickResumeTuratial() { PENDING(); }
