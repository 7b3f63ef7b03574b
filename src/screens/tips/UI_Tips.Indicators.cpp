/*
 * Runs the moving signs of the overlay: the loading clouds, the status bar in battles, and the
 * covers. PlayLoadingAnimation picks a variant and blocks clicks; CloseLoadingAnimation plays it
 * backwards and starts a check that clears both variants two seconds later and frees the clicks.
 * mLoadingObjIdx links the two and is -1 while nothing is loading. Each refresh of the status bar
 * starts a ping whose result enters pingQueue later, so the bar shows the average of earlier ones.
 */
#include "screens/tips/UI_Tips.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/storage/Variables.h"
#include "engine/web/Ping.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIHelp.h"
#include "util/Device.h"
#include "util/Random.h"
#include "util/text/Language.h"

#include <numeric>

// Counts refreshes of the status bar: set to 3, it makes the next three show the weak signal text
// in place of the ping.
int UI_Tips::signalNotGood = 0;

// --- the loading animation: clouds drift in from both sides, an animal pops up between them

namespace {

constexpr int kVariants = 2;
constexpr const char* kClouds = "part2";
/// Where the clouds wait outside the display.
constexpr std::pair<const char*, Vec2> kCloudStarts[] = {
    { "part2/lb_sprites/1", { -1280, 389.0431f } },
    { "part2/lb_sprites/2", { 2060, 86.52906f } },
    { "part2/lb_sprites/3", { -3128, -311.5625f } },
};

void SetAlpha(Node& variant, float alpha) { UIHelp::GetComponent<TweenAlpha>(variant, kClouds)->SetValue(alpha); }
float AlphaOf(Node& variant) { return UIHelp::GetComponent<TweenAlpha>(variant, kClouds)->Value(); }

template <class T> void Play(Node& variant, std::string_view path, float delay, bool forward)
{
    const Maybe<T> tween = UIHelp::GetComponent<T>(variant, path);
    // Forward starts from the beginning; backward goes on from where the tween stands.
    if (forward) {
        tween->SetProgress(0);
    }
    tween->SetDelay(delay);
    tween->Play(forward);
}

}

Maybe<Node> UI_Tips::LoadingVariant(int index)
{
    // The panel is looked up at the first use and switched on for good. From then on its variants
    // are shown and hidden, and its touch area alone decides whether it takes clicks.
    if (!mloading_panel) {
        mloading_panel = UIHelp::GetChild(_center.Get(), "FR_Loading").Get();
        UIHelp::SetActive(mloading_panel.Get(), true);
        BlockClicksWhileLoading(false);
    }
    return mloading_panel ? mloading_panel->Find(ToText(index)) : nullptr;
}

void UI_Tips::BlockClicksWhileLoading(bool block)
{
    if (const Maybe<TouchArea> area = mloading_panel ? mloading_panel->Get<TouchArea>() : nullptr) {
        area->SetEnabled(block);
    }
}

void UI_Tips::PlayLoadingAnimation()
{
    // An animation that is already running is left alone; CloseLoadingAnimation sets the index
    // back to -1.
    if (mLoadingObjIdx >= 0) {
        return;
    }
    mLoadingObjIdx = Util::RandomRange(0, kVariants);
    const Maybe<Node> variant = LoadingVariant(mLoadingObjIdx);
    if (!variant) {
        return;
    }
    if (_closingCheck.Running()) { // it would take this one away too
        _closingCheck.Stop();
        // Does the pending clearing at once. It has to come before the lines below, since it hides
        // both variants and frees the clicks.
        CheckUnclosedLoadingPanel();
    }
    BlockClicksWhileLoading(true);
    variant->SetActive(true);
    // Transparent from the start, so the clouds can't flash up during the 0.25 s before the fade
    // begins.
    SetAlpha(*variant, 0);
    Play<TweenAlpha>(*variant, kClouds, 0.25f, true);
    for (const Ref<Tween>& tween : variant->AllBelow<Tween>(false)) {
        // The fade of the clouds was just started with its own delay, and a restart here would
        // start it a second time.
        if (tween->GetNode().Name() != kClouds) {
            tween->Restart();
        }
    }
    for (const auto& [path, start] : kCloudStarts) {
        UIHelp::UpdateLocalPostion(variant, path, start);
        Play<TweenPosition>(*variant, path, 0, true);
    }
    UIHelp::UpdateLocalScale(variant, "part2/cat", {});
    Play<TweenScale>(*variant, "part2/cat", 0, true);
}

void UI_Tips::CloseLoadingAnimation()
{
    constexpr float kFade = 0.5f;
    Maybe<Node> variant = LoadingVariant(mLoadingObjIdx);
    if (variant) {
        variant->SetActive(true);
        SetAlpha(*variant, 1);
        UIHelp::GetComponent<TweenAlpha>(variant, kClouds)->SetDuration(kFade);
        Play<TweenAlpha>(*variant, kClouds, 1, false);
    } else {
        // No variant belongs to the index, so look for one that is still visible and close that.
        // If there is none, nothing has to be closed.
        for (int index = 0; index < kVariants && !variant; ++index) {
            const Maybe<Node> other = LoadingVariant(index);
            variant = other && other->Active() && AlphaOf(*other) > 0 ? other : nullptr;
        }
        if (!variant) {
            return;
        }
    }
    // A check left from an earlier closing would come too soon for this one; the two seconds start
    // anew.
    _closingCheck.Stop();
    _closingCheck = StartOnApp(this, Wait2CheckUnclosedLoadingPanel());
    for (const auto& [path, start] : kCloudStarts) {
        Play<TweenPosition>(*variant, path, 1.7f, false);
    }
    UIHelp::UpdateLocalScale(variant, "part2/cat", { 1, 1 });
    Play<TweenScale>(*variant, "part2/cat", 1.5f, false);
    // From here on a new loading may start, even while this variant is still leaving.
    mLoadingObjIdx = -1;
}

