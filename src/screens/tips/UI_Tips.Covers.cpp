/*
 * Switches the overlay's covers and signs: bad network, black transition, click barrier and the
 * waiting signs of login and payment. Most are plain switches of a node. The transition runs as a
 * routine on the app, and the login animation lives by loginAniTimer, which LoginAniUpdate counts
 * down.
 */
#include "screens/tips/UI_Tips.h"

#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Tween.h"
#include "net/LoginWatch.h"
#include "screens/tips/LoadingCurtain.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/View.h"
#include "util/Shortcuts.h"

void UI_Tips::ShowBadNetwork(bool show) { View(*_top)["FR_NetstateBadly"].Show(show); }

namespace {

Routine FadeThroughBlack(Ref<Node> mask, float duration, Callback<> atFullBlack)
{
    mask->SetActive(true);
    BeginTween<TweenAlpha>(*mask, duration / 2, 1.f);
    co_await UnscaledSeconds(duration / 2);
    // The action runs halfway, when the mask hides what it changes: with a duration of 1 s that is
    // after 0.5 s.
    atFullBlack();
    BeginTween<TweenAlpha>(*mask, duration / 2, 0.f);
    co_await UnscaledSeconds(duration / 2);
    mask->SetActive(false);
}

}

void UI_Tips::ShowBlackAlphaTransition(float duration, Callback<> action)
{
    // Below the clouds and the login's bar nobody sees what changes: only they would go dark.
    if (TipFrame::Get<LoadingCurtain>().Covers() || UIFactory::Instance().LoadDelay->Active()) {
        action();
        return;
    }
    Node& mask = View(*_center)["SP_BlackMask"].GetNode();
    if (!mask.Active()) {
        // A mask still in sight keeps its alpha, so a new fade goes on from there without a jump.
        mask.Get<DepthGroup>()->SetAlpha(0);
    }
    // A fade still running on this mask is stopped first, or two routines would pull at the same
    // alpha.
    StopOnApp(&mask);
    StartOnApp(&mask, FadeThroughBlack(mask, duration, std::move(action)));
}

void UI_Tips::SetLimitClickUI(bool isSet) { View(*_center)["LimitClickUI"].Show(isSet); }

void UI_Tips::ShowThirdplatformLoginWaiting(bool show)
{
    if (show) {
        RefreshLanguage();
    }
    View(*_center)["FR_ThirdPlatformLogin"].Show(show);
}

void UI_Tips::ShowCharging(bool show) { View(*_center)["FR_Recharging"].Show(show); }

void UI_Tips::PlayLoginAni()
{
    constexpr float kLongest = 10; // seconds
    ChooseLanguage(); // the texts may have come after this overlay
    View(*_center)["LoginAnimation"].Show();
    loginAniTimer = kLongest;
}

// Leaves a rest for LoginAniUpdate to use up, so the hiding happens there in one place.
void UI_Tips::CloseLoginAni() { loginAniTimer = 0.01f; }

void UI_Tips::LoginAniUpdate()
{
    if (loginAniTimer <= 0) {
        return;
    }
    constexpr float kNextFrame = 0.01f;
    // While this holds the timer can't fall below 0.01, so the animation outlasts both its ten
    // seconds and CloseLoginAni.
    const bool leadsOn = LoginWatch::Instance().IsWaiting() || Util::IsSceneLoading();
    const float least = leadsOn ? kNextFrame : 0; // else he would look at the login page again
    loginAniTimer = std::max(loginAniTimer - Clock::UnscaledDelta(), least); // the first guide pauses the game
    if (loginAniTimer <= 0) {
        View(*_center)["LoginAnimation"].Hide();
    }
}
