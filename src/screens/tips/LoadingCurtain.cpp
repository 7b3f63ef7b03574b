/*
 * Covers a scene change with one of two cloud animations, picked at random. PlayLoadingAnimation
 * picks the variant and blocks clicks; CloseLoadingAnimation fades it out and starts a delayed
 * cleanup, which hides both variants and frees the clicks. mLoadingObjIdx marks a running
 * animation, while _cloudsEnd covers the time in which the clouds are still fading after it was
 * reset. Starting again before the cleanup is due runs that cleanup at once.
 */
#include "screens/tips/LoadingCurtain.h"

#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "ui/framework/UIHelp.h"
#include "util/Random.h"

namespace {

constexpr int kVariants = 2;
constexpr float kWait = 0.25f, kCover = 0.25f; // seconds until the clouds come, and until they hide the old scene
constexpr float kRest = 1, kFade = 0.5f; // until they begin to go, and until nothing is left of them
constexpr float kShield = 2; // seconds in which clicks stay blocked from then on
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
    // Only forward play is rewound; backward play goes on from wherever the tween stands.
    if (forward) {
        tween->SetProgress(0);
    }
    tween->SetDelay(delay);
    tween->Play(forward);
}

void Fade(Node& variant, float delay, float seconds, bool in)
{
    // Set at once, so the clouds are already fully hidden or fully visible while the delay runs.
    SetAlpha(variant, in ? 0 : 1);
    UIHelp::GetComponent<TweenAlpha>(variant, kClouds)->SetDuration(seconds);
    Play<TweenAlpha>(variant, kClouds, delay, in);
}

}

// After closing it still holds for 1 + 0.5 = 1.5 seconds, measured in time that the game's time
// scale doesn't change.
bool LoadingCurtain::Covers() const { return mLoadingObjIdx >= 0 || Clock::UnscaledNow() < _cloudsEnd; }

Maybe<Node> LoadingCurtain::LoadingVariant(int index)
{
    // The lookup also shows a hidden frame. That alone must not block clicks, so they are freed
    // here and blocked again only by PlayLoadingAnimation.
    if (!Shown()) {
        Show();
        BlockClicksWhileLoading(false);
    }
    return GetNode().Find(ToText(index));
}

void LoadingCurtain::BlockClicksWhileLoading(bool block)
{
    if (const Maybe<TouchArea> area = GetNode().Get<TouchArea>()) {
        area->SetEnabled(block);
    }
}

void LoadingCurtain::PlayLoadingAnimation()
{
    // A second call while one animation runs changes nothing.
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
        // The cleanup hides both variants and unblocks clicks, so it has to happen before the new
        // variant is activated and clicks are blocked.
        CheckUnclosedLoadingPanel();
    }
    BlockClicksWhileLoading(true);
    variant->SetActive(true);
    Fade(*variant, kWait, kCover, true);
    // The clouds' own node is left out because Fade has just set its tween. The tweens of the
    // single clouds and the cat are restarted here too, and then set up again below.
    for (const Ref<Tween>& tween : variant->AllBelow<Tween>(false)) {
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

void LoadingCurtain::CloseLoadingAnimation()
{
    Maybe<Node> variant = LoadingVariant(mLoadingObjIdx);
    if (variant) {
        variant->SetActive(true);
        Fade(*variant, kRest, kFade, false);
    } else {
        // With no animation marked as running, look for a variant that is still active and
        // visible. If there is none, there is nothing to close.
        for (int index = 0; index < kVariants && !variant; ++index) {
            const Maybe<Node> other = LoadingVariant(index);
            variant = other && other->Active() && AlphaOf(*other) > 0 ? other : nullptr;
        }
        if (!variant) {
            return;
        }
    }
    // The same two times that were given to Fade, so Covers ends together with the fade.
    _cloudsEnd = Clock::UnscaledNow() + kRest + kFade;
    // An earlier check would come too soon for this fade, so the wait starts anew.
    _closingCheck.Stop();
    _closingCheck = StartOnApp(this, Wait2CheckUnclosedLoadingPanel());
    for (const auto& [path, start] : kCloudStarts) {
        // The fade is over after 1.5 seconds, so the clouds drift back at 1.7, and the cat shrinks
        // from 1.5, when they are already invisible.
        Play<TweenPosition>(*variant, path, 1.7f, false);
    }
    UIHelp::UpdateLocalScale(variant, "part2/cat", { 1, 1 });
    Play<TweenScale>(*variant, "part2/cat", 1.5f, false);
    mLoadingObjIdx = -1;
}

Routine LoadingCurtain::Wait2CheckUnclosedLoadingPanel()
{
    // Half a second longer than the fade, so the variants aren't switched off while they can still
    // be seen.
    co_await UnscaledSeconds(kShield);
    CheckUnclosedLoadingPanel();
}

void LoadingCurtain::CheckUnclosedLoadingPanel()
{
    for (int index = 0; index < kVariants; ++index) {
        if (const Maybe<Node> variant = LoadingVariant(index)) {
            SetAlpha(*variant, 0);
            variant->SetActive(false); // its animals would go on swinging unseen
        }
    }
    BlockClicksWhileLoading(false);
}

void LoadingCurtain::OnPauseback()
{
    BlockClicksWhileLoading(false);
    // Only makes the clouds transparent. The index stays, so the animation still counts as running
    // until it is closed.
    if (const Maybe<Node> variant = LoadingVariant(mLoadingObjIdx)) {
        SetAlpha(*variant, 0);
    }
}
