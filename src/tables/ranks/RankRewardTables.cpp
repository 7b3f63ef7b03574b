/*
 * Finds the reward that belongs to a place or a value by scanning the loaded rows. The weekly
 * lookups take the place from the player's own record through MyPlace(), while the others are
 * given it by the caller. Apart from the next weekly award, which falls back to a fixed row, a
 * search without a match ends in nothing or in 0 cups.
 */
#include "tables/ranks/RankRewardTables.h"
#include "core/Manager.h"
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"

TableAllRankAward& TableAllRankAward::Instance() { return Singleton<TableAllRankAward>::Instance(); }

TableAllRankReward& TableAllRankReward::Instance() { return Singleton<TableAllRankReward>::Instance(); }

TableCompetitionAward& TableCompetitionAward::Instance() { return Singleton<TableCompetitionAward>::Instance(); }

TableCompetitionMail& TableCompetitionMail::Instance() { return Singleton<TableCompetitionMail>::Instance(); }

TableCupRule& TableCupRule::Instance() { return Singleton<TableCupRule>::Instance(); }

TableWeeklyRankReward& TableWeeklyRankReward::Instance() { return Singleton<TableWeeklyRankReward>::Instance(); }

namespace {

int MyPlace()
{
    const auto& weekly = PlayerScores::Instance().my_topPlayerData;
    return weekly ? weekly->MyRank : 0;
}

bool Holds(const DataWeeklyRankReward& row, int place) { return row.rank_min <= place && place <= row.rank_max; }

}

int TableCupRule::AccountTotalCup(int rank) const
{
    const auto row = First([=](const DataCupRule& rule) { return rule.min <= rank && rank <= rule.max; });
    return row ? row->cup : 0;
}

Maybe<const DataWeeklyRankReward> TableWeeklyRankReward::GetCurAward() const
{
    return First([place = MyPlace()](const DataWeeklyRankReward& row) { return Holds(row, place); });
}

Maybe<const DataWeeklyRankReward> TableWeeklyRankReward::GetNextAward() const
{
    constexpr uint32_t kLowest = 14; // what players without an award are shown
    const int place = MyPlace();
    if (place == 1) {
        return nullptr;
    }
    uint32_t next = 0;
    for (const DataWeeklyRankReward& row : Values()) {
        if (Holds(row, place)) {
            // Better places have smaller ids, so a place held by row 5 leads to row 4. If no row
            // holds the place, next stays 0 and the lowest row is used.
            next = row.id - 1;
        }
    }
    return GetData(next == 0 ? kLowest : next);
}

Maybe<const DataAllRankAward> TableAllRankAward::GetRankAwardByStep(int type, int step) const
{
    Maybe<const DataAllRankAward> last;
    for (const DataAllRankAward& row : Values()) {
        // A bound that is just reached doesn't count, and later matches replace earlier ones, so
        // unlocks must rise within a type: with 10, 20 and 30, step 20 gives the row of 10 and
        // step 21 that of 20.
        if (row.type == type && row.unlock < step) {
            last = row;
        }
    }
    return last;
}

Maybe<const IntLists> TableCompetitionMail::GetMailAward(int type, int group, int rank) const
{
    const auto mail = First([=](const DataCompetitionMail& row) {
        // The size check must stay ahead of the reads of interval, or a row with fewer than two
        // numbers would be read out of range.
        return row.type == type && row.group == group && row.interval.size() > 1 && row.interval[0] <= rank
            && rank <= row.interval[1];
    });
    return mail ? &mail->award : nullptr;
}
