/*
 * Holds the layout, sound and motion that both reward pop-ups use. PlaceOf gives a cell its place
 * in the row, Reveal brings it in, and Swing opens or shuts the whole pop-up.
 */
#include "screens/account/RewardCells.h"

#include "engine/input/Untouchable.h"
#include "engine/widget/Tween.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "ui/kit/View.h"

Vec2 RewardCells::PlaceOf(int place, int count, float width)
{
    constexpr int kStep = 225;
    const float x = static_cast<float>(place * kStep);
    const float cell = width + 5;
    switch (count) {
    case 1:
        return {};
    case 2:
        // The halved step is a whole number, so two cells stand at -112 and 113.
        return { x - kStep / 2, 0 };
    case 4:
        // With a width of 220, four cells stand at -340, -115, 110 and 335.
        return { std::floor(width / 2) + x - 2 * cell, 0 };
    default:
        // `count / 2` drops the half: with a width of 220, three cells stand at -225, 0 and 225.
        return { x - static_cast<float>(count / 2) * cell, 0 };
    }
}

void RewardCells::PlaySound() { AudioManager::Instance().play(AudioFile::leg04); }

void RewardCells::Reveal(Node& cell)
{
    cell.SetActive(true);
    if (const Maybe<TweenScale> tween = cell.Get<TweenScale>()) {
        tween->Restart();
    }
    PlaySound();
}

void RewardCells::Swing(Node& popUp, bool open)
{
    popUp.GetOrAdd<Untouchable>().SetEnabled(!open); // what it still lies over can be seen already
    if (const Maybe<TweenScale> tween = popUp.Get<TweenScale>()) {
        tween->from = {};
        tween->to = { 1, 1 };
        tween->SetProgress(open ? 0 : 1);
        tween->Play(open);
    }
    if (const Maybe<TweenAlpha> ground = View(popUp)["SP_BgNew"].Get<TweenAlpha>(); ground && open) {
        ground->Restart();
    }
}
