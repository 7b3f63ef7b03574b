/*
 * Estimates a duel from two shares, morale and power, that shift an even chance up or down. Of
 * gathers both teams' values and picks the weights, Between turns them into signed shares, and
 * WinPercent adds these up.
 */
#include "features/guild/city/CityWarOdds.h"

#include "features/guild/GVGManager.h"
#include "settings/ModeSettings.h"
#include "tables/battle/MatchingTables.h"

#include <cmath>

namespace {

CityWarOdds::Team TeamOf(const GVGMineInfo& team)
{
    const auto [add, reduce] = GVGManager::GetBattleAddOrReduce(*team.formation);
    return { team.power, GVGManager::GetInhibitValue(*team.formation, team.teamId), add + reduce };
}

float EffectivePower(const CityWarOdds::Team& team)
{
    return (team.damageBonus * 0.5f + 1) * static_cast<float>(team.power);
}

/// From 0 for equal values to 1.
float GapBetween(float a, float b, float root)
{
    // A root above 1 enlarges small gaps: 5 against 3 is 0.25, which root 2 makes 0.5. The test
    // keeps both divisions from a zero divisor.
    return a + b == 0 || root == 0 ? 0 : std::pow(std::abs((a - b) / (a + b)), 1 / root);
}

}

CityWarOdds CityWarOdds::Of(const GVGMineInfo& attacker, const GVGMineInfo& defender)
{
    const Team own = TeamOf(attacker), enemy = TeamOf(defender);
    // The weaker side's effective power selects how much power counts against morale.
    const float weaker = std::min(EffectivePower(own), EffectivePower(enemy));
    return Between(
        own, enemy, { TableInhibitTable_Percent::Instance().GetValue(weaker), GameDefines::GVG_Y, GameDefines::GVG_P });
}

CityWarOdds CityWarOdds::Between(const Team& attacker, const Team& defender, const Weights& weights)
{
    const float byMorale = (1 - weights.powerShare) * GapBetween(attacker.morale, defender.morale, weights.moraleRoot);
    const float byPower
        = weights.powerShare * GapBetween(EffectivePower(attacker), EffectivePower(defender), weights.powerRoot);
    return { attacker.morale, defender.morale, attacker.morale > defender.morale ? byMorale : -byMorale,
        attacker.power > defender.power ? byPower : -byPower };
}

int CityWarOdds::WinPercent() const
{
    // Shares of 0.2 and -0.05 give 65.
    return std::clamp(ToInt(std::nearbyint((byMorale + byPower + 0.5) * 100)), 1, 99);
}
