/*
 * Lets starred lions add shots of their own after a friend's throw. CheckShiZiUpStarAbility starts
 * a routine that waits, then goes through the thrower's side and fires one shot for each lion that
 * JoinsIn accepts. The lion's count of ability attacks in this turn links the two: FireExtraShot
 * raises it and JoinsIn compares it with the allowance.
 */
#include "battle/weapons/Weapon.h"

#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/object/Layers.h"
#include "engine/object/StepSeconds.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"

// Lions with stars join in when a friend throws.

namespace {

// The order matters: each value is passed as the index into the lion's ability values.
enum LionValue { kShare, kShotsInTurn, kRetargets };

float ValueOf(const AnimalATKAndDamage& lion, LionValue value)
{
    return UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Lion), lion.Stars, value);
}

bool JoinsIn(AnimalATKAndDamage& animal)
{
    // An allowance of 2 lets a lion join at counts 0 and 1 and stops it at 2.
    return Animals::Of(animal.GetObjRealID()) == Species::Lion && animal.Stars > 0
        && Battle().CanAniamlAttack(animal.GetNode())
        && ValueOf(animal, kShotsInTurn) > static_cast<float>(animal.CurTurnAbilityAttackTimes());
}

/// The body of the shared boss, or of the side's first animal that can be hit.
Ref<Node> AnyPrey(bool left)
{
    // The shared boss is taken whatever side is asked for; without one the search falls through to
    // the list.
    const Maybe<Node> boss = GameConfige::_gameType == GameType::P2VE ? P2VEBattleManager::Instance().Boss() : nullptr;
    if (const Maybe<AnimalATKAndDamage> animal = boss ? boss->GetBelow<AnimalATKAndDamage>() : nullptr) {
        return animal->GetBodyTrans();
    }
    for (const Ref<Node>& node : Battle().Animals(left)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->Hp > 0 && !Weapon::IsWaitingInBalloon(*node)) {
            return animal->GetBodyTrans();
        }
    }
    return nullptr;
}

void FireExtraShot(AnimalATKAndDamage& lion, bool left, bool picksPrey)
{
    constexpr int kRetargetCount = 10;
    const Vec2 from = lion.GetBodyTrans().WorldPosition();
    Weapon& shot = MakeWeapon(lion, from);
    shot.GetNode().SetLayer(Layers::Number(left ? "LeftStone" : "RightStone"), true);
    shot.InitWeaponData(lion.WeaponID(), lion.GetNode(), lion.GetNode(), true, true);
    shot.SetBase伤害倍数(ValueOf(lion, kShare));
    shot.ShowChild("trail", true);
    if (const Ref<Node> prey = picksPrey ? AnyPrey(!left) : nullptr) {
        shot.initTrackTarget = shot.TrackTarget = prey;
    }
    // The ability value only switches this on: anything that is at least 1 as a whole number gives
    // 10 new targets, otherwise 0. UpdateTrack spends them.
    shot.restFindTrackTargetCount = ToInt(ValueOf(lion, kRetargets)) > 0 ? kRetargetCount : 0;
    // Level flight towards the center, from whichever side the lion stands on.
    shot.SetVelocity({ from.x < GameDefines::_centerLineX ? shot.velocityCOE() : -shot.velocityCOE(), 0 });
    shot.OnFly1(); // no lion joins this one
    lion.SetCurTurnAbilityAttackTimes(lion.CurTurnAbilityAttackTimes() + 1);
    Battle().ResetCurWeapon(shot.GetNode());
}

}

void Weapon::CheckShiZiUpStarAbility() { Start(delayCheckShiZiUpStarAbility(_attacker)); }

Routine Weapon::delayCheckShiZiUpStarAbility(Ref<Node> attacker)
{
    co_await StepSeconds(1);
    // The thrower may have gone during the wait, so it is looked up only now.
    const Maybe<ATKAndDamage> friendly = attacker ? attacker->Get<ATKAndDamage>() : nullptr;
    if (!friendly || !IsFromFormation()) {
        co_return;
    }
    const bool left = friendly->_IsLeft();
    for (const Ref<Node>& node : Battle().Animals(left)) {
        // The thrower is skipped, so a lion does not answer its own shot.
        const Maybe<AnimalATKAndDamage> animal = node && node != attacker ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && JoinsIn(*animal)) {
            // A shot looks for prey itself only when the friend's weapon has no target.
            FireExtraShot(*animal, left, !initTrackTarget);
        }
    }
}
