/*
 * Tells whether a fund has an award that can be taken now. AwardWaits picks the check for the
 * kind; the check finds the reached rows, and StepWaits decides from the player's purchase records
 * whether something is left on one. Four checks go through AnyWaits and need tables sorted by
 * rising requirement, while the beast fund takes its rows from lists by type.
 */
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerStages.h"
#include "features/events/EventData.h"
#include "features/events/funds/Funds.h"
#include "features/home/NoticeTerms.h"
#include "features/modes/TrialTowerManager.h"
#include "tables/events/FundTables.h"
#include "util/Witness.h"

using namespace NoticeTerms;

namespace {

/// A reached step has its free award until that is taken, and its paid one for those who bought the fund.
bool StepWaits(const Dict<int, int>& states, uint32_t id, bool bought)
{
    // No entry means that nothing was taken, so the free award waits even for a player without the
    // fund. With an entry, only a buyer can have something left, until the state is kBoth.
    const auto state = states.Find(static_cast<int>(id));
    return !state || (bought && *state != FundEntry::kBoth);
}

/// Whether something waits among the rows before the first that isn't reached.
template <class Table, class Reached, class Waits> bool AnyWaits(Reached reached, Waits waits)
{
    const auto rows = Table::Instance().Values();
    // The walk ends at the first unreached row: with needs of 10, 20 and 30 and a level of 25, two
    // rows are looked at. A reached row placed after an unreached one would be missed.
    return Witness::Any(std::ranges::subrange(rows.begin(), std::ranges::find_if_not(rows, reached)), waits);
}

bool GrowthWaits()
{
    const int passed = PlayerStages::Instance().GetMaxPassStage(1);
    // The comparison is strict, unlike those of the other funds: with passed at 20, a need of 19
    // is reached and one of 20 isn't.
    return AnyWaits<TableGrowFund>([=](const auto& row) { return row.need_stage < passed; },
        [](const auto& row) {
            return StepWaits(PlayerPurchases::Instance().GrowFundDic, row.id,
                PlayerPurchases::Instance().GrowBuys.Contains(row.group));
        });
}

bool TowerWaits()
{
    const int passed = TrialTowerManager::Instance().historyMaxPass;
    return AnyWaits<TableTowerFund>([=](const auto& row) { return passed >= row.NeedStage; },
        [](const auto& row) {
            return StepWaits(PlayerPurchases::Instance().TowerFunds, row.ID,
                PlayerPurchases::Instance().TowerBuys.Contains(row.group));
        });
}

bool LevelWaits()
{
    return AnyWaits<TableLevelFund>([](const auto& row) { return PlayerLevel::Instance().Level >= row.needLevel; },
        [](const auto& row) {
            return StepWaits(PlayerPurchases::Instance().LevelFunds, row.ID,
                PlayerPurchases::Instance().LevelBuys.Contains(row.type));
        });
}

bool RankWaits()
{
    const int grade = EventData::Instance().GetPlayerGradeId();
    const double days
        = (Util::GameDay() - TableMainActivity::Instance().GetCurEventStartTime(EEventType::RankFund)).TotalDays();
    return AnyWaits<TableRankFund>([=](const auto& row) { return row.needGroup <= grade; },
        [=](const auto& row) {
            // Need_Day counts from 1, so a row for day 3 opens once 2 days have gone by. The test
            // belongs here and not in the first lambda: a row whose day hasn't come is passed over
            // without ending the walk.
            return days >= row.Need_Day - 1
                && StepWaits(PlayerPurchases::Instance().RankFunds, row.ID,
                    PlayerPurchases::Instance().RankBuys.Contains(row.type));
        });
}

bool BeastWaits()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    return std::ranges::any_of(me.BeastGroup, [&](const auto& type) {
        const auto rows = TableBeastFund::Instance().GetListByType(type.value, type.key);
        return Witness::Any(rows, [&](const DataBeastFund* row) {
            // A day that isn't signed yet counts as one more: 4 signed days give 5. Once today is
            // signed, the stored count is taken as it stands.
            const int days = me.BeastSignDays.Get(row->type) + (me.BeastSignToday.Get(row->type) == 1 ? 0 : 1);
            return days >= row->needDays && StepWaits(me.BeastAwards, row->ID, me.BeastBuys.Get(row->type) == 1);
        });
    });
}

}

bool Funds::AwardWaits(FundKind kind)
{
    switch (kind) {
    case FundKind::Level:
        return LevelWaits();
    case FundKind::Rank:
        return RankWaits();
    case FundKind::Tower:
        return TowerWaits();
    case FundKind::Grow:
        return GrowthWaits();
    case FundKind::Beast:
        return BeastWaits();
    }
    // Reached only by a value outside the listed kinds, for which nothing waits.
    return false;
}
