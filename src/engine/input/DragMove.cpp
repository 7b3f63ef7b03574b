/*
 * Adds the finger's movement to a node's world position, and hands the same movements to a `Glide`
 * that carries on after the release.
 */
#include "engine/input/DragMove.h"

#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"

void DragMove::Describe(Settings& settings)
{
    settings("target", target);
    settings("factor", factor);
    settings("glides", glides);
}

void DragMove::OnCreate() { GetNode().GetOrAdd<TouchArea>(); }

void DragMove::OnPress(Touch&, bool down)
{
    _held = down;
    _glide.Release();
    // A new press stops a running glide; a release keeps its speed only if `glides` is set.
    if (down || !glides) {
        _glide = {};
    }
}

void DragMove::OnDrag(Touch& touch)
{
    touch.CancelClick();
    _glide.Pull(touch.movement * factor);
    MoveBy(touch.movement * factor);
}

void DragMove::OnFrame()
{
    // Unscaled, so that it runs on while the game's time is slowed.
    const float seconds = Clock::UnscaledDelta();
    if (_held) {
        _glide.Track(seconds);
    } else if (!(_glide.speed == Vec2 {})) {
        MoveBy(_glide.Coast(seconds) * factor);
    }
}

void DragMove::MoveBy(Vec2 distance)
{
    Node& moved = target ? *target : GetNode();
    moved.SetWorldPosition(moved.WorldPosition() + distance);
}
