#include "screens/tips/UI_Tips.h"

#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Tween.h"
#include "ui/framework/UIHelp.h"

void UI_Tips::ShowBadNetwork(bool show) { UIHelp::SetActive(_top.Get(), "FR_NetstateBadly", show); }

namespace {

Routine FadeThroughBlack(Ref<Node> mask, float duration, Callback<> atFullBlack)
{
    mask->SetActive(true);
    BeginTween<TweenAlpha>(*mask, duration / 2, 1.f);
    co_await UnscaledSeconds(duration / 2);
    atFullBlack();
    BeginTween<TweenAlpha>(*mask, duration / 2, 0.f);
    co_await UnscaledSeconds(duration / 2);
    mask->SetActive(false);
}

}

void UI_Tips::ShowBlackAlphaTransition(float duration, Callback<> action)
{
    Node& mask = *UIHelp::GetChild(_center.Get(), "SP_BlackMask");
    if (!mask.Active()) {
        mask.Get<DepthGroup>()->SetAlpha(0);
    }
    StopOnApp(&mask);
    StartOnApp(&mask, FadeThroughBlack(mask, duration, std::move(action)));
}

void UI_Tips::SetLimitClickUI(bool isSet) { UIHelp::SetActive(_center.Get(), "LimitClickUI", isSet); }

void UI_Tips::ShowThirdplatformLoginWaiting(bool show)
{
    if (show) {
        RefreshLanguage();
    }
    UIHelp::SetActive(_center.Get(), "FR_ThirdPlatformLogin", show);
}

void UI_Tips::ShowCharging(bool show) { UIHelp::SetActive(_center.Get(), "FR_Recharging", show); }

void UI_Tips::PlayLoginAni()
{
    constexpr float kLongest = 10; // seconds
    UIHelp::SetActive(_center.Get(), "LoginAnimation", true);
    loginAniTimer = kLongest;
}

void UI_Tips::CloseLoginAni() { loginAniTimer = 0.01f; }

void UI_Tips::LoginAniUpdate()
{
    if (loginAniTimer <= 0) {
        return;
    }
    loginAniTimer -= Clock::Delta();
    if (loginAniTimer <= 0) {
        UIHelp::SetActive(_center.Get(), "LoginAnimation", false);
    }
}
