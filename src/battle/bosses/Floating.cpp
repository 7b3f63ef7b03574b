/*
 * Motion and effects for things that hang from balloons. Drift and Wobble each keep a timer that
 * Begin sets and Step advances by the fixed step, so the owner calls Begin once and Step in every
 * physics step. A Step with no move under way changes nothing.
 */
#include "battle/bosses/Floating.h"

#include "engine/object/Clock.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/CurveDefines.h"
#include "util/battle/Field.h"

namespace Floating {

void Drift::Begin(const Node& node, Vec2 target)
{
    _lastPos = node.WorldPosition();
    _posChangeTarget = target;
    _moveTimer = flyDuration;
}

void Drift::Step(Node& node)
{
    if (Runs()) {
        _moveTimer -= Clock::FixedStep();
        // With 0.5 of the 2 seconds left, the node is at 0.75 of the way. The last step may take
        // the timer below 0, and the cap then puts the node exactly on the target.
        node.SetWorldPosition(Vec2::Lerp(_lastPos, _posChangeTarget, std::min(1.f, 1 - _moveTimer / flyDuration)));
    }
}

void Wobble::Begin(Vec2 dir)
{
    _beAttackedMoveTimer = 0;
    _beAttackDir = dir.Normalized();
}

void Wobble::Step(Node& root)
{
    constexpr float kLength = 0.3f;
    // -1 stands for rest. Begin sets 0, which also restarts a wobble that is still running.
    if (_beAttackedMoveTimer < 0) {
        return;
    }
    _beAttackedMoveTimer += Clock::FixedStep();
    const bool over = _beAttackedMoveTimer > kLength;
    // Past the end the offset is 0, so the picture returns exactly to its place whatever the curve
    // ends on.
    const float way = over ? 0 : CurveDefines::BalloonBeAttackedCurve.Evaluate(_beAttackedMoveTimer / kLength);
    root.Find("Balloon/Icon")->SetPosition(_beAttackDir * (way * GameDefines::WorldSizeCoe));
    _beAttackedMoveTimer = over ? -1 : _beAttackedMoveTimer;
}

void Rise(Node& node)
{
    constexpr float kSpeed = 10, kOutOfSight = 200; // higher up physics gets coarse
    if (const Vec2 place = node.WorldPosition(); place.y < kOutOfSight) {
        node.SetWorldPosition(place + Vec2 { 0, kSpeed * Clock::FixedStep() });
    }
}

Vec2 InWorld(Vec2 field) { return { Util::GetPelkoWorldX(field.x), Util::GetPelkoWorldY(field.y) }; }

void Pop(Node& root)
{
    constexpr int kBang = 143, kBurst = 206;
    AudioManager::Instance().play(kBang);
    ParticleManager::Instance().CreateParticleEffect(*root.Find("Balloon"), kBurst, false, false, true);
}

}
