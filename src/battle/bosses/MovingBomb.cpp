/*
 * A node flies along an arc for one second and then reports its arrival. StartMove stores the
 * flight and sets the timer to 0; OnFrame moves the node until the timer reaches 1. A negative
 * timer means that nothing is flying.
 */
#include "battle/bosses/MovingBomb.h"

#include "battle/bosses/BossBuilder.h"
#include "engine/object/Clock.h"
#include "settings/BattleSettings.h"

void MovingBomb::Send(std::string_view path, Vec2 start, Vec2 target, Callback<> arrived)
{
    Node& node = BossBuilder::Make(path, start);
    node.SetScale(node.Scale() * GameDefines::WorldSizeCoe);
    node.GetOrAdd<MovingBomb>().StartMove(start, target, std::move(arrived), true, 1);
}

void MovingBomb::StartMove(Vec2 start, Vec2 target, Callback<> callback, bool autoDes, float height)
{
    startPos = start;
    tTarget = target;
    _callBack = std::move(callback);
    bAutoDes = autoDes;
    k = height;
    timer = 0;
    GetNode().SetWorldPosition(start);
}

void MovingBomb::OnFrame()
{
    if (timer < 0) {
        return;
    }
    timer += Clock::Delta();
    if (timer < 1) {
        const float apex = std::max(startPos.y, tTarget.y) + k;
        const float end = timer <= 0.5f ? startPos.y : tTarget.y; // the nearer one
        // The root bends both halves into one arc that meets at the apex. From y 2 to y 4 with a
        // height of 1 the apex is 5: at 0.125 y is 3.5, at 0.5 it is 5.
        const float y = end + (apex - end) * std::sqrt(2 * std::min(timer, 1 - timer));
        GetNode().SetWorldPosition({ startPos.x + (tTarget.x - startPos.x) * timer, y });
        return;
    }
    timer = -1;
    // The callback is copied because the member may go with the node. With the timer already at
    // -1, it may also start a new flight.
    const Callback<> arrived = _callBack;
    if (bAutoDes) {
        GetNode().Destroy();
    }
    if (arrived) {
        arrived();
    }
}
