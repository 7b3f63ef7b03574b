/*
 * Opening the window hides the season's tip if one exists, then resets the view before the base
 * class opens; closing it updates the main icon. Initialize attaches the view component, so it
 * must run before OnPanelOpen or DisplayRewards.
 */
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
    mView->OnDisplay();
    Screen::OnPanelOpen(param);
}

void UI_UserTokenPanel::OnPanelClose()
{
    UserTokenService::UpdateMainIcon();
    Screen::OnPanelClose();
}

void UI_UserTokenPanel::DisplayRewards() { mView->Display(UI_UserTokenView::BaseUITypes::Reward); }
