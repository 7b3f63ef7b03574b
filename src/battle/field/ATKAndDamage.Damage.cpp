/*
 * Turns damage records into one number and hands it to DecreasHp. The target's Defence is gathered
 * once per call, and each record that is not direct becomes a Blow against it, whose physical and
 * elemental shares are added up. The attribute type and decraseRate travel back by reference for
 * the floating number. GetDamageCount with records alone makes the same sum without touching hit
 * points, as a forecast.
 */
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "util/LogManager.h"

namespace {

/// What the target sets against a hit.
struct Defence {
    explicit Defence(ATKAndDamage& atk);

    float defence = 0;
    float endurance = 0;
    float reduction = 0;
    float magic = 0;
    float resistances[3] = {}; // fire, ice, lightning
    float stars = 1;
};

Defence::Defence(ATKAndDamage& atk)
{
    switch (atk._objType) {
    case ObjType::Rope:
        defence = atk.Get绳子防御();
        endurance = atk.Get绳子耐力();
        break;
    case ObjType::Animal:
        defence = atk.Get动物防御();
        endurance = atk.Get动物体质();
        break;
    default:
        defence = atk.Get棍子防御();
        endurance = atk.Get棍子耐力();
        break;
    }
    // The floor matters because endurance stands in Blow's denominator, where 0 together with no
    // defence would give 0 / 0.
    endurance = std::max(static_cast<float>(GameDefines::minEndurance), endurance);
    reduction = atk.Get伤害减免();
    resistances[0] = atk.Get火焰抗性();
    resistances[1] = atk.Get冰冻抗性();
    resistances[2] = atk.Get雷电抗性();
    magic = atk.Get魔法防御();
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    stars = abilities.Check铁锁棍DecreaseDamage(atk) * abilities.Check合金棍DecreaseDamage(atk);
}

/// One record against one defence.
class Blow {
public:
    Blow(const DamageInfo& info, const Defence& target)
        : _info(info)
        , _target(target)
    {
        constexpr int kTargetLevel = 1;
        const float resisted = std::max(target.defence - info.伤害穿透, 0.f);
        // With defence 150, penetration 50 and endurance 300, 100 is resisted and 1 - 100 / 400
        // lets 0.75 through. Penetration above the defence counts as no defence, not as a bonus.
        _defence = 1 - resisted / (target.endurance + resisted);
        // The bonuses add up before they multiply, so 0.2 and 0.3 give 1.5; a negative sum is held
        // at 1.
        _bonus = std::max(1.f, info.割绳伤害加成 + info.猎杀伤害加成 + info.破棍伤害加成 + info.所有伤害加成 + 1);
        // However great the reduction, a fifth gets through: 1 + 0.1 - 1.5 is raised to 0.2.
        _layer = std::max(0.2f, info.层级系数 + info.伤害加成 - target.reduction);
        // With the target's level at 1, a player of level 0 deals 0.9 of the damage and from level
        // 1 on the factor is 1.
        _level = std::pow(0.9f, static_cast<float>(std::max(kTargetLevel - info.玩家等级, 0)));
    }

    float Physical() const
    {
        if (GameDefines::_isDebugBattleInfo) {
            LogManager::LogError(Format("防御系数:{0}", _defence));
        }
        return Share(1);
    }
    /// 0 fire, 1 ice, 2 lightning. A record deals its full damage in its own element.
    float Element(int element) const
    {
        const float strengths[] = { _info.火焰强化, _info.冰冻强化, _info.雷电强化 };
        const float own = static_cast<int>(_info.伤害类型) == element + 2 ? 1000 : 0;
        // In thousandths: strength 500 against magic 100 and resistance 150 leaves 250, a quarter
        // of the damage. Magic only cancels strength, while resistance also cuts the 1000 of the
        // record's own element.
        const float beaten = std::max(strengths[element] - _target.magic, 0.f) - _target.resistances[element];
        return Share(std::max(0.f, own + beaten) / 1000);
    }

private:
    float Share(float share) const
    {
        const float damage = _target.stars * _info.乘以各系数后的伤害 * share;
        return std::max(0.f, _defence * damage * _layer * _level) * _bonus;
    }

    // Both are held by reference, so a Blow must not outlive its record or its defence.
    const DamageInfo& _info;
    const Defence& _target;
    float _defence;
    float _bonus;
    float _layer;
    float _level;
};

}

void ATKAndDamage::TakeDamage(const DamageInfo& info, DamageType damageType, bool showDamage, bool bContinueDamage)
{
    TakeDamage(std::vector { info }, damageType, showDamage, bContinueDamage);
}

void ATKAndDamage::TakeDamage(
    const std::vector<DamageInfo>& infos, DamageType damageType, bool showDamage, bool bContinueDamage)
{
    // GetDamageCount expects these starting values: it replaces the type only while it is
    // physical, and only ever lowers the rate.
    DamageAttributeType attributeType = DamageAttributeType::物理伤害;
    float decraseRate = 1;
    const float damage = GetDamageCount(infos, attributeType, decraseRate);
    DecreasHp(damage, damageType, attributeType, decraseRate, showDamage, bContinueDamage);
}

float ATKAndDamage::GetDamageCount(const std::vector<DamageInfo>& infos)
{
    const ParticleManager::Quiet quiet;
    DamageAttributeType attributeType = DamageAttributeType::物理伤害;
    float decraseRate = 1;
    return GetDamageCount(infos, attributeType, decraseRate);
}

float ATKAndDamage::GetDamageCount(
    const std::vector<DamageInfo>& infos, DamageAttributeType& attributeType, float& decraseRate)
{
    constexpr int kElementEffects[] = { 265, 266, 267 };
    const Defence target(*this);
    float total = 0;
    float strongest = 1;
    int effect = 0;
    for (const DamageInfo& info : infos) {
        // The smallest positive rate wins, direct records included: 0.5 and 0.3 give 0.3, and 0
        // sets none.
        if (info.防被秒系数 > 0 && info.防被秒系数 < decraseRate) {
            decraseRate = info.防被秒系数;
        }
        if (info.DirectDamage > 0) {
            total += info.DirectDamage;
            continue;
        }
        const Blow blow(info, target);
        const bool physical = info.伤害类型 == DamageAttributeType::物理伤害;
        if (physical) {
            total += blow.Physical();
        } else if (attributeType == DamageAttributeType::物理伤害) {
            // The first elemental record names the type for the whole hit, even among physical
            // ones.
            attributeType = info.伤害类型;
        }
        for (int element = 0; element < 3; ++element) {
            const float damage = blow.Element(element);
            total += damage;
            // One effect for all records, from the largest elemental share of a physical one: 12
            // fire and 30 ice show 266. Shares up to 1 show none.
            if (physical && damage > strongest) {
                strongest = damage;
                effect = kElementEffects[element];
            }
        }
    }
    if (effect != 0) {
        ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), effect, true, false, true);
    }
    if (GameConfige::_gameType == GameType::GuildBattle) {
        const float rate = GameConfige::GuildWarEnemyRate;
        // The two rates add up to 2: at 0.8, a hit of 100 costs the left 80 and the right 120,
        // direct damage included.
        total *= _IsLeft() ? rate : 2 - rate;
    }
    return total;
}
