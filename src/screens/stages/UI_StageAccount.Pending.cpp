#include "screens/stages/UI_StageAccount.h"
#include "core/Pending.h"

// the result of a lesson
void UI_StageAccount::ShowTutorialResult(const Event_StageAccount&) { PENDING(); }
void UI_StageAccount::ClickResumeTuratial() { PENDING(); }
