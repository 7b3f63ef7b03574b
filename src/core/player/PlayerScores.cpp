/*
 * Works out the player's grade and battle total from the stored scores, and keeps the season
 * records.
 */
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"
#include "core/player/ServerLists.h"
#include "tables/ranks/GradeTables.h"

int PlayerScores::Group() const
{
    if (const auto grade = TableChampionConfig::Instance().GetGradeByScore(Score_normal)) {
        return static_cast<int>(grade->id);
    }
    // No row holds a score beyond the last bound: that is the highest grade.
    const auto grades = TableChampionConfig::Instance().Values();
    // An empty table gives 0, as back() needs at least one row.
    return grades.empty() ? 0 : static_cast<int>(grades.back().id);
}

int PlayerScores::SumBattleTimesFromBeginning() const
{
    return SumWin + SumLose + relaxWinCountFromBeginning + relaxLoseCountFromBeginning;
}

void PlayerScores::UpdateSeasons(int id, int rank, int grade)
{
    // Looks the season up by its id, so a repeated update rewrites its record instead of adding
    // another.
    const auto season = ServerLists::FindOrAdd(seasons, &SeasonData::season_id, id);
    season->season_score = rank;
    season->season_grade = grade;
}
