/*
 * Flies the boomerang out and pulls it back with a force. OnFly1 arms _return with the direction
 * of the pull, opposite to the throw. OnFixedStep waits until the body passes a mark on the far
 * side, fixes the lift from its height there, and from then on lets PullBack push along two curves
 * over time. A rebound starts the same cycle toward the other side.
 */
#include "battle/weapons/animals/HuiXuanBiao.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "engine/object/Clock.h"
#include "engine/physics/Body.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/BattleSettings.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "util/battle/Field.h"

namespace {

// Indices into the elephant's star values, so the order counts: kFollowerShare is 0,
// kIgnoresRebound is 3.
enum ElephantValue { kFollowerShare, kGainByAnimal, kFollowers, kIgnoresRebound };

}

void HuiXuanBiao::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    static_cast<HuiXuanBiao&>(target)._return = _return;
}

void HuiXuanBiao::OnFly1()
{
    Weapon::OnFly1();
    ShowChild("icon", false);
    ShowChild("flyIcon", true);
    // The shared boss throws at the side that has just played.
    const bool toLeft
        = IsFromFormation() || GameConfige::_gameType != GameType::P2VE ? !IsAttackerLeft() : Battle().IsLeftToMove();
    _return = { .timer = 0, .dir = toLeft ? 1.f : -1.f };
    const bool starred = IsStarred(Species::Elephant);
    IgnoreFanTan(starred && StarValue(Species::Elephant, kIgnoresRebound) > 0);
    if (starred && Attacker()->AttackTimes == 0) {
        ThrowFollowers();
    }
}

void HuiXuanBiao::ThrowFollowers()
{
    constexpr float kSize = 0.6f, kSpread = 0.1f;
    const Vec2 velocity = Velocity();
    MultipleShot(0.1f, ToInt(StarValue(Species::Elephant, kFollowers)), [this, velocity](Weapon& copy, int i) {
        CheckShiZiUpStarAbility();
        copy.SetBase伤害倍数(StarValue(Species::Elephant, kFollowerShare));
        // The first copy veers up and later ones down by a tenth of the speed: at 30, by 3.
        copy.SetVelocity(velocity + Vec2 { 0, (i == 0 ? kSpread : -kSpread) * velocity.Length() });
        copy.IgnoreFanTan(bIgnoreFanTan);
        copy.GetNode().SetScale(copy.GetNode().Scale() * kSize);
    });
}

void HuiXuanBiao::OnFixedStep()
{
    constexpr float kWhirl = 1450; // degrees a second
    if (Battle().GameState() == GameState::Pause) {
        return;
    }
    Weapon::OnFixedStep();
    const Maybe<Body> body = _Rigidbody2D();
    if (_return.timer < 0 || !body) {
        return;
    }
    const Vec2 place = body->Position();
    const float changX = Util::GetPelkoWorldX(_return.dir > 0 ? 3.89f : 52.18f);
    // One test serves both ways: with dir 1 it holds once x is below the mark, with dir -1 once x
    // is above it.
    if (!_return._startGive && (changX - place.x) * _return.dir > 0) {
        _return._startGive = true;
        _return.curveCOE = CurveDefines::HuiXuanBiao_foreCOEBaseDeltaY.Evaluate(place.y);
        AudioManager::Instance().play(AudioFile::Chestnut_Hit);
    }
    if (_return._startGive) {
        PullBack(*body);
    }
    body->SetSpin(kWhirl);
}

void HuiXuanBiao::PullBack(Body& body)
{
    constexpr float kForce = 360 * 0.6f * GameDefines::WorldSizeCoe;
    // Counts from the turn, not from the throw, so the curves are read from their beginning.
    _return.timer += Clock::FixedStep();
    const float up = GameConfige::HasSpecialType(SpecialGameType::月亮) ? -1.f : 1.f;
    const float back = CurveDefines::HuiXuanBiao_forceCurveX.Evaluate(_return.timer);
    const float lift = CurveDefines::HuiXuanBiao_forceCurveY.Evaluate(_return.timer) * _return.curveCOE;
    body.AddForce(Vec2 { _return.dir * back, up * lift } * kForce);
}

void HuiXuanBiao::takeDamage(ATKAndDamage& enemy)
{
    constexpr ptrdiff_t kMostCounted = 5;
    const ptrdiff_t animals = std::ranges::count_if(
        _damageList, [](const Ref<ATKAndDamage>& part) { return part && part->Kind() == ObjType::Animal; });
    const float gain = IsStarred(Species::Elephant) ? StarValue(Species::Elephant, kGainByAnimal) : 0.1f;
    // Animals in the list count up to 5: at a gain of 0.1, three give 1.3 and seven give 1.5.
    Set伤害系数(1 + gain * static_cast<float>(std::min(animals, kMostCounted)));
    Weapon::takeDamage(enemy);
}

// The fields left out fall back to their defaults, so _startGive is false again and the opposite
// mark has to be passed first.
void HuiXuanBiao::ResetStateWhenRebound() { _return = { .timer = 0, .dir = -_return.dir }; }
