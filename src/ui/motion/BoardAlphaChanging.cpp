/*
 * Moves a picture's opacity to and fro between two limits on each frame, unless the parent's
 * drawable is itself translucent.
 */
#include "ui/motion/BoardAlphaChanging.h"

#include "engine/object/Clock.h"
#include "engine/render/Camera.h"

void BoardAlphaChanging::OnFrame()
{
    constexpr float kFaintest = 0.5f;
    const Maybe<Drawable> picture = GetNode().Get<Drawable>();
    if (!picture) {
        return;
    }
    const float next = curAlphaValue + (isIncreasing ? speed : -speed) * Clock::Delta();
    curAlphaValue = std::clamp(next, kFaintest, 1.f);
    // A difference means that a limit was passed: below 0.5 it turns upwards, above 1 downwards.
    if (next != curAlphaValue) {
        isIncreasing = next < kFaintest;
        if (isIncreasing && once) {
            GetNode().Destroy();
            return;
        }
    }
    const Maybe<Drawable> board = GetNode().Parent() ? GetNode().Parent()->Get<Drawable>() : nullptr;
    // The board's opacity replaces the pulse, which later goes on from that value.
    if (board && board->GetColor().a != 1) {
        curAlphaValue = board->GetColor().a;
    }
    picture->SetColor(picture->GetColor().WithAlpha(curAlphaValue));
}

void BoardAlphaChanging::Describe(Settings& settings)
{
    settings("speed", speed);
    settings("once", once);
}
