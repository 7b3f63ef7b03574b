/*
 * Answers what it costs and yields to level, star up, break through or dismantle a unit, and what
 * an animal earns at each growth level. The Table methods fetch a row by level or star, or scan
 * for the first match, and leave the choice of column to ByQuality. Prices fall back to
 * kUnaffordable when there is no row, while gains fall back to 0, so missing data can't make an
 * upgrade look free. Money fields that OnReaded scales already include MONEY_RATE when these
 * methods read them.
 */
#include "tables/room/UnitLevelTables.h"
#include "core/Manager.h"
#include "core/player/PlayerLevel.h"
#include "core/player/UnitData.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "util/GuildSkill.h"
#include "util/LogManager.h"
#include "util/goods/Vip.h"

#include <limits>

TableActorGrowth& TableActorGrowth::Instance() { return Singleton<TableActorGrowth>::Instance(); }

TableStarPower& TableStarPower::Instance() { return Singleton<TableStarPower>::Instance(); }

TableUnitLevel& TableUnitLevel::Instance() { return Singleton<TableUnitLevel>::Instance(); }

TableLevelBreak& TableLevelBreak::Instance() { return Singleton<TableLevelBreak>::Instance(); }

namespace {

// The largest int serves as a price that can't be paid. Adding to it would overflow, so compare
// with it before doing sums.
constexpr int kUnaffordable = std::numeric_limits<int>::max();

/// The column of a quality: 3, 4, 5, any other.
template <class T> const T& ByQuality(int quality, const T& r, const T& sr, const T& ssr, const T& others)
{
    // Returns a reference to one of its arguments. A caller that passes a constant has to copy the
    // result within the same statement, as the int methods below do by returning it by value.
    return quality == 3 ? r : quality == 4 ? sr : quality == 5 ? ssr : others;
}

int BreakDownReturn(Maybe<const DataUnitLevel> row, int quality, size_t element)
{
    if (quality < 3 || quality > 6) {
        // Logging doesn't end the call: a quality outside 3 to 6 goes on to read the fourth
        // column, unit_return_4.
        LogManager::LogError("A unit of quality {0} can't be broken down", quality);
    }
    if (!row) {
        return 0;
    }
    const Ints& values
        = ByQuality(quality, row->unit_return_1, row->unit_return_2, row->unit_return_3, row->unit_return_4);
    // A list that is too short counts as a return of 0.
    return element < values.size() ? values[element] : 0;
}

uint32_t OrdinaryForm(int actorId)
{
    // Maps a hero id back to the id that the growth rows use; ids up to _infiniteID pass
    // unchanged.
    return static_cast<uint32_t>(actorId > GameDefines::_infiniteID ? actorId - kHeroOffset : actorId);
}

}

void DataUnitLevel::OnReaded()
{
    // Changes the row itself, so it must run only once per row, and BananaCostFor returns an
    // amount that is already scaled.
    for (int32_t* cost : { &banana_cost1, &banana_cost2, &banana_cost3, &banana_cost4 }) {
        *cost *= GameDefines::MONEY_RATE;
    }
}

const Ints& DataUnitLevel::UnitCostFor(int quality) const
{
    return ByQuality(quality, unit_cost1, unit_cost2, unit_cost3, unit_cost4);
}

int DataUnitLevel::BananaCostFor(int quality) const
{
    return ByQuality(quality, banana_cost1, banana_cost2, banana_cost3, banana_cost4);
}

int DataUnitLevel::ExpAwardFor(int quality) const
{
    return ByQuality(quality, expAward1, expAward2, expAward3, expAward4);
}

Ints TableUnitLevel::GetLevelUpUnitCost(int level, int quality) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    // The fallback has two elements, with the unreachable price in the second.
    return row ? row->UnitCostFor(quality) : Ints { 0, kUnaffordable };
}

int TableUnitLevel::GetLevelUpBananaCost(int level, int quality) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    return row ? row->BananaCostFor(quality) : kUnaffordable;
}

int TableUnitLevel::GetLevelUpExpAward(int level, int quality) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    return row ? row->ExpAwardFor(quality) : 0;
}

int TableUnitLevel::GetDevideItemCounts(int level, int quality) const
{
    // Element 0 of the return list is the item count and element 1, read by GetDevideRebackBanana,
    // the bananas.
    return BreakDownReturn(GetData(static_cast<uint32_t>(level)), quality, 0);
}

int TableUnitLevel::GetDevideRebackBanana(int level, int quality) const
{
    return BreakDownReturn(GetData(static_cast<uint32_t>(level)), quality, 1);
}

