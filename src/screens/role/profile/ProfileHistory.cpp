/*
 * Shows a player's ranked record on one profile page, from the display data the profile window
 * holds. RefreshHistoryUI fills two grade cards, one for the present and one for the best score,
 * then the totals and the list of past seasons. Star counts all go through StarsOfScore.
 */
#include "screens/role/profile/ProfileHistory.h"

#include "core/player/RankRecords.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"

namespace {

std::string StarsOfScore(int score)
{
    return Format("x{0}", TableChampionConfig::Instance().GetStarCountByScore(score));
}

// The icon and stars follow from the score, while the name follows from the grade, so both
// arguments must describe the same moment.
void ShowGradeCard(View card, int grade, int score)
{
    card["cupicon"].Picture(Util::GetIconByScore(score));
    card["LB_Cup"].Text(GradeLook::Name(grade));
    card["Num_Star"].Text(StarsOfScore(score));
}

}

void ProfileHistory::RefreshHistoryUI()
{
    constexpr int kNone = 10191; // language text
    const PlayerDisplayInfo& info = Info();
    ShowGradeCard(Ui("FR_Now"), info.grade_id, info.score_normal);
    ShowGradeCard(Ui("FR_History"), GradeLook::OfScore(info.score_best), info.score_best);

    const auto favourite = TableAnimals::Instance()[info.favorite_animal_id];
    Ui("Num_MaxStreak/LB_Num").Number(info.winStreak_max);
    // Widened before the addition, so that a large sum is formed in 64 bits.
    Ui("Num_Rank/LB_Num").Number(int64_t { info.sum_win } + info.sum_lose);
    Ui("Num_Win/LB_Num").Number(info.sum_win);
    Ui("Num_WinningStreak/LB_Num").Number(info.winStreak_cur);
    Ui("Num_Liked/LB_Num").Number(info.popularity);
    Ui("Num_Favourite/LB_Num").Text(favourite ? Kit::Words(favourite->name_id) : Kit::Words(kNone));

    // Reversed copy: seasons held as 1, 2, 3 are listed as S3, S2, S1.
    const std::vector newestFirst(info.role_seasons.rbegin(), info.role_seasons.rend());
    Kit::Fill(Ui("Seasons"), newestFirst, [](View cell, const Ptr<PlayerScores::SeasonData>& season) {
        cell["SP_Icon"].Picture(GradeLook::Cup(season->season_grade));
        cell["LB_Season"].Text(Format("S{0}", season->season_id));
        cell["LB_Num"].Text(StarsOfScore(season->season_score));
    });
    Kit::ScrollTo(Ui("Seasons"));
}
