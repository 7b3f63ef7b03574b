/*
 * Turns a score into what the player sees of his rank, the grade, cup and stars, and works out the
 * dates of the season. Scores lead to a grade through OfScore, and the lookups by id go through
 * GradeRow, where a missing row yields an empty text or no star places. SeasonEnd also writes to
 * the shared player data.
 */
#include "screens/versus/ranked/GradeLook.h"

#include "core/player/PlayerScores.h"
#include "tables/ranks/GradeTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"

namespace {

constexpr int kSeasonDays = 14;

Maybe<const DataChampionConfig> GradeRow(int id)
{
    return TableChampionConfig::Instance().GetData(static_cast<uint32_t>(id));
}

}

std::string GradeLook::Name(int gradeId)
{
    return GradeRow(gradeId) ? Kit::Words(GradeRow(gradeId)->grade_name_id) : "";
}

std::string GradeLook::Cup(int gradeId) { return GradeRow(gradeId) ? GradeRow(gradeId)->grade_cup_icon : ""; }

int GradeLook::OfScore(int score)
{
    const auto grade = TableChampionConfig::Instance().GetGradeByScore(score);
    // 0 stands for a score without a grade.
    return grade ? static_cast<int>(grade->id) : 0;
}

void GradeLook::ShowStars(View stars, int score)
{
    const auto grade = GradeRow(OfScore(score));
    const int places = grade ? std::max(grade->group_star_count, 0) : 0;
    const int lit = TableChampionConfig::Instance().GetStarCountByScore(score);
    // A grade with five places and three stars lights the first three of five. A grade without
    // places shows "x3" instead, and the row of places is hidden.
    stars["FR_KingStar"].Show(places == 0)["LB_StarCount"].Text(Format("x{0}", lit));
    Kit::FillRows(
        stars["parent"].Show(places > 0), places, [lit](View place, int index) { place["SP_Star"].Show(index < lit); });
}

void GradeLook::ShowCupAndStars(View view, int score)
{
    view["SP_icon"].Picture(Util::GetIconByScore(score));
    ShowStars(view, score);
}

DateTime GradeLook::SeasonEnd()
{
    // A reference, so the advanced date is stored and later calls start from it. With an end of 1
    // May and today 20 May it moves to 15 and then 29 May. An unset date is left alone, which also
    // keeps the loop from counting up from the beginning of time.
    DateTime& end = PlayerScores::Instance().SeasonEndTime;
    while (end != DateTime() && Util::GetCurrentDateTime() > end) {
        end = end.AddDays(kSeasonDays);
    }
    return end;
}

void GradeLook::ShowSeasonDates(View label)
{
    constexpr int kFromTo = 530459;
    const DateTime end = SeasonEnd();
    if (label.Show(end != DateTime()).Shown()) {
        const DateTime first = end.AddDays(-kSeasonDays);
        // The end itself is the first moment after the season, so the last day is the one before:
        // an end on 29 May gives 15 to 28 May, fourteen days in all.
        const DateTime last = end.AddDays(-1);
        label.Text(Kit::Words(kFromTo, first.Month(), first.Day(), last.Month(), last.Day()));
    }
}
