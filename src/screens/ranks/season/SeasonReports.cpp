/*
 * Fills two report frames: the change of grade at a season's reset, and the figures of the annual
 * report. The first splits a text from its caller into rewards and two scores. The second rates
 * wins, win rate and streak from 0 to 5 against limits in the client's configuration, then uses
 * the sum of the three for the overall mark and for the share of players beaten.
 */
#include "screens/ranks/season/SeasonReports.h"

#include "core/player/PlayerProfile.h"
#include "net/requests/GiftRequests.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/Random.h"
#include "util/text/ServerText.h"

#include <cmath>

namespace {

// The values are row ids in the configuration table, running from 10101 to 10105, so the order of
// the names matters.
enum ReportSetting : uint32_t { kWinLimits = 10101, kRateLimits, kStreakLimits, kSumLimits, kBeatenBands };

/// `count` numbers, multiplied by `factor`; those that the setting lacks are 0.
std::vector<int> LimitsOf(ReportSetting setting, size_t count, double factor = 1)
{
    std::vector<int> limits;
    if (const auto row = TableClientConfig::Instance()[setting]) {
        for (const std::string_view part : Text::SplitViews(row->value, ',')) {
            // Rounded after the multiplication, as a decimal such as 0.55 times 100 need not give
            // exactly 55.
            limits.push_back(ToInt(std::round(NumberOr<double>(part) * factor)));
        }
    }
    // Cuts a longer setting as well, which keeps a rating at 5 or below.
    limits.resize(count);
    return limits;
}

/// From 0 to 5: the last limit that the value exceeds.
int RatingOf(int value, ReportSetting setting, double factor = 1)
{
    int rating = 0;
    for (int place = 0; const int limit : LimitsOf(setting, 5, factor)) {
        ++place;
        // With limits of 5, 10, 20, 30 and 40, a value of 12 is rated 2, and a value of 10 only 1,
        // as it must exceed the limit.
        rating = limit < value ? place : rating;
    }
    return rating;
}

/// In percent, drawn within the band of the ratings' sum.
double ShareBeaten(int ratings)
{
    constexpr int kAll = 10000; // hundredths of a percent
    std::vector<int> bands = LimitsOf(kBeatenBands, 16, 100);
    // Three ratings sum to 0 to 15, which index the 16 bands; this closing entry gives the sum of
    // 15 an upper end.
    bands.push_back(kAll);
    const int lower = bands[static_cast<size_t>(ratings)],
              upper = std::min(bands[static_cast<size_t>(ratings) + 1], kAll);
    // Bands of 50 and 60.5 percent become 5000 and 6050; a draw of 5523 is told as 55.23. If the
    // upper end is not above the lower one, the lower is taken without a draw. Each call draws
    // anew, so the share can differ between openings.
    return (lower < upper ? Util::RandomRange(lower, upper) : lower) / 100.0;
}

void ShowRated(View line, std::string_view value, int rating)
{
    line["LB_Num"].Text(value);
    Kit::ShowStars(line["FR_Grade"], rating);
}

void ShowFavourite(View frame, int id)
{
    constexpr int kNone = 10191; // language text
    // An id below 1 or without a row shows the text for none and no picture.
    const auto animal = id >= 1 ? TableAnimals::Instance()[static_cast<uint32_t>(id)] : nullptr;
    frame["LB_Favourite/LB_Num"].Text(Kit::Words(animal ? animal->name_id : kNone));
    frame["SP_AnimalIcon"].Picture(animal ? animal->icon : "");
}

}

void SeasonResetFrame::Open(std::string_view report)
{
    constexpr size_t kRewardsShown = 2;
    // The parts are the rewards, the old score and the new one: "…|900|750" shows 900 on the old
    // side and 750 on the new. `at` throws if a score is missing. The parts are views into
    // `report`, so the click handler below must not capture them.
    const std::vector<std::string_view> parts = Text::SplitViews(report, '|');
    const View frame = GetNode();
    Show();
    for (const auto& [side, part] : { std::pair("Old", 1u), std::pair("New", 2u) }) {
        const int score = NumberOr(parts.at(part));
        frame[Format("SP_GroupIcon{0}", side)].Picture(GradeLook::Cup(GradeLook::OfScore(score)));
        frame[Format("LB_Group{0}", side)].Text(GradeLook::Name(GradeLook::OfScore(score)));
        GradeLook::ShowStars(frame[Format("FR_Star{0}", side)], score);
    }
    IntLists rewards = ServerText::Entries(parts[0], 2);
    // `min` matters, since a bare `resize` would pad a shorter list with empty rewards.
    rewards.resize(std::min(rewards.size(), kRewardsShown));
    Kit::ShowItems(frame["FR_Reward"], rewards);
    // The award is requested on this tap, not when the frame opens.
    frame["LB_Continue"].Click([this] {
        Hide();
        NetManager::RequestGetSeasonAccountAward();
    });
}

void AnnualReportFrame::Open(const Figures& figures)
{
    constexpr std::string_view kMarks[] = { "D", "C", "B", "A", "S", "SS" };
    const View frame = GetNode();
    Show();
    HideOnClick({ "SP_BgMask" });
    // The win rate is a whole percentage, so the factor of 100 brings its limits to the same
    // scale: 0.55 becomes 55, which a rate of 56 exceeds.
    const int wins = RatingOf(figures.wins, kWinLimits), rate = RatingOf(figures.winRate, kRateLimits, 100),
              streak = RatingOf(figures.winStreak, kStreakLimits);
    frame["LB_Name"].Literal(PlayerProfile::Instance().Name);
    ShowRated(frame["LB_SumWin"], ToText(figures.wins), wins);
    ShowRated(frame["LB_SumRate"], Format("{0}%", figures.winRate), rate);
    ShowRated(frame["LB_BestStreak"], ToText(figures.winStreak), streak);
    ShowFavourite(frame, figures.favouriteAnimal);
    frame["LB_Defeat"].Text(Kit::Words("击败了全世界{0}%的玩家", ShareBeaten(wins + rate + streak)));
    // A rating from 0 to 5 picks one of the six marks, 0 being "D" and 5 "SS".
    frame["FR_SumGrade"].Text(kMarks[RatingOf(wins + rate + streak, kSumLimits)]);
    const int grade = GradeLook::OfScore(figures.bestScore);
    frame["LB_BestRecord"].Text(Kit::Words("最佳成绩：") + GradeLook::Name(grade));
    GradeLook::ShowStars(frame["SP_GroupIcon"].Picture(GradeLook::Cup(grade)), figures.bestScore);
}
