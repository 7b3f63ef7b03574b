/*
 * Gives shared access to the grade tables and answers the lookups that need more than a key. A
 * score is matched to its grade by a scan of the loaded rows; the star count builds on that search
 * and then reads the row before it. No result is kept between calls.
 */
#include "tables/ranks/GradeTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"

TableChampionGradeConfig& TableChampionGradeConfig::Instance()
{
    return Singleton<TableChampionGradeConfig>::Instance();
}

TableRankStar& TableRankStar::Instance() { return Singleton<TableRankStar>::Instance(); }

TableChampionConfig& TableChampionConfig::Instance() { return Singleton<TableChampionConfig>::Instance(); }

TablePvpMoneyGain& TablePvpMoneyGain::Instance() { return Singleton<TablePvpMoneyGain>::Instance(); }

TableRankWinStreak& TableRankWinStreak::Instance() { return Singleton<TableRankWinStreak>::Instance(); }

TableRunAwayPrice& TableRunAwayPrice::Instance() { return Singleton<TableRunAwayPrice>::Instance(); }

TableStreakScoreAdd& TableStreakScoreAdd::Instance() { return Singleton<TableStreakScoreAdd>::Instance(); }

int TableRankStar::GetLimitGradeId() const
{
    int limit = 0;
    for (const DataRankStar& row : Values()) {
        if (row.state == 1) {
            limit = std::max(limit, row.groupId);
        }
    }
    return limit;
}

int TableRankStar::GetMsxGradeId() const
{
    int highest = 0;
    for (const DataRankStar& row : Values()) {
        highest = std::max(highest, row.groupId);
    }
    return highest;
}

void DataChampionConfig::OnReaded() { season_banana_add *= GameDefines::MONEY_RATE; }

Maybe<const DataChampionConfig> TableChampionConfig::GetGradeByScore(int score) const
{
    // The bound is exclusive and the first match wins, so rows must rise in score: with bounds 300
    // and 600, a score of 300 is in the second grade.
    return First([=](const DataChampionConfig& grade) { return score < grade.score_group_refer; });
}

int TableChampionConfig::GetStarCountByScore(int score) const
{
    constexpr int kPointsForStar = 100;
    const auto grade = GetGradeByScore(score);
    // The upper bound of the grade below is this grade's lower one. With bounds 300 and 600, a
    // score of 450 gives (450 - 300) / 100 = 1 star.
    const auto below = grade ? GetData(grade->id - 1) : nullptr;
    return (below ? score - below->score_group_refer : score) / kPointsForStar;
}

int TableStreakScoreAdd::GetAdditionScore(int streak_count) const
{
    const auto band
        = First([=](const DataStreakScoreAdd& row) { return row.min <= streak_count && streak_count <= row.max; });
    return band ? band->add : 0;
}
