/*
 * Turns the rows of five fund tables and the player's saved data into one form, FundPeriod, on
 * which claims, summaries and the choice of a period work alike for each fund. An overload of
 * EntryOf for the row type works out progress and goal, EntriesOf adds what is already taken, and
 * PeriodIn or ContractOf joins that with the purchase. Periods are built anew at each call and not
 * kept, so one held by a caller doesn't follow later changes to the player's data.
 */
#include "features/events/funds/Funds.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "features/events/EventData.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/GiftRequests.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/FundTables.h"
#include "util/Time.h"

#include <algorithm>

namespace {

// Fills FundEntry by position, so the order here must follow the order of its fields. The state
// stays kNothing until EntriesOf sets it.
FundEntry EntryFor(uint32_t id, std::string name, Ints award, IntLists superAwards, int progress, int need)
{
    return { static_cast<int>(id), std::move(name), std::move(award), std::move(superAwards), progress, need,
        progress >= need };
}

FundEntry EntryOf(const DataGrowFund& row)
{
    constexpr int kNormalStages = 1;
    return EntryFor(row.id, row.targetName, row.awardCommon, row.awardSuper,
        PlayerStages::Instance().GetCurrentMaxPass(kNormalStages), row.need_stage);
}

FundEntry EntryOf(const DataTowerFund& row)
{
    return EntryFor(
        row.ID, row.Name, row.Awards, row.SuperAwards, TrialTowerManager::Instance().historyMaxPass, row.NeedStage);
}

FundEntry EntryOf(const DataLevelFund& row)
{
    return EntryFor(row.ID, row.Name, row.Awards, row.SuperAwards, PlayerLevel::Instance().Level, row.needLevel);
}

/// Beyond the last grade the goal is counted in stars.
FundEntry EntryOf(const DataRankFund& row)
{
    constexpr int kTopGrade = 31, kTopScore = 14800, kScorePerStar = 100, kStarsPerCup = 20;
    // Whether the step is reached is settled here by grade; the star numbers below replace
    // progress and need for display without touching it.
    FundEntry entry = EntryFor(
        row.ID, row.Name, row.Awards, row.SuperAwards, EventData::Instance().GetPlayerGradeId(), row.needGroup);
    const DateTime start = TableMainActivity::Instance().GetCurEventStartTime(EEventType::RankFund);
    // Need_Day counts the starting day as 1: a step with Need_Day 3 opens once two days have
    // passed since the start, however high the grade.
    entry.reached &= (Util::GameDay() - start).TotalDays() >= row.Need_Day - 1;
    if (row.needGroup >= kTopGrade) {
        // For needGroup 33 and a best score of 15000 this shows (15000 - 14800) / 100 = 2 stars of
        // (33 - 31) * 20 = 40. A score below kTopScore shows 0 instead of a negative number.
        entry.progress = std::max((PlayerScores::Instance().Bestscore - kTopScore) / kScorePerStar, 0);
        entry.need = (row.needGroup - kTopGrade) * kStarsPerCup;
    }
    return entry;
}

/// Today counts before it is signed for.
FundEntry EntryOf(const DataBeastFund& row)
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    // Four days on record give 5 while today's mark isn't 1. Five on record with the mark set give
    // 5 too, so signing doesn't move the progress.
    const int days = me.BeastSignDays.Get(row.type) + (me.BeastSignToday.Get(row.type) == 1 ? 0 : 1);
    return EntryFor(row.ID, row.des, row.Awards, row.SuperAwards, days, row.needDays);
}

template <class Row> std::vector<FundEntry> EntriesOf(const std::vector<const Row*>& rows, const Dict<int, int>& states)
{
    std::vector<FundEntry> entries;
    for (const Row* row : rows) {
        // The reference holds only until the next emplace_back, which may move the elements, so
        // the state is set at once.
        FundEntry& entry = entries.emplace_back(EntryOf(*row));
        entry.state = states.Get(entry.id);
    }
    return entries;
}

// Serves the funds whose tables share these method names. Being listed in buys is enough to count
// as bought, whatever the value; ContractOf asks for a value other than 0.
template <class Table>
FundPeriod PeriodIn(
    int number, const Dict<int, int>& states, const Dict<int, int>& buys, const Dict<int, DateTime>& completions)
{
    const Table& table = Table::Instance();
    return { number, table.GetRechargeIdByType(number), buys.Contains(number), completions.Get(number),
        EntriesOf(table.GetListByType(number), states) };
}

// The rows depend on the player's group for this type as well as on the type itself, which is why
// PeriodIn doesn't fit. No time of completion is passed on.
FundPeriod ContractOf(int type)
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    const TableBeastFund& table = TableBeastFund::Instance();
    return { type, table.GetRechargeIdByType(type), me.BeastBuys.Get(type) != 0, {},
        EntriesOf(table.GetListByType(me.BeastGroup.Get(type), type), me.BeastAwards) };
}

}

bool FundPeriod::CanClaim(const FundEntry& entry) const
{
    // A step with its free award taken becomes claimable again when the period is bought, since
    // its super award is then still due.
    return entry.reached && (!entry.FreeTaken() || (bought && !entry.SuperTaken()));
}

