/*
 * Moves the drops of a rain. On each fixed step the weapon's base class runs first, then
 * RainFall::Steer overwrites the velocity, so gravity and drag don't add up. A rebound clears
 * canMove, and from then on the drop keeps the velocity that physics gives it.
 */
#include "battle/weapons/RainWeapons.h"

#include "battle/Shorthand.h"
#include "battle/weapons/GroupWeapon.h"
#include "engine/physics/Body.h"
#include "settings/BattleSettings.h"

void RainFall::Steer(Weapon& drop, float speedRate) const
{
    if (canMove) {
        // Normalized, the direction is about (0.37, -0.93) to the right, so speed is the full
        // speed along the slant and not just its downward part.
        const Vec2 direction = Vec2 { _bFaceToLeft ? -0.2f : 0.2f, -0.5f }.Normalized();
        drop.SetVelocity(direction * (speed * drop.SpeedUnit() * speedRate));
    }
}

// --- meteor

void LiuXingHuoYu::OnFixedStep()
{
    Weapon::OnFixedStep();
    // The base step may have retired the weapon, which must then not be steered again.
    if (!IsRetired()) {
        _fall.Steer(*this, treasureSpeedRate);
        const Vec2 way = Velocity();
        if (const Maybe<Node> flame = GetNode().Find("fireEff")) {
            flame->SetWorldAngle(std::atan2(way.y, way.x) * kDegrees);
        }
    }
}

void LiuXingHuoYu::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    // The cast is unchecked: the target has to be a LiuXingHuoYu as well.
    static_cast<LiuXingHuoYu&>(target)._fall = _fall;
}

void LiuXingHuoYu::ResetStateWhenRebound()
{
    Weapon::ResetStateWhenRebound();
    _fall.canMove = false;
}

// --- snow

void BaoXue::SetDir(bool bFaceToLeft, bool fromTreasure)
{
    _fall._bFaceToLeft = bFaceToLeft;
    _fromTreasure = fromTreasure;
}

void BaoXue::OnFixedStep()
{
    BingKuai::OnFixedStep();
    if (!IsRetired()) {
        _fall.Steer(*this, treasureSpeedRate);
    }
}

void BaoXue::CopyWeapon(Weapon& target)
{
    BingKuai::CopyWeapon(target);
    static_cast<BaoXue&>(target)._fall = _fall;
}

void BaoXue::ResetStateWhenRebound()
{
    BingKuai::ResetStateWhenRebound();
    _fall.canMove = false;
}

bool BaoXue::CanAddBuff(ATKAndDamage& target)
{
    constexpr int kDraws = 10000;
    // A draw of 2500 becomes 0.25 and passes only if the rate is higher.
    const bool lucky = !_fromTreasure // drawn first, so that both sides draw equally often
        || static_cast<float>(Battle().groupWeapon().RandomRange(0, kDraws)) / kDraws
            < GameDefines::TreasureSkill_baoXue_addBuff_rate;
    return lucky && BingKuai::CanAddBuff(target);
}

int BaoXue::GetEffCount() { return Battle().Turns() == 0 ? 3 : 2; }
