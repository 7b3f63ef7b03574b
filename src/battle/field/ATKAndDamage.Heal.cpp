/*
 * Gives hit points back, at once or at a turn's end. RecoverHpWhenTurnsOver takes the amount and
 * effect for its kind from AmountOf, adds what has gathered in currentTurnRecover and passes the
 * sum to RecoverHp, which refuses fallen parts. _RecoverHp then does the change, the floating
 * number and the tally; DecreasHp calls it directly when damage is reversed.
 */
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/PropStrength.h"
#include "battle/props/TakenProps.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/FloatDamage.h"
#include "util/room/UnitPower.h"

namespace {

/// The kinds of healing at a turn's end.
enum Healing { kRescue = 1, kYuHe = 3, kXiuLi, kCow, kShenYu, kXiuFu, kShengZhang, kJiJiu, kRabbitHealing };

float Strength(const ATKAndDamage::RecoverParam& healer)
{
    // A star factor of 1.2, a level value of 1.5 and 300 constitution give 1.2 * 1.5 + 0.3 = 2.1.
    return BattleStats::StarFactor(healer.stars) * Util::GetObjLevelValue(healer.typeID, healer.level, true)
        + healer.动物体质 / 1000;
}

float RabbitHeal(const ATKAndDamage::RecoverParam& rabbit)
{
    const Maybe<const DataAnimals> animal = TableAnimals::Instance().GetData(static_cast<uint32_t>(rabbit.typeID));
    const Maybe<const DataWeapons> weapon
        = animal ? TableWeapons::Instance().GetData(static_cast<uint32_t>(animal->weapon_id)) : nullptr;
    // An unknown animal or weapon makes the middle factor 0, so the rabbit then heals nothing.
    return (rabbit.动物生命 + 1) * ((weapon ? weapon->base_atn_to_animal : 0) * Strength(rabbit))
        * UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Rabbit), rabbit.stars, 0);
}

struct Amount {
    float count = 0;
    int effect = 0;
};

Amount AmountOf(int type, const ATKAndDamage::RecoverParam& param, const ATKAndDamage& patient)
{
    const float rate = GameManager::Instance()->Taken().RecoverCOE;
    switch (type) {
    case 0:
        // No amount of its own: this kind only pays out currentTurnRecover, which the caller adds.
        return { 0, patient.currentTurnRecover > 0 ? 132 : 0 };
    case kRescue:
        return { patient.InitialHp * 0.25f, patient.InitialHp > 0 ? 125 : 0 };
    case kYuHe:
        return { PropStrength(PropType::愈合, param.level).value * rate, 205 };
    case kXiuLi:
        return { rate * 90, 205 };
    case kCow:
        // Reached by the 5 that HealWithCow passes. The battle's recovery rate does not apply
        // here.
        return { (GameDefines::NaiNiuArr.empty() ? 30 : GameDefines::NaiNiuArr[0])
                * (Strength(param) * (param.动物生命 + 1)),
            132 };
    case kShenYu: {
        const PropStrength prop(PropType::神愈, param.level);
        // The smaller of the two counts: 0.2 of 500 is 100, against 80 * 1.5 = 120, so 100 is
        // healed.
        return { std::min(prop.extra * patient.InitialHp, prop.value * rate), 0 };
    }
    case kXiuFu:
        return { PropStrength(PropType::修复, param.level).value * rate, patient._objType == ObjType::Knot ? 219 : 0 };
    case kShengZhang:
        return { PropStrength(PropType::生长, param.level).value * rate, 216 };
    case kJiJiu:
        return { PropStrength(PropType::急救, param.level).value * rate, 215 };
    case kRabbitHealing:
        return { RabbitHeal(param), 132 };
    default:
        return {};
    }
}

}

void ATKAndDamage::RecoverHp(float count, bool canOverInit)
{
    if (Hp <= 0) {
        return;
    }
    const bool reversed = GameConfige::_gameType == GameType::P2VE
        && P2VEBattleManager::Instance().DamageReversalTurn == GameManager::Instance()->Turns() / 2;
    if (reversed) {
        TakeDamage(DamageInfo::Direct(count), DamageType::石头, true, false);
    } else {
        _RecoverHp(count, canOverInit);
    }
}

void ATKAndDamage::_RecoverHp(float count, bool canOverInit)
{
    count = UpStarAbilityManager::Instance().CheckCangShuRecoverDebuff(count, *this);
    // From 90 of 100, healing 30 stops at 100 and is shown and tallied as 10. With canOverInit it
    // reaches 120, and InitialHp rises to 120 below.
    const float healed = canOverInit ? Hp + count : std::min(Hp + count, InitialHp);
    if (healed != Hp) {
        FloatDamage::Spawn(
            ToInt(healed - Hp), 1, EFloatDamageType::recover, DamageAttributeType::Null, {}, 0, 50, GetBodyTrans());
        GameManager::Instance()->Tally().CountHealing(*this, healed - Hp);
    }
    Hp = healed;
    InitialHp = std::max(Hp, InitialHp);
}

void ATKAndDamage::RecoverHpWhenTurnsOver(int type, const RecoverParam& param)
{
    if (type == kRescue) {
        // Before the healing, so the cleansed records are already spent when hit points come back.
        CheckCancelAllDeBuff();
    }
    const Amount amount = AmountOf(type, param, *this);
    ParticleManager& particles = ParticleManager::Instance();
    if (amount.effect != 0) {
        particles.CreateParticleEffect(GetBodyTrans(), amount.effect, true, false, true);
    }
    // One more effect for each star, but only when something has gathered over the turn.
    for (int star = 0; currentTurnRecover > 0 && star < Stars; ++star) {
        particles.CreateParticleEffect(GetBodyTrans(), 132, false, false, true);
    }
    RecoverHp(amount.count + currentTurnRecover, type == kShenYu);
    // Cleared even when RecoverHp refused, so it is not paid out a second time.
    currentTurnRecover = 0;
}
