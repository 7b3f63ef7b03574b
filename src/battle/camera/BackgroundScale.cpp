/*
 * Background layers follow the camera to give depth. OnCreate picks the values by node name and
 * jumps to the right size at once; later frames close the gap bit by bit.
 */
#include "battle/camera/BackgroundScale.h"

#include "battle/camera/CameraViews.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"

void BackgroundScale::OnCreate()
{
    const bool nearer = GetNode().Name() == "2";
    move_rate = nearer ? 0.65f : 0;
    ScaleKey = nearer ? 0.75f : 0.6f;
    initPos = nearer ? Vec2 { 16.54f, 12 } : Vec2 { 12.1f, 10.3f };
    Follow(1);
}

void BackgroundScale::OnLateFrame()
{
    constexpr float kEagerness = 15;
    // A frame of 0.02 seconds covers 0.3 of the remaining gap; the cap keeps a long frame from
    // overshooting.
    Follow(std::min(1.f, kEagerness * Clock::UnscaledDelta()));
}

void BackgroundScale::Follow(float way)
{
    constexpr Vec2 kReference { 12, 10 }; // with the camera there, the layer is at `initPos`
    const Maybe<Camera> camera = Camera::Main();
    if (!camera) {
        return;
    }
    Node& layer = GetNode();
    if (move_rate != 0) {
        // Layer "2" goes 0.65 of the camera's way: with the camera 2 to the right of the
        // reference, it is 1.3 to the right of `initPos`.
        layer.SetWorldPosition(initPos + (camera->GetNode().Position() - kReference) * move_rate);
    }
    const float wanted = std::lerp(ScaleKey, 1.f, CameraViews::FarShare(camera->HalfHeight()));
    layer.SetScale(std::lerp(layer.Scale().x, wanted, way));
}
