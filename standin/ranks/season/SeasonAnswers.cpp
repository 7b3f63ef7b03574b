#include "families/SeasonAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/season/Seasons.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/ranks/GradeTables.h"

namespace {

struct SeasonStanding {
    static constexpr auto kSavedAs = "season";
    void Keep(Keeper& keep)
    {
        keep(season, before, after, gold, diamonds, untoldScore, untoldDetails, reportedWins, reportedLosses, ended);
    }

    bool Waits() const { return before > 0; }

    int season = 0; // the one that his score belongs to
    int before = 0, after = 0, gold = 0, diamonds = 0; // the report; it waits until its reward is taken
    int untoldScore = 0; // for his next login
    std::string untoldDetails;
    int reportedWins = 0, reportedLosses = 0; // of the years before
    int ended = 0; // the last that has: an evening with a wrong date ends none twice
};

const DataChampionConfig& GradeAt(int score)
{
    const auto grade
        = Rules::First<TableChampionConfig>([=](const auto& row) { return score < row.score_group_refer; });
    return grade ? *grade : Rules::Rows<TableChampionConfig>().back();
}

ActionParam SeasonReport(const Player& player)
{
    const SeasonStanding& own = player.State<SeasonStanding>();
    const std::string report = Format("{0},{1};{2},{3}|{4}|{5}", Rewards::kPaidDiamonds, own.diamonds, Rewards::kGold,
        own.gold, own.before, own.after);
    return { { "reportStr", own.Waits() ? report : "" } };
}

/// Wins, their share in percent, the longest streak and the favourite animal.
std::string ReportYear(Player& player)
{
    const DuelRecord& record = player.State<DuelRecord>();
    SeasonStanding& own = player.State<SeasonStanding>();
    const int wins = record.rankedWins - std::exchange(own.reportedWins, record.rankedWins);
    const int losses = record.rankedLosses - std::exchange(own.reportedLosses, record.rankedLosses);
    return Format("{0},{1},{2},{3}", wins, 100 * wins / std::max(wins + losses, 1), player.Int("max_win_streak"),
        player.Int("favoriteAnimalID"));
}

/// A fifth of the score goes. The reward adds to one that hasn't been taken.
void EndSeason(Player& player, int season)
{
    constexpr int kScoreOfStar = 100;
    SeasonStanding& own = player.State<SeasonStanding>();
    own.untoldScore = own.before = player.Int("score_normal");
    own.after = own.before * 4 / 5 / kScoreOfStar * kScoreOfStar;
    own.untoldDetails = Seasons::YearOf(season) < Seasons::YearOf(Seasons::Running()) ? ReportYear(player) : "";
    const DataChampionConfig& grade = GradeAt(own.before);
    own.gold += grade.season_banana_add * Seasons::kGoldOfBanana;
    own.diamonds += grade.season_diamond_add;

    ActionParam::List& past = player.Records("Children_3");
    past.push_back(
        { { "season_id", static_cast<int>(past.size()) + 1 }, { "rank", own.before }, // the client counts its stars
            { "grade", static_cast<int>(grade.id) } });
    player.SetAll({ { "score_normal", own.after }, { "grade_id", static_cast<int>(GradeAt(own.after).id) } });
    DuelRecord::Push(player);
    player.Push(2770, SeasonReport(player));
}

/// The invented keep their scores: they don't play to win them back.
void FollowSeasons(Player& player)
{
    SeasonStanding& own = player.State<SeasonStanding>();
    const int last = std::exchange(own.season, Seasons::Running());
    if (own.ended == 0) {
        own.ended = (last > 0 ? last : own.season) - 1;
    }
    if (last > own.ended && last < own.season && !player.IsInvented() && player.Int("score_normal") > 0) {
        own.ended = last;
        EndSeason(player, last);
    }
}

ActionParam TakeSeasonReward(Call& call)
{
    SeasonStanding& own = call.Who().State<SeasonStanding>();
    Require(own.Waits());
    own.before = 0;
    Rewards::Present(call,
        { { Rewards::kPaidDiamonds, std::exchange(own.diamonds, 0) }, { Rewards::kGold, std::exchange(own.gold, 0) } });
    return SeasonReport(call.Who());
}

}

void AddSeasonAnswers(Answers& answers)
{
    answers.Add(2770, TakeSeasonReward);
    answers.onNewPlayer += FollowSeasons;
    answers.onNewDay += FollowSeasons;
    answers.onTell += [](Player& player) { player.Push(2770, SeasonReport(player)); };
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        SeasonStanding& own = player.State<SeasonStanding>();
        snapshot.Set("last_season_score", std::exchange(own.untoldScore, 0));
        snapshot.Set("last_big_season_details", std::exchange(own.untoldDetails, {}));
    };
}
