/*
 * Keeps a part's floating bar in step with its hit points. ShowLoss starts a timer when a hit
 * lands, and UpdateHPBar counts it down in the late frame, while ShowHpBar drains the lost share,
 * fades the bar and leaves the closing to the timer's end. The bars are looked up through the
 * battle's HPBar, so without a battle there is none to draw. The practice setting replaces this
 * timed bar with a lasting number, and the two ways of showing exclude each other.
 */
#include "battle/BattleEvents.h"
#include "battle/field/HPBar.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIHelp.h"

namespace {

constexpr float kShown = 4; // seconds after a hit

/// The hit points, with what is running down behind them and their number.
Maybe<Sprite> FillOf(const Node& bar)
{
    const Maybe<Node> frame = bar.Child(0);
    const Maybe<Node> fill = frame ? frame->Child(0) : nullptr;
    return fill ? fill->Get<Sprite>() : nullptr;
}

void SetBarAlpha(const Node& bar, float alpha)
{
    if (const Maybe<Widget> widget = bar.Get<Widget>()) {
        widget->SetAlpha(alpha);
    }
}

void ShowHitPoints(Node& bar, const ATKAndDamage& atk)
{
    if (const Maybe<Sprite> fill = FillOf(bar)) {
        fill->SetFillAmount(atk.GetCurrentHpPercent());
        // Rounded up, so a part with 0.3 left reads 1 and not 0 while it still stands.
        UIHelp::UpdateLabelText(*fill->GetNode().Parent(), "LB_CurrentHP", ToText(ToInt(std::ceil(atk.Hp))));
    }
}

Maybe<HPBar> Bars()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    return battle ? Maybe<HPBar>(battle->_HPBar.Get()) : nullptr;
}

}

void ATKAndDamage::InitHPBar()
{
    auto param = MakePtr<Event_InitHpBar>();
    param->atk = this;
    param->layer = _atkLayer;
    EventManager::Instance().SendEvent(EID_InitHpBar, param);
}

Maybe<Node> ATKAndDamage::_hpBar()
{
    const Maybe<HPBar> bars = Bars();
    return bars ? bars->GetBar(*this) : nullptr;
}

void ATKAndDamage::OnLateFrame()
{
    AlphaUpdate();
    UpdateHPBar();
}

void ATKAndDamage::OnDisable()
{
    if (const Maybe<HPBar> bars = Bars()) {
        bars->CloseHpBar(*this);
    }
}

void ATKAndDamage::UpdateHPBar()
{
    const Maybe<HPBar> bars = Bars();
    if (!bars) {
        return;
    }
    bars->UpdateBarPos(*this);
    // Acts only in a frame where the setting differs from the last one seen, before the timer
    // below, which the change may set to 0.
    if (GameConfige::_practiceDisplayHPNumber != lastShowHPNumber) {
        lastShowHPNumber = GameConfige::_practiceDisplayHPNumber;
        PracticeHPBarChanged();
    }
    if (HpBarTimer > 0) {
        HpBarTimer -= Clock::Delta();
        ShowHpBar(HpBarTimer, false);
        // Tested again after the countdown, so this branch closes the bar once, in the frame that
        // crosses zero.
        if (HpBarTimer <= 0) {
            bars->CloseHpBar(*this);
        }
    }
    if (Hp <= 0) {
        bars->CloseHpBar(*this);
        bars->ClosePracticeHpBar(*this); // else it would fall with it and count below 0
    }
}

void ATKAndDamage::PracticeHPBarChanged()
{
    if (!GameConfige::_practiceDisplayHPNumber) {
        if (const Maybe<HPBar> bars = Bars()) {
            bars->ClosePracticeHpBar(*this);
        }
        HpBarTimer = 0;
    } else if (const Maybe<Node> bar = _hpBar()) {
        SetBarAlpha(*bar, 1);
        UIHelp::UpdateLabelText(bar, "FR_HP/LB_HP", Format("{0}", ToInt(std::ceil(Hp))));
    }
}

void ATKAndDamage::ShowHpBar(float timer, bool isPullingArmSet)
{
    if (isBoss) { // his bar says how he is
        return;
    }
    const Maybe<Node> bar = _hpBar();
    const bool asNumber = GameConfige::_practiceDisplayHPNumber;
    if (isPullingArmSet) {
        // While a positive timer holds this flag, the countdown's own calls return early; a call
        // with 0 or less gives the bar back to them.
        isPullingArm = timer > 0;
        if (bar && !asNumber) {
            ShowHitPoints(*bar, *this);
        }
    } else if (isPullingArm) {
        return;
    }
    if (!bar || asNumber) {
        return;
    }
    constexpr float kDrainFrom = 3.5f;
    constexpr float kDrainTo = 3;
    const Maybe<Sprite> fill = FillOf(*bar);
    const Maybe<Node> behind = fill ? fill->GetNode().Child(0) : nullptr;
    const Maybe<Sprite> drain = behind ? behind->Get<Sprite>() : nullptr;
    // With 0.8 shown before the hit and 0.5 now, the drain stands at 0.8 at 3.5 seconds, 0.65 at
    // 3.25 and 0.5 at 3, where the flag goes off and the drain rests.
    if (drain && timer <= kDrainFrom && bCheckHpBarFlash) {
        const float gone = std::clamp((kDrainFrom - timer) / (kDrainFrom - kDrainTo), 0.f, 1.f);
        drain->SetFillAmount(lastDisPlayHpAmount + (fill->FillAmount() - lastDisPlayHpAmount) * gone);
        bCheckHpBarFlash = timer > kDrainTo;
    }
    SetBarAlpha(*bar, std::min(timer, 1.f)); // fades in the last second
}

void ATKAndDamage::ShowLoss()
{
    HpBarTimer = kShown;
    bCheckHpBarFlash = true;
    const Maybe<Node> bar = _hpBar();
    if (!bar) {
        return;
    }
    SetBarAlpha(*bar, 1);
    const Maybe<Sprite> fill = FillOf(*bar);
    // Must be read before ShowHitPoints writes the new share, or the drain would start where it
    // ends.
    lastDisPlayHpAmount = fill ? fill->FillAmount() : 1;
    if (!GameConfige::_practiceDisplayHPNumber) {
        ShowHitPoints(*bar, *this);
    }
}
