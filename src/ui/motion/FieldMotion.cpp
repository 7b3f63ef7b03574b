/*
 * Shifts and scales background layers with the main camera, and swings the opacity of board
 * pictures up and down. A layer takes its settings from its node's name on creation, and each late
 * frame then works from them. The pulse keeps its opacity and direction between frames.
 */
#include "ui/motion/FieldMotion.h"

#include "base/Log.h"
#include "battle/camera/CameraViews.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"

void BackgroundScale::OnCreate()
{
    if (GetNode().Name() == "2") {
        move_rate = 0.65f;
        initPos = { 16.54f, 12 };
    } else if (GetNode().Name() == "3") {
        move_rate = 0;
        ScaleKey = 0.6f;
    } else {
        Log::Error("A layer of the background can't be named {0}", GetNode().Name());
    }
}

void BackgroundScale::OnLateFrame()
{
    constexpr Vec2 kCameraAtRest { 12, 10 };
    constexpr float kEagerness = 15;
    const Maybe<Camera> camera = Camera::Main();
    if (!camera) {
        return;
    }
    Node& layer = GetNode();
    if (move_rate != 0) {
        // Reckoned from initPos each time, so no error adds up: with the camera at { 14, 10 },
        // layer "2" is 2 * 0.65 = 1.3 further along x.
        layer.SetWorldPosition(initPos + (camera->GetNode().Position() - kCameraAtRest) * move_rate);
    }
    const float wanted = std::lerp(ScaleKey, 1.f, CameraViews::FarShare(camera->HalfHeight()));
    // At most the whole gap, so a long frame can't overshoot; at 60 frames a second a quarter of
    // it closes.
    layer.SetScale(std::lerp(layer.Scale().x, wanted, std::min(kEagerness * Clock::UnscaledDelta(), 1.f)));
}

void BoardAlphaChanging::OnFrame()
{
    constexpr float kFaintest = 0.5f;
    const Maybe<Drawable> picture = GetNode().Get<Drawable>();
    if (!picture) {
        return;
    }
    const float next = curAlphaValue + (isIncreasing ? speed : -speed) * Clock::Delta();
    curAlphaValue = std::clamp(next, kFaintest, 1.f);
    // The two differ only where clamp cut the step off at an end, so the pulse turns here.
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