FundStateInfo FundPeriod::Summary() const
{
    // Both allGet flags start as true and are cleared by the entries, so a period without entries
    // keeps them true. Whoever counts finished periods has to rule out empty ones, as OpenPeriods
    // does.
    FundStateInfo summary;
    for (const FundEntry& entry : entries) {
        summary.canGet |= CanClaim(entry);
        summary.allGetCommon &= entry.state != FundEntry::kNothing;
        summary.allGetSuper &= entry.state == FundEntry::kBoth;
    }
    summary.canShowType = !entries.empty() && (!summary.allGetSuper || completed == Util::GameDay());
    return summary;
}

int FundPeriod::FirstInView() const
{
    int place = 0;
    for (int index = 0; index < std::ssize(entries); ++index) {
        const FundEntry& entry = entries[static_cast<size_t>(index)];
        // This comes before the test because a claimable entry is also reached and must itself
        // become the place. With entries 0 to 4 reached and 3 the first to claim, place ends at 3
        // and the result is 2.
        place = entry.reached ? index : place;
        if (CanClaim(entry)) {
            break;
        }
    }
    return std::max(place - 1, 0);
}

IntLists FundPeriod::SuperAwards(bool onlyReached) const
{
    Dict<int, int> sums;
    for (const FundEntry& entry : entries) {
        for (const Ints& award : entry.superAwards) {
            // Awards without both an item and a count are skipped. What is already taken is still
            // summed, as the state isn't looked at: {7, 2} and {7, 3} give {7, 5}.
            if (award.size() >= 2 && (entry.reached || !onlyReached)) {
                sums[award[0]] += award[1];
            }
        }
    }
    IntLists awards;
    // The promised order relies on Dict being walked in the order of insertion.
    for (const auto& [item, count] : sums) {
        awards.push_back({ item, count });
    }
    return awards;
}

FundPeriod Funds::PeriodOf(FundKind kind, int number)
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    switch (kind) {
    case FundKind::Level:
        return PeriodIn<TableLevelFund>(number, me.LevelFunds, me.LevelBuys, me.LevelAllGetTimes);
    case FundKind::Rank:
        return PeriodIn<TableRankFund>(number, me.RankFunds, me.RankBuys, me.RankAllGetTimes);
    case FundKind::Tower:
        return PeriodIn<TableTowerFund>(number, me.TowerFunds, me.TowerBuys, me.TowerAllGetTimes);
    case FundKind::Beast:
        return ContractOf(number);
    case FundKind::Grow:
        break;
    }
    // Grow is handled after the switch so that each path returns a period.
    FundPeriod period = PeriodIn<TableGrowFund>(number, me.GrowFundDic, me.GrowBuys, me.GrowAllGetTimes);
    // FirstInView works by position, so the entries must stand in the order of the steps; for this
    // fund that is by id.
    std::ranges::sort(period.entries, {}, &FundEntry::id);
    return period;
}

int Funds::LastPeriod(FundKind kind)
{
    switch (kind) {
    case FundKind::Level:
        return TableLevelFund::Instance().GetMaxGroup();
    case FundKind::Rank:
        return TableRankFund::Instance().GetMaxGroup();
    case FundKind::Tower:
        return TableTowerFund::Instance().GetMaxType();
    case FundKind::Grow:
        return TableGrowFund::Instance().GetMaxType();
    case FundKind::Beast:
        break;
    }
    return TableBeastFund::Instance().MaxType();
}

int Funds::OpenPeriods(FundKind kind)
{
    const int last = LastPeriod(kind);
    int open = 1;
    for (int number = 1; number <= last; ++number) {
        const FundPeriod period = PeriodOf(kind, number);
        // Finished periods are counted wherever they stand, not just an unbroken run from the
        // first. With five periods, two finished ones give 3, and five give 6, which is cut to 5
        // below.
        open += !period.entries.empty() && period.Summary().allGetCommon;
    }
    return std::min(open, last);
}

int Funds::FirstChoice(FundKind kind)
{
    const int last = LastPeriod(kind);
    // The fallback if the loop finds nothing better: the newest open period for Grow and Tower,
    // the last one for the others.
    int choice = kind == FundKind::Grow || kind == FundKind::Tower ? OpenPeriods(kind) : last;
    for (int number = 1; number <= last; ++number) {
        const FundPeriod period = PeriodOf(kind, number);
        const FundStateInfo summary = period.Summary();
        // The first period with something to claim or with a free award left wins at once, even
        // over an earlier one that could still be bought.
        if (summary.canGet || !summary.allGetCommon) {
            return number;
        }
        if (!period.bought && summary.canShowType) {
            // Keeps the lowest unbought period that still shows. With a fallback of 4 and periods
            // 2 and 3 unbought, the choice is 2.
            choice = std::min(choice, number);
        }
    }
    return choice;
}

void Funds::Claim(FundKind kind, const FundEntry& entry)
{
    // One request names one kind of award: super once just the free one is taken, otherwise free.
    // CanClaim isn't asked here, so the caller must do that first.
    const int type = entry.state == FundEntry::kFree ? FundEntry::kSuper : FundEntry::kFree;
    switch (kind) {
    case FundKind::Level:
        return NetManager::RequestGetLevelFundAward(entry.id, type);
    case FundKind::Rank:
        return NetManager::RequestGetRankFundAward(entry.id, type);
    case FundKind::Tower:
        return NetManager::RequestGetTowerFundAward(entry.id, type);
    case FundKind::Grow:
        return NetManager::RequestGetGrowFundAward(entry.id, type);
    case FundKind::Beast:
        // The contract's request carries no type, just the step.
        return NetManager::RequestGetBeastFundAward(entry.id);
    }
}
