/*
 * Carries out the player's rescue buffs when an animal falls, with `SetRescue` as the entry. A
 * fallen opponent can bring down a rain of meteors, at most once a turn. A fallen animal of the
 * player can shoot back with fire and ice and heal the left side. The buffs held come from
 * `RescueModeManager`, which also remembers the turn of the last rain.
 */
#include "battle/Shorthand.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/TimeEventManager.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "features/modes/RescueModeManager.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"
#include "tables/modes/RescueTables.h"
#include "util/battle/Aim.h"

namespace {

bool HoldsRescueBuff(RescueBuffType buff)
{
    return std::ranges::count(RescueModeManager::Instance().buffList, static_cast<int>(buff)) > 0;
}

/// With nine tenths of a full pull, at whoever has shot last.
void ShootBack(AnimalATKAndDamage& fallen, DamageType type)
{
    constexpr float kPull = 0.9f;
    GameManager& battle = Battle();
    // Without an earlier shot there is nobody to aim at.
    if (!battle._lastAttacker) {
        return;
    }
    Node& shooter = fallen.GetNode();
    Weapon& weapon = MakeWeapon(static_cast<int>(type), fallen.GetBodyTrans().WorldPosition());
    CameraManager::Instance()._lockWeaponFlyCam = false;
    battle.ResetCurWeapon(weapon.GetNode());
    // The weapon has to be set up before it flies, and its speed comes last, since the direction
    // is worked out from the finished weapon. The fallen animal itself is passed as the shooter.
    weapon.InitWeaponData(static_cast<int>(type), shooter, shooter, true, true);
    weapon.OnFly1();
    // Only animals of the left side get here, hence the fixed layer.
    weapon.GetNode().SetLayer(Layers::Number("LeftStone"), true);
    const Vec2 direction = Util::RoundedDir(Util::GetAttackDir(weapon, shooter, *battle._lastAttacker, false));
    weapon.GetNode().Get<Body>()->SetVelocity(direction * (weapon.velocityCOE() * kPull));
}

/// Opponents also fall by what they have thrown themselves.
Maybe<Node> PlayersThrower()
{
    // The latest attacker is asked first, then the one before. If neither is a living or dead part
    // of the left side, the first animal of the left list stands in, or null when that list is
    // empty.
    for (const Ref<Node>& thrower : { Battle()._lastAttacker, Battle()._lastLastAttacker }) {
        if (const Maybe<ATKAndDamage> animal = PartLists::PartOf(thrower); animal && animal->_IsLeft()) {
            return thrower.Get();
        }
    }
    return Battle()._leftAnimalList.empty() ? nullptr : Battle()._leftAnimalList.front().Get();
}

void RainOnFallen()
{
    constexpr int kShots = 6;
    constexpr uint32_t kMeteorProp = 2;
    GameManager& battle = Battle();
    // A reference, so the assignment below is stored in the manager. When two opponents fall in
    // turn 4, the first sets it to 4 and the second finds 4 >= 4 and adds no rain.
    int& lastRain = RescueModeManager::Instance().FireRainTurns;
    if (lastRain >= battle.Turns()) {
        return;
    }
    lastRain = battle.Turns();
    const Maybe<const DataProps> row = TableProps::Instance().GetData(kMeteorProp);
    // The strength is the sixth value relative to the first: 20 and 10 give 2. A missing row, too
    // few values or a first value of 0 give 1 and avoid a bad index or a division by 0.
    const float strength = row && row->value.size() > 5 && row->value[0] != 0 ? row->value[5] / row->value[0] : 1;
    World::Instance()
        .Find("BattleRoot/LiuXingHuoYu_R")
        ->GetOrAdd<LiuXingHuoYuParent>()
        .OnShot(strength, PlayersThrower(), true, false, false, kShots);
    battle.Taken()._getFireRainThisRound = true;
    TimeEventManager::Instance()
        .InitTimeEvent(Self_Increase, 1, { &battle, [] { AudioManager::Instance().play(AudioFile::Ternip_Attack); } })
        ->Start();
    AudioManager::Instance().play(AudioFile::Chilli_BeAttacked);
}

}

/// What the player's buffs of the rescue map do when an animal falls.
void ATKAndDamage::SetRescue(AnimalATKAndDamage& ani)
{
    constexpr int kQuarterAndCure = 1; // kind of healing
    if (GameConfige::_gameType != GameType::Stage_Rescue) {
        return;
    }
    if (!ani._IsLeft()) {
        if (HoldsRescueBuff(RescueBuffType::Meteor)) {
            RainOnFallen();
        }
        return;
    }
    // These buffs don't exclude one another. With both circles the animal shoots twice, and the
    // ice ball ends up as the current weapon.
    if (HoldsRescueBuff(RescueBuffType::FireCircle)) {
        ShootBack(ani, DamageType::火球);
    }
    if (HoldsRescueBuff(RescueBuffType::IceCircle)) {
        ShootBack(ani, DamageType::冰球);
    }
    if (HoldsRescueBuff(RescueBuffType::Recover)) {
        // The whole left side is healed, not just the animals.
        for (const Ref<ATKAndDamage>& part : PartLists::Below(Battle()._leftList)) {
            part->RecoverHpWhenTurnsOver(kQuarterAndCure, {});
        }
    }
}
