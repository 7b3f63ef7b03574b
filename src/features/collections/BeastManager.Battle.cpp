/*
 * Works out what a beast does to the other side in battle, as three damage figures. GetBattleParam
 * takes the strongest animal of the beast's side, turns its attack and level into one strength,
 * places the damage between two bounds by the beast's level, and splits it by the beast's own row.
 * The game mode decides how the animal is chosen and where its attack comes from.
 */
#include "features/collections/BeastManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/UnitChestTables.h"
#include "util/room/UnitPower.h"

namespace {

constexpr int kAttackAttribute = 7;

bool IsComputersSide(bool isLeft)
{
    // The computer holds the side that differs from the flag: with the flag true, that is the
    // right one.
    return GameConfige::_isPVP() && GameConfige::_isPlayWithAI && isLeft != GameConfige::_isPlayWithAIAtLeft;
}

bool HasEqualUnits()
{
    return GameConfige::_gameType == GameType::Arcade || GameConfige::_gameType == GameType::FairBattle;
}

/// With `byKind` all count as if they had the same level and wore nothing.
const NewActorData& StrongestAnimal(const FormationData& formation, bool byKind)
{
    constexpr int kCommonLevel = 5;
    const auto power = [&](const NewActorData& animal) {
        NewActorData bare;
        bare.typeId = animal.typeId;
        bare.level = kCommonLevel;
        return byKind ? Util::GetObjPower_Int(bare, true, false, {})
                      : Util::GetObjPower_Int(animal, true, false, formation);
    };
    Maybe<const NewActorData> strongest;
    for (const auto& [place, animal] : formation.actorsDic) {
        if (!strongest || power(*animal) > power(*strongest)) {
            strongest = *animal;
        }
    }
    // The formation must hold an animal, as the result is dereferenced untested; GetBattleParam
    // checks this first. Among equals the first one found stays.
    return *strongest;
}

float AttackOfAnimal(const NewActorData& animal, const FormationData& formation, bool isLeft)
{
    // This mode replaces the animal's attack for both sides: a lead of 0.2 gives 12000 on the left
    // and 8000 on the right.
    if (GameConfige::_gameType == GameType::GVG) {
        const float lead = GameManager::Instance()->GVGBattle_X();
        return (1 + (isLeft ? lead : -lead)) * 10000;
    }
    if (IsComputersSide(isLeft) && GameConfige::_gameType != GameType::GuildBattle) {
        return GameConfige::AddAbilityValueInBattle()
            ? BattleStats::Ability(GameConfige::AIAbilityDataID, kAttackAttribute) * GameConfige::AIAbilityRate
            : 0;
    }
    return Util::GetObjAttributeDic(animal, true, formation, true).Get(kAttackAttribute);
}

}

std::array<float, 3> BeastManager::GetBattleParam(int typeId, int level, bool isLeft)
{
    constexpr float kAnimalHitPoints = 90;
    const TableBeastLevel& levels = TableBeastLevel::Instance();
    const auto beast = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(typeId));
    const auto own = levels.GetData(static_cast<uint32_t>(level));
    // The row count serves as the top level's key, so levels must be numbered from 1 without gaps.
    const auto top = levels.GetData(static_cast<uint32_t>(levels.Values().size()));
    const PlayerBattle& player = PlayerBattle::Instance();
    const FormationData& formation = *(isLeft ? player.GetLeftFormationData() : player.GetRightFormationData());
    const Floats& range = GameDefines::BeastBattleParam;
    if (!beast || !own || !top || formation.actorsDic.Empty() || range.size() < 2) {
        return {};
    }
    const NewActorData& animal = StrongestAnimal(formation, HasEqualUnits() || IsComputersSide(isLeft));
    // The level is the animal's own, even where animals were compared at a common level.
    const auto unit = TableAccordPower::Instance().GetData(static_cast<uint32_t>(animal.level));
    const float byLevel = unit ? unit->value : 0;
    const float strength = kAnimalHitPoints
        * (HasEqualUnits()
                ? byLevel
                : AttackOfAnimal(animal, formation, isLeft) / 1000 + byLevel * BattleStats::StarFactor(animal.star));
    const float grown = std::sqrt(own->attrRatio / top->attrRatio);
    // With strength 1000, bounds 0.2 and 0.6, and a level ratio of a quarter of the top one, grown
    // is 0.5 and damage 200 + 0.5 * 400 = 400.
    const float damage = strength * range[0] + grown * (strength * range[1] - strength * range[0]);
    return { beast->killParam * damage / 10, damage * beast->stickParam / 10, damage * beast->ropeParam / 10 };
}
