#include "screens/events/pass/UI_UserTokenPanel.h"

#include "screens/events/pass/PassPages.h"
#include "screens/events/pass/UI_UserTokenTips.h"

void UI_UserTokenPanel::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    mView = Ui("an_center").GetNode().GetOrAdd<UI_UserTokenView>();
}

void UI_UserTokenPanel::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    if (const auto tip = TipFrame::Find<UI_UserTokenTips>()) {
        tip->SetDisable();
    }
    UI_UserTokenTips::SetKnown(UserTokenManager::Instance().EndTime);
    mView->OnDisplay();
    Screen::OnPanelOpen(param);
}

void UI_UserTokenPanel::OnPanelClose()
{
    UserTokenService::UpdateMainIcon();
    Screen::OnPanelClose();
}

/// Who sees them already is led to the missions that raise the pass.
void UI_UserTokenPanel::DisplayRewards()
{
    using enum UI_UserTokenView::BaseUITypes;
    mView->Display(mView->Shows(Reward) ? Mission : Reward);
}
