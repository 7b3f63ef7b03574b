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
    if (next != curAlphaValue) {
        isIncreasing = next < kFaintest;
        if (isIncreasing && once) {
            GetNode().Destroy();
            return;
        }
    }
    const Maybe<Drawable> board = GetNode().Parent() ? GetNode().Parent()->Get<Drawable>() : nullptr;
    const bool boardFades = board && board->GetColor().a != 1;
    picture->SetColor(picture->GetColor().WithAlpha(boardFades ? board->GetColor().a : curAlphaValue));
}

void BoardAlphaChanging::Describe(Settings& settings)
{
    settings("speed", speed);
    settings("once", once);
}
