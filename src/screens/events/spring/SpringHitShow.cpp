/*
 * Plays the hits on the monster as damage numbers, an animation and two sound routines side by
 * side, then hands the rewards to the pop-up. A filled _showList is what marks a show as running.
 * The bang routine, a permitted tap and a new Play all end it through Finish. Bind has to come
 * first, since Play uses the stage and overlay it stores.
 */
#include "screens/events/spring/SpringHitShow.h"

#include "engine/effect/Animator.h"
#include "engine/widget/Label.h"
#include "screens/account/UI_Get.h"
#include "services/AudioManager.h"

namespace {

constexpr int kVolley = 10;
constexpr int kBangSound = 431052, kThrowSound = 431053;
constexpr float kUntilFirstBang = 1, kSecondsApart = 0.25f, kToRead = 0.5f; // seconds

void ShowDamage(View hit, int damage)
{
    constexpr int kSmallest = 115, kLargest = 200;
    const View number = hit.Show()["LB_Damage"].Number(damage);
    // Damage 100 gives size 165; from 170 on it stays at 200.
    number.Get<Label>()->SetFontSize(std::clamp(damage / 2 + kSmallest, kSmallest, kLargest));
}

}

void SpringHitShow::Bind(View stage)
{
    _stage = stage;
    _hurtParent = stage["FR_HitTween/FR_Bomb"].Click([this] { OnHurtContinueClick(); });
}

void SpringHitShow::Play(std::vector<SpringDamageInfo> hits, bool maySkip)
{
    // A show still running gives out its rewards before its list is replaced.
    Finish();
    _showList = std::move(hits);
    _maySkip = maySkip;
    const bool one = std::ssize(_showList) < kVolley;
    ShowNumbers(one);
    _stage.Get<Animator>()->SetTrigger(one ? "play2" : "play1");
    StartOnApp(this, ShowSpringMusic_1(one ? 1 : kVolley));
    StartOnApp(this, ShowSpringMusic_2(one ? 1 : kVolley));
}

void SpringHitShow::ShowNumbers(bool one)
{
    Node& overlay = _hurtParent.Show().GetNode();
    const size_t room = one ? 1 : overlay.ChildCount();
    size_t used = 0;
    for (const SpringDamageInfo& hit : _showList) {
        // A volley skips hits without damage, and they take up no place; a single hit is shown
        // even at zero.
        if (used < room && (one || hit.damage > 0)) {
            ShowDamage(*overlay.Child(used++), hit.damage);
        }
    }
    for (; used < overlay.ChildCount(); ++used) {
        overlay.Child(used)->SetActive(false);
    }
}

Routine SpringHitShow::ShowSpringMusic_1(int hits)
{
    for (int hit = 0; hit < hits; ++hit) {
        AudioManager::Instance().play(kThrowSound);
        co_await Seconds(kSecondsApart);
    }
}

Routine SpringHitShow::ShowSpringMusic_2(int hits)
{
    for (int hit = 0; hit < hits; ++hit) {
        // Each bang follows its throw by one second, so ten end at 3.25 seconds and the show at
        // 3.75.
        co_await Seconds(hit == 0 ? kUntilFirstBang : kSecondsApart);
        AudioManager::Instance().play(kBangSound);
    }
    co_await Seconds(kToRead);
    // This stops the very routine it is called from, so nothing may follow it.
    Finish();
}

void SpringHitShow::OnHurtContinueClick()
{
    if (_maySkip) {
        AudioManager::Instance().stop(kBangSound);
        AudioManager::Instance().stop(kThrowSound);
        Finish();
    }
}

void SpringHitShow::Finish()
{
    if (_showList.empty()) {
        return;
    }
    StopOnApp(this);
    UI_Get::Rewards rewards;
    // The list is emptied before the pop-up opens, so a repeated call can't show the rewards
    // twice.
    for (const SpringDamageInfo& hit : std::exchange(_showList, {})) {
        rewards.push_back({ hit.itemId, hit.count });
    }
    if (const Maybe<Animator> animator = _stage.Get<Animator>()) {
        animator->Advance(animator->Length());
    }
    _hurtParent.Hide();
    if (const Maybe<UI_Get> display = UI_Get::Instance()) {
        display->ShowReward(rewards);
    }
}
