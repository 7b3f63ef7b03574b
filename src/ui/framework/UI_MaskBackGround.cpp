/*
 * Fades a cover in behind a target screen and turns clicks on it into closing that screen.
 * SetTarget places the layer one depth below the screen, and Hide forgets it. Ticking runs on an
 * event and moves the layer away when it lies above the login screen or after a new login.
 */
#include "ui/framework/UI_MaskBackGround.h"

#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Tween.h"
#include "ui/framework/UIFactory.h"

namespace {

constexpr float kDimmed = 0.7f;
constexpr int kPatientClicks = 5; // more of them on a screen that doesn't close bring the layer out of the way

}

void UI_MaskBackGround::OnCreate()
{
    Node& cover = *GetNode().Find("Sprite");
    _panel = *GetNode().Get<DepthGroup>();
    _alpha = cover.GetOrAdd<TweenAlpha>();
    ClickListener::On(cover).onClick.Set(Callback<Node&>::Of<&UI_MaskBackGround::HandleClick>(this));
    _area = *cover.Get<TouchArea>();
    _alpha->from = 0;
    Hide();
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&UI_MaskBackGround::Ticking>(this));
}

void UI_MaskBackGround::SetDepth(int depth) { _panel->SetDepth(depth); }

void UI_MaskBackGround::SetTarget(UIBasicPanel& target, bool close)
{
    _target = target;
    _close_target = close;
    SetDepth(target.Depth() - 1);
    _alpha->to = kDimmed;
    Show();
}

void UI_MaskBackGround::Show()
{
    _alpha->PlayForward();
    _area->SetEnabled(true);
    clicked_times = 0;
}

void UI_MaskBackGround::Hide()
{
    _alpha->PlayBackward();
    _area->SetEnabled(false);
    _target = nullptr;
    _close_target = false;
    clicked_times = 0;
}

void UI_MaskBackGround::HandleClick()
{
    // The sixth click since the last Show or Hide is the first to pass the limit.
    if (++clicked_times > kPatientClicks) {
        SetDepth(0);
    }
    CloseTarget();
}

void UI_MaskBackGround::CloseTarget()
{
    if (_close_target && _target) {
        // Cleared before the pop, so a click that comes while the screen is closing doesn't pop it
        // again.
        _close_target = false; // once
        UIFactory::Instance().PopGamePanel(_target->ResID());
    }
}

void UI_MaskBackGround::Ticking()
{
    const Maybe<UIBasicPanel> login = UIFactory::Instance().GetUiPanel(UIID_Login);
    // The comparison is strict, so a layer that has the login screen as its target, one depth
    // below it, doesn't count.
    const bool aboveLogin = login && login->GetNode().ActiveInTree() && login->Depth() < _panel->Depth();
    if (aboveLogin || relogined) {
        SetDepth(-1);
        CloseTarget();
        relogined = false;
    }
}