int DataStarPower::PiecesFor(int quality) const
{
    // Star columns begin one quality higher than level columns, hence the shift: 4 becomes 3 and
    // picks SR_Cost, 5 picks SSR_Cost and 6 XR_Cost. Quality 3 becomes 2 and falls through to
    // kUnaffordable.
    return ByQuality(quality - 1, SR_Cost, SSR_Cost, XR_Cost, kUnaffordable);
}

int TableStarPower::GetStarCost(int star, int quality) const
{
    const auto row = GetData(static_cast<uint32_t>(star));
    return row ? row->PiecesFor(quality) : kUnaffordable;
}

int TableStarPower::GetStarExtraPower(int star, int quality) const
{
    const auto row = GetData(static_cast<uint32_t>(star));
    return row ? ByQuality(quality - 1, row->srExtraPower, row->ssrExtraPower, row->xrExtraPower, 0) : 0;
}

float TableStarPower::GetPowerParamByStar(int star) const
{
    const auto row = GetData(static_cast<uint32_t>(star));
    // The fallback is 1 here, not the 0 that GetStarExtraPower gives for a missing star.
    return row ? row->powerParam : 1;
}

void DataActorGrowth::OnReaded()
{
    CheckAwardString(reward);
    goldGain *= GameDefines::MONEY_RATE;
}

float DataActorGrowth::GetTrueStepLength() const
{
    constexpr int kAnimalMoney = 12; // a right of the player's grade
    // The bonuses are added together before dividing, not applied one after another. A step of 60
    // with bonuses of 0.2, 0.3 and 0 takes 60 / 1.5 = 40.
    return static_cast<float>(stepLength)
        / (1 + Util::GetGuildSkillAttribute(Util::HangUpAdd) + Util::GetVipPowerValueFloat(Util::Power2_HangupPercent)
            + PlayerLevel::Instance().GetGradeParamByType(kAnimalMoney));
}

int DataActorGrowth::GetTrueGoldGain() const
{
    // Keeps the full step length and raises the gain by the same factor instead: with a step of 60
    // shortened to 40, a gain of 100 becomes 6000 / 40 = 150. Use either this or the shorter step;
    // both together would count the bonus twice.
    return ToInt(static_cast<float>(stepLength * goldGain) / GetTrueStepLength());
}

Maybe<const DataActorGrowth> TableActorGrowth::GetActorGrowthByActorId(int actorId, int growLevel) const
{
    const int animal = static_cast<int>(OrdinaryForm(actorId));
    return First([=](const DataActorGrowth& row) { return row.animalID == animal && row.growLevel == growLevel; });
}

int TableActorGrowth::GetActorMaxGrowth(int actorId) const
{
    // Stays 0 for an animal without growth rows.
    int most = 0;
    for (const DataActorGrowth& row : Values()) {
        if (row.animalID == static_cast<int>(OrdinaryForm(actorId))) {
            most = std::max(most, row.growLevel);
        }
    }
    return most;
}

Maybe<const DataLevelBreak> TableLevelBreak::GetDataByLevel(int level) const
{
    return First([=](const DataLevelBreak& row) { return row.unitLevel == level; });
}

Maybe<const DataLevelBreak> TableLevelBreak::GetDataByRecentlyLevel(int recentlyLevel) const
{
    return First([=](const DataLevelBreak& row) { return row.unitLevel <= recentlyLevel; });
}

Maybe<const DataLevelBreak> TableLevelBreak::GetNextDataByCurLevel(int level) const
{
    // Gives the closest level only if the rows rise by unitLevel. With rows at 20 and 40, level 20
    // leads to 40 here, but to 20 in GetNearestDataByLevel, which accepts an equal level.
    return First([=](const DataLevelBreak& row) { return row.unitLevel > level; });
}

Maybe<const DataLevelBreak> TableLevelBreak::GetNearestDataByLevel(int level) const
{
    return First([=](const DataLevelBreak& row) { return row.unitLevel >= level; });
}

int TableLevelBreak::GetBreakStoneCost(Maybe<const DataLevelBreak> data, int quality, bool isActor)
{
    if (!data) {
        return 0;
    }
    const Ints& costs = isActor ? data->cost_actor : data->cost_stick;
    // The cost lists have one element per quality: 3 reads the first, 4 the second, and 5 and all
    // the rest the third.
    const size_t element = ByQuality<size_t>(quality, 0, 1, 2, 2);
    return element < costs.size() ? costs[element] : 0;
}