Routine UI_Tips::Wait2CheckUnclosedLoadingPanel()
{
    // The fade set up in CloseLoadingAnimation waits 1 s and takes 0.5 s, so it is over before the
    // variants are switched off.
    co_await Seconds(2);
    CheckUnclosedLoadingPanel();
}

void UI_Tips::CheckUnclosedLoadingPanel()
{
    for (int index = 0; index < kVariants; ++index) {
        if (const Maybe<Node> variant = LoadingVariant(index)) {
            SetAlpha(*variant, 0);
            variant->SetActive(false); // its animals would go on swinging unseen
        }
    }
    // Clicks stay blocked while the clouds leave and are freed here, not when the closing begins.
    BlockClicksWhileLoading(false);
}

// Makes the current clouds transparent and frees the clicks, but keeps the index: the loading
// still counts as running until it is closed.
void UI_Tips::OnPauseback()
{
    BlockClicksWhileLoading(false);
    if (const Maybe<Node> variant = LoadingVariant(mLoadingObjIdx)) {
        SetAlpha(*variant, 0);
    }
}

// --- the status bar of battles

void UI_Tips::RefreshStatusBar()
{
    const bool shown
        = SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr && !GameConfige::isReplay();
    const Maybe<Node> bar = UIHelp::GetChild(_top.Get(), "FR_StatusBar");
    UIHelp::SetActive(bar, shown);
    if (!shown) {
        return;
    }
    UIHelp::UpdateLabelText(bar, "LB_Time", DateTime::LocalNow().ToString("HH:mm"));
    RefreshBattery();
    // One ping for each refresh, so the rate of refreshing is also the rate of pinging. The
    // routine runs on, and its result counts in a later refresh.
    StartOnApp(this, tryPingEverySec());
    const int ping = getAvaagePing();
    // Below 100 ms is green, from 100 to 499 yellow, from 500 red. A lost ping enters the average
    // as 500.
    const std::string_view format = ping < 100 ? "[83FF6C]{0} ms[-]"
        : ping < 500                           ? "[FDEB00]{0} ms[-]"
                                               : "[E81717]{0} ms[-]";
    constexpr int kWeakSignal = 20277;
    const bool weak = signalNotGood-- > 0;
    UIHelp::UpdateLabelText(bar, "LB_timeout", weak ? Util::GetLanguageStr(kWeakSignal) : Format(format, ping));
}

void UI_Tips::RefreshBattery()
{
    constexpr int kTicks = 60;
    constexpr float kLow = 0.2f;
    // After a reading the next 60 calls just count down, and the one after them reads the battery
    // again.
    if (updatebattery_level_tick > 0) {
        --updatebattery_level_tick;
        return;
    }
    updatebattery_level_tick = kTicks;
    const float level = Util::GetBatteryLevel();
    const Maybe<Node> battery = UIHelp::GetChild(_top.Get(), "FR_StatusBar/battery_life");
    UIHelp::UpdateSprite(battery, "Foreground", level > kLow ? "UI_NewStyle_Battery_Green" : "UI_NewStyle_Battery_Red");
    UIHelp::UpdateFillAmount(battery, "Foreground", level);
}

Routine UI_Tips::tryPingEverySec()
{
    constexpr size_t kKept = 10;
    constexpr int kLost = 500; // milliseconds
    constexpr int kPolls = 7;
    // One value is dropped at the start and one added at the end, so the queue stays about ten
    // long and the average follows the latest pings.
    if (pingQueue.size() > kKept) {
        pingQueue.pop_front();
    }
    // Shared with the ping's callback, which may come after this routine has given up and ended;
    // the late answer then still has a place to go.
    const Ptr<std::optional<int>> time = MakePtr<std::optional<int>>();
    const Ref<Ping> ping = Ping::Start(Variables::GetText("ping_address", "1.1.1.1"));
    ping->WhenDone([ping, time] { *time = ping->Time(); });
    // Waits at most 7 * 0.1 = 0.7 s for an answer. One that comes later, or a negative time,
    // counts as lost.
    for (int polls = 0; polls < kPolls && !time->has_value(); ++polls) {
        co_await Seconds(0.1f);
    }
    pingQueue.push_back(time->has_value() && **time >= 0 ? **time : kLost);
}

int UI_Tips::getAvaagePing() const
{
    constexpr int kUnknown = 20;
    return pingQueue.empty()
        ? kUnknown
        : std::accumulate(pingQueue.begin(), pingQueue.end(), 0) / static_cast<int>(pingQueue.size());
}

// --- covers and signs

void UI_Tips::ShowBadNetwork(bool show) { UIHelp::SetActive(_top.Get(), "FR_NetstateBadly", show); }

namespace {

Routine FadeThroughBlack(Ref<Node> mask, float duration, Callback<> atFullBlack)
{
    mask->SetActive(true);
    BeginTween<TweenAlpha>(*mask, duration / 2, 1.f);
    co_await UnscaledSeconds(duration / 2);
    // Called between the two halves, at full black. Both halves use unscaled time, so the fade
    // also ends while the game is paused.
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
        // Just a hidden mask starts from clear; one in mid-fade goes on from its present alpha.
        mask.Get<DepthGroup>()->SetAlpha(0);
    }
    // Ends the fade still running on this mask before the next takes over its alpha.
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
    // The animation is hidden when the timer runs out, be it after the ten seconds or after
    // CloseLoginAni has cut it to 0.01.
    loginAniTimer -= Clock::Delta();
    if (loginAniTimer <= 0) {
        UIHelp::SetActive(_center.Get(), "LoginAnimation", false);
    }
}
