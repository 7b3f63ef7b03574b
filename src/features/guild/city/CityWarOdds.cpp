#include "features/guild/city/CityWarOdds.h"

#include "features/guild/GVGManager.h"
#include "settings/ModeSettings.h"
#include "tables/battle/MatchingTables.h"

#include <cmath>

namespace {

float EffectivePower(const GVGMineInfo& team)
{
    const auto [add, reduce] = GVGManager::GetBattleAddOrReduce(*team.formation);
    return ((add + reduce) * 0.5f + 1) * static_cast<float>(team.power);
}

/// From 0 for equal values to 1.
float GapBetween(float a, float b, float root)
{
    return a + b == 0 || root == 0 ? 0 : std::pow(std::abs((a - b) / (a + b)), 1 / root);
}

}

CityWarOdds CityWarOdds::Of(const GVGMineInfo& attacker, const GVGMineInfo& defender)
{
    const float own = GVGManager::GetInhibitValue(*attacker.formation, attacker.teamId);
    const float enemy = GVGManager::GetInhibitValue(*defender.formation, defender.teamId);
    const float ownPower = EffectivePower(attacker), enemyPower = EffectivePower(defender);
    const float share = TableInhibitTable_Percent::Instance().GetValue(std::min(ownPower, enemyPower));
    const float byMorale = (1 - share) * GapBetween(own, enemy, GameDefines::GVG_Y);
    const float byPower = share * GapBetween(ownPower, enemyPower, GameDefines::GVG_P);
    return { own, enemy, own > enemy ? byMorale : -byMorale, attacker.power > defender.power ? byPower : -byPower };
}

int CityWarOdds::WinPercent() const
{
    return std::clamp(ToInt(std::nearbyint((byMorale + byPower + 0.5) * 100)), 1, 99);
}
