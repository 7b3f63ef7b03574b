#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"
#include "screens/tutorial/ModeInvitations.h"
#include "screens/tutorial/SkipTutorialFrame.h"

void UI_Tips::ShowSkipTutorial(bool isReconnect) { SkipTutorialFrame::Skip(isReconnect); }
void UI_Tips::InitNewbeeChange(int type) { TipFrame::Get<ModeInvitation>().Open(type); }
void UI_Tips::InitCommonNewbeeChange(int type) { TipFrame::Get<DailyModeInvitation>().Open(type); }

void UI_Tips::HideNewbeeCommonChange()
{
    if (const auto invitation = TipFrame::Find<DailyModeInvitation>()) {
        invitation->Hide();
    }
}

Maybe<ComicAnimation> UI_Tips::GetComicAnimation() { return PENDING(); }

void UI_Tips::ResetComicAnimation() { PENDING(); }

void UI_Tips::StartComicAnimation() { PENDING(); }

void UI_Tips::SetComicAniActiv(bool) { PENDING(); }

void UI_Tips::PlayComicAnimation(int, Callback<>) { PENDING(); }

void UI_Tips::StartDialog(const std::vector<Maybe<const DataDialog>>&, Callback<>) { PENDING(); }

void UI_Tips::StartDialog(Maybe<const DataDialog>, Callback<>) { PENDING(); }

void UI_Tips::StartGuideDialog(const TempDialogData&, Callback<>) { PENDING(); }

void UI_Tips::StopDialog() { PENDING(); }

void UI_Tips::StartDialogEndEvent(float) { PENDING(); }

void UI_Tips::SetUITrueNotTweenPos() { PENDING(); }
