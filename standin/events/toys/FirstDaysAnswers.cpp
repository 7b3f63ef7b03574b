/*
 * Signs the player in for the next of his first days, once a day and only while the event runs,
 * and presents that day's award. The progress lies in three player values: the days signed, a mark
 * for today that is cleared daily, and the turn that picks the rows.
 */
#include "families/FirstDaysAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/events/SigninTables.h"

namespace {

// They go out with the state of all sign-ins, which follows every signing.
constexpr auto kFirstDaysSigned = "CumulativeSigninTimes", kFirstDayToday = "IsCumulativeSigninToday",
               kFirstDaysTurn = "CumulativeSigninTurn";

ActionParam SignFirstDay(Call& call)
{
    Player& player = call.Who();
    Require(player.Int(kFirstDayToday) == 0 && Activities::Running(player, EEventType::SevenSign));
    // With 3 days signed this looks for day 4 of the turn. After the last day there is no such
    // row.
    const auto& day = Need(Rules::First<TableCumulativeSignin>([&](const DataCumulativeSignin& row) {
        return row.turn == player.Int(kFirstDaysTurn) && row.day == player.Int(kFirstDaysSigned) + 1;
    }));
    player.Set(kFirstDaysSigned, day.day);
    player.Set(kFirstDayToday, 1);
    Rewards::Present(call, Rewards::FromTable({ day.awardList }));
    return { { "isSuccess", 1 }, { "first7daySigninNumber", day.day } };
}

}

void AddFirstDaysAnswers(Answers& answers)
{
    constexpr int kCumulative = 2;
    answers.AddWhen(2022, [](Call& call) { return call.Int("signinType") == kCumulative; }, SignFirstDay);
    answers.ResetDaily({ kFirstDayToday });
    answers.onNewPlayer += [](Player& player) { player.Set(kFirstDaysTurn, 1); };
    answers.onVeteran += [](Player& player) {
        constexpr int kDays = 7;
        // Leaves today open: on day 5 of his life 4 days count as signed, and from day 8 on all 7
        // do.
        player.Set(kFirstDaysSigned, std::min(player.DayOfLife() - 1, kDays));
    };
}
