/*
 * Applies a prop at the moment a weapon takes it. Some props change the weapon or launch more
 * shots at once, some just store their level on it, and others write to the battle's state or to
 * the shooter for later turns. A pine cone is the exception for the four props that go through
 * `KeepsForLater`: it records them and stays as it is.
 */
#include "battle/props/WhenTaken.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/props/FieldProps.h"
#include "battle/props/PropStrength.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/Weapon.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"

namespace {

// Turns a percentage into a factor: 25 becomes 0.25.
float ShareOf(PropType prop, int level) { return PropStrength(prop, level).value * 0.01f; }

/// A pine cone keeps such a prop until it splits.
bool KeepsForLater(Weapon& weapon, bool Weapon::SplitProps::* kept)
{
    const bool cone = weapon._damageType == DamageType::松果;
    // With `|=` a flag that is already set survives, whatever the weapon is now. The result tells
    // the caller to skip the immediate effect.
    weapon.splitProps.*kept |= cone;
    return cone;
}

/// It lasts until the shooter's next throw.
void GiveShooter(Weapon& weapon, BuffType buff, double strength)
{
    if (const Maybe<AnimalATKAndDamage> shooter = weapon.Attacker()) {
        shooter->AddContinueDamage({ ._buffType = buff, ._damage = strength, ._damageCounts = 2 }, false);
    }
}

}

int WhenTaken::TurnSeed()
{
    // Wraps around the ten shared draws, so turn 23 uses entry 3. Calls within one turn get the
    // same seed, and so each generator built from it starts the same sequence.
    const auto& seeds = Battle()._shanYangStr;
    return seeds[static_cast<size_t>(Battle().Turns()) % seeds.size()];
}

// --- to the weapon

void WhenTaken::FireBall(Weapon& weapon, int)
{
    if (!KeepsForLater(weapon, &Weapon::SplitProps::eat_huoqiu)) {
        weapon.TurnInto(DamageType::火球);
    }
    AudioManager::Instance().play(AudioFile::Ternip_Hit);
}

void WhenTaken::IceBlock(Weapon& weapon, int)
{
    if (!KeepsForLater(weapon, &Weapon::SplitProps::eat_bingdong)) {
        weapon.TurnInto(DamageType::冰块);
    }
}

void WhenTaken::IceBall(Weapon& weapon, int)
{
    if (!KeepsForLater(weapon, &Weapon::SplitProps::eat_bingqiu)) {
        weapon.TurnInto(DamageType::冰球);
    }
}

void WhenTaken::Split(Weapon& weapon, int)
{
    if (!KeepsForLater(weapon, &Weapon::SplitProps::eat_fenshen)) {
        weapon.OnFenShen();
    }
}

void WhenTaken::Shrink(Weapon& weapon, int level)
{
    weapon._getSmallBuffLevel = level;
    AudioManager::Instance().play(AudioFile::Ternip_Cry);
}

void WhenTaken::Blast(Weapon& weapon, int level) { weapon.eat_baoPo = level; }

void WhenTaken::Strengthen(Weapon& weapon, int level) { weapon.eat_qianghua = level; }

void WhenTaken::Enlarge(Weapon& weapon, int level)
{
    constexpr int kGrow = 149;
    // Multiplies the current scale, so taking it twice gives 2.25 times the size.
    weapon.GetNode().SetScale(weapon.GetNode().Scale() * 1.5f);
    weapon.Flash(kGrow);
    weapon.eat_bianda = level;
}

void WhenTaken::DoubleShot(Weapon& weapon, int level)
{
    weapon.Start(weapon.DelayShuangJi(ShareOf(PropType::双击, level)));
}

void WhenTaken::Assault(Weapon& weapon, int level)
{
    constexpr float kSpacing = 0.1f; // seconds
    std::vector<float> rises { 0.2f, -0.2f, 0.1f, -0.1f, 0.15f, -0.15f, 0.23f, -0.23f };
    const PropStrength prop(PropType::猛袭, level);
    // `extra` says how many shots follow: 3 keeps the first three rises, and more than eight still
    // gives eight. A negative number is raised to 0 before the cast, which would otherwise make it
    // huge.
    rises.resize(std::min(rises.size(), static_cast<size_t>(std::max(ToInt(prop.extra), 0))));
    SeededRandom random(TurnSeed());
    // Read once, so that all the shots spread around the same direction.
    const Vec2 velocity = weapon.Velocity();
    for (int shot = 1; !rises.empty(); ++shot) {
        const auto rise = rises.begin() + random.Next(0, static_cast<int>(rises.size()));
        // The rise is scaled by the horizontal speed: 0.2 at a speed of 10 adds 2 upwards, and a
        // shot to the left is tilted to match. Shots leave 0.1, 0.2, 0.3 seconds from now and so
        // on.
        weapon.Start(weapon.DelayMengXi(
            kSpacing * static_cast<float>(shot), prop.value * 0.01f, velocity + Vec2 { 0, *rise * velocity.x }));
        // Each rise is used once, and the shrinking list is what ends the loop.
        rises.erase(rise);
    }
}

void WhenTaken::Steal(Weapon& weapon, int)
{
    const int last = Battle().Props().LastPropID(!Battle().IsLeftToMove());
    // A theft is not stolen in turn, as that would only lead back here.
    if (last > 0 && static_cast<PropType>(last) != PropType::偷窃) {
        weapon.OnGetProp(static_cast<PropType>(last), false, 0);
    }
}

// --- to later turns

void WhenTaken::Hush(Weapon&, int) { Battle().SetCanAnimalsLaugh(false); }

/// Its level outlasts those of the other props: it works when the victims' lasting damage is counted.
void WhenTaken::Illusion(Weapon&, int level)
{
    Battle().Taken()._getMiHuanPropThisRound = level;
    Battle().SetCanAnimalsLaugh(false);
}

void WhenTaken::Snipe(Weapon&, int level)
{
    GameManager& battle = Battle();
    // Sets the shots rather than adding to them, so a second prop refills to 2.
    battle.Taken().JuJiTimes(battle.IsLeftToMove()) = 2;
    battle.Taken().JuJiLevel(battle.IsLeftToMove()) = level;
}

void WhenTaken::Aim(Weapon&, int level)
{
    using namespace PropParamString;
    constexpr float kTurns = 6;
    const bool left = Battle().IsLeftToMove();
    // Taking it again restarts the count; `CountAiming` then runs it down for either side.
    Battle().Taken().PropParamDic.Set(left ? _miaozhunLeftCounter : _miaozhunRightCounter, kTurns);
    Battle().Taken().PropParamDic.Set(left ? _miaozhunLeftLevel : _miaozhunRightLevel, static_cast<float>(level));
}

void WhenTaken::Charge(Weapon& weapon, int level)
{
    GiveShooter(weapon, BuffType::蓄力, ShareOf(PropType::蓄力, level));
}

// Passes the level itself as the buff's strength, unlike `Charge`, which passes a share.
void WhenTaken::Barrage(Weapon& weapon, int level) { GiveShooter(weapon, BuffType::弹幕, level); }

void WhenTaken::Shield(Weapon& weapon, int level)
{
    weapon.InstantiateHuDun(ShareOf(PropType::护盾, level));
    Battle()._chaiQuanHuDunTurns = 4;
}
