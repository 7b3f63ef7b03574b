/*
 * Switches one cell between covered and open, at once or with a coin that rubs the foil off.
 * Reveal shows the reward under the foil and starts a routine, which moves the coin along a zigzag
 * frame by frame and ends in Uncover and a burst. A shown reward therefore means open or being
 * opened, and that is what Reveal and Cover go by.
 */
#include "screens/events/scratch/ScratchCell.h"

#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "screens/events/scratch/ScratchFoil.h"
#include "services/AudioManager.h"
#include "ui/widgets/UIParticleDisplay.h"

namespace {

constexpr int kScratchSound = 623101, kPrizeSound = 24, kBigPrizeSound = 73;
constexpr float kCoinRadius = 15;
constexpr float kEnoughRubbed = 0.6f;
constexpr float kStrokeSeconds = 0.075f, kCrumbSeconds = 0.14f;
constexpr Vec2 kZigzag[] = { { -42, 14 }, { -8, 44 }, { -42, -24 }, { 34, 42 }, { -22, -44 }, { 44, 6 }, { 26, -42 } };

}

void ScratchCell::Initialize()
{
    const View cell = GetNode();
    _foil = cell["SP_Pelko"].Get<ScratchFoil>().Get();
    _coin = cell["SP_Coin"];
    _reward = cell["SP_Reward"];
}

void ScratchCell::Cover()
{
    const bool wasOpen = _reward.Shown();
    // Stopped first, since a routine left running would later uncover the cell that is being
    // covered here.
    _finishing.Stop();
    _coin.Hide();
    _reward.Hide();
    _foil->Restore();
    _foil->GetNode().SetActive(true);
    if (wasOpen) {
        _foil->GetNode().Get<Animator>()->Play("pop");
    }
}

void ScratchCell::Uncover()
{
    _coin.Hide();
    _reward.Show();
    _foil->GetNode().SetActive(false);
}

bool ScratchCell::Reveal(float delay, bool isBigPrize)
{
    if (_reward.Shown()) {
        return false;
    }
    // Shown before the routine's delay begins, so a refresh during the wait gets false and starts
    // no second routine.
    _reward.Show();
    _finishing = Start(Finishing(delay, isBigPrize));
    return true;
}

Routine ScratchCell::Finishing(float delay, bool isBigPrize)
{
    co_await Seconds(delay);
    // The share is checked between strokes, so a stroke once begun is finished even if it passes
    // 60 percent on the way.
    for (size_t stroke = 1; stroke < std::size(kZigzag) && _foil->RubbedShare() < kEnoughRubbed; ++stroke) {
        const Vec2 from = kZigzag[stroke - 1], to = kZigzag[stroke];
        for (float done = 0; done < 1;) {
            done += Clock::UnscaledDelta() / kStrokeSeconds;
            // Rubs from the start of the stroke, not from the coin's last place, so a slow frame
            // leaves no gap.
            MoveCoin(from, Vec2::Lerp(from, to, done));
            co_await NextFrame();
        }
    }
    Uncover();
    _reward.Get<Animator>()->Play("squash");
    Burst(isBigPrize ? "Effect/UI/particle_scratch_win" : "Effect/UI/particle_scratch_open", {});
    AudioManager::Instance().play(isBigPrize ? kBigPrizeSound : kPrizeSound);
}

void ScratchCell::MoveCoin(Vec2 from, Vec2 to)
{
    constexpr float kTilt = 18;
    _coin.Show().GetNode().SetPose(to, to.x > from.x ? -kTilt : kTilt);
    // Rub stands first because it does the wiping, which must happen even while the next crumbs
    // are not yet due.
    if (_foil->Rub(from, to, kCoinRadius) && Clock::UnscaledNow() >= _nextCrumbs) {
        _nextCrumbs = Clock::UnscaledNow() + kCrumbSeconds;
        Burst("Effect/UI/particle_scratch_crumbs", to);
        AudioManager::Instance().play(kScratchSound);
    }
}

void ScratchCell::Burst(std::string_view effect, Vec2 at)
{
    // A display hides itself when its effect is over.
    for (const Ref<UIParticleDisplay>& earlier : GetNode().AllBelow<UIParticleDisplay>()) {
        if (!earlier->GetNode().Active()) {
            earlier->GetNode().Destroy();
        }
    }
    auto& display = Node::Make("Burst", &View(GetNode())["FR_Effects"].GetNode()).Add<UIParticleDisplay>();
    display.SetPosition(at);
    display.PlayOnce(effect);
}
