/*
 * Forwards the tutorial's calls on UI_Tips to the frames that do the work: the invitations, the
 * comic and the dialog. Calls that start something fetch their frame with Get, while those that
 * only ask or close use Find and accept that there is none. The comic and the dialog together
 * count as the story.
 */
#include "screens/tips/UI_Tips.h"

#include "screens/tips/ComicAnimation.h"
#include "screens/tutorial/ModeInvitations.h"
#include "screens/tutorial/SkipTutorialFrame.h"
#include "screens/tutorial/story/DialogTips.h"
#include "ui/framework/OpenScreen.h"

namespace {

// Gives the frame only when it is found and also shown, so callers need a single null test for
// both cases.
template <class Frame> Maybe<Frame> ShownStoryFrame()
{
    const Maybe<Frame> frame = TipFrame::Find<Frame>();
    return frame && frame->Shown() ? frame : nullptr;
}

}

void UI_Tips::ShowSkipTutorial(bool isReconnect) { SkipTutorialFrame::Skip(isReconnect); }
void UI_Tips::InitNewbeeChange(int type) { TipFrame::Get<ModeInvitation>().Open(type); }
void UI_Tips::InitCommonNewbeeChange(int type) { TipFrame::Get<DailyModeInvitation>().Open(type); }

void UI_Tips::HideNewbeeCommonChange()
{
    if (const auto invitation = TipFrame::Find<DailyModeInvitation>()) {
        invitation->Hide();
    }
}

Maybe<ComicAnimation> UI_Tips::GetComicAnimation() { return TipFrame::Get<ComicAnimation>(); }
void UI_Tips::ResetComicAnimation() { GetComicAnimation()->Rewind(); }
void UI_Tips::StartComicAnimation() { GetComicAnimation()->Init(); }
void UI_Tips::SetComicAniActiv(bool active) { GetComicAnimation()->SetActive(active); }
void UI_Tips::PlayComicAnimation(int id, Callback<> action) { GetComicAnimation()->Play(id, std::move(action)); }

void UI_Tips::StartDialog(const std::vector<Maybe<const DataDialog>>& dialogList, Callback<> callBack)
{
    TipFrame::Get<DialogTips>().Init(dialogList, std::move(callBack));
}

void UI_Tips::StartDialog(Maybe<const DataDialog> dialog, Callback<> callBack)
{
    // A single dialog goes in as a list of one, so it takes the same path as the overload above.
    TipFrame::Get<DialogTips>().Init({ dialog }, std::move(callBack));
}

void UI_Tips::StartGuideDialog(const TempDialogData& line, Callback<>) { TipFrame::Get<DialogTips>().Init(line); }
void UI_Tips::StopDialog() { TipFrame::Get<DialogTips>().Stop(); }
void UI_Tips::StartDialogEndEvent(float time) { TipFrame::Get<DialogTips>().EndGuideLineIn(time); }
// Despite the name this moves nothing: it hides the dialog.
void UI_Tips::SetUITrueNotTweenPos() { TipFrame::Get<DialogTips>().Hide(); }

bool UI_Tips::TellsStory() { return ShownStoryFrame<ComicAnimation>() || ShownStoryFrame<DialogTips>(); }

void UI_Tips::CloseStory()
{
    // Both frames are tested on their own, since both may be shown. The comic is ended by the same
    // rewind as in ResetComicAnimation, the dialog by hiding it.
    if (const auto comic = ShownStoryFrame<ComicAnimation>()) {
        comic->Rewind();
    }
    if (const auto dialog = ShownStoryFrame<DialogTips>()) {
        dialog->Hide();
    }
}
