/*
 * Hands out two kinds of daily gifts: three meals of stamina, each with its own hours, and a chest
 * that can be opened once a day while its event runs. What has been taken is kept in the player's
 * own fields, which the handlers check and set before they give, the new day resets, and the
 * client is told.
 */
#include "families/DailyGiftAnswers.h"
#include "base/Numbers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/ClientConfigTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kMealHours = 30025, kMealStamina = 30026, kLateMealFee = 30072; // settings
constexpr char kMealsTaken[] = "everyDayVitState", kNoMealTaken[] = "0,0,0",
               kLegendChestTaken[] = "ChuanQiBaoXiangState";

ActionParam TakeMeal(Call& call)
{
    constexpr GradeType kMealRights[] = { GradeType::VitGet_1, GradeType::VitGet_2, GradeType::VitGet_3 };
    constexpr size_t kMeals = std::size(kMealRights);
    Player& player = call.Who();
    // A negative index turns into a huge one here and fails the range test below.
    const auto meal = static_cast<size_t>(call.Int("index"));
    const auto hours = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kMealHours)).value, 2);
    std::vector<int> taken = ServerText::Numbers(player.Text(kMealsTaken), ',', true);
    // A text that is too short is filled up with zeros, so the meals it lacks count as untaken.
    taken.resize(kMeals);
    const double hour = (ServerTime::Now() - ServerTime::StartOf(ServerTime::Today()).Date()).TotalHours();
    Require(meal < std::min(kMeals, hours.size()) && taken[meal] != 1 && hour >= hours[meal][0]);
    // Past its hours a meal can still be had for a fee. Were they 12 to 14, it would be refused at
    // 11.9, free at 13.5 and cost the fee from 14 on.
    if (hour >= hours[meal][1]) {
        Rewards::Take(player, { { Rewards::kPaidDiamonds, Rules::Setting(kLateMealFee) } });
    }
    taken[meal] = 1;
    player.Set(kMealsTaken, Format("{0},{1},{2}", taken[0], taken[1], taken[2]));
    const int bonus = ToInt(GradeRights::Of(player, kMealRights[meal]));
    Rewards::Present(call, { { Rewards::kStamina, Rules::Setting(kMealStamina, meal) + bonus } });
    return { { "EveryDayVitState", player.Text(kMealsTaken) } };
}

ActionParam OpenLegendChest(Call& call)
{
    constexpr int kSummonTicket = 81131;
    Player& player = call.Who();
    Require(Activities::Running(player, EEventType::EveryDayChest) && player.Int(kLegendChestTaken) == 0);
    player.Set(kLegendChestTaken, 1);
    Rewards::Present(call,
        { { Rewards::kGold, 1000 * call.realm.Draw(2, 8) }, { Rewards::kFreeDiamonds, call.realm.Draw(10, 30) },
            { kSummonTicket, 1 } });
    return { { kLegendChestTaken, 1 } };
}

void RenewDailyGifts(Player& player)
{
    player.Set(kMealsTaken, kNoMealTaken);
    player.Set(kLegendChestTaken, 0);
}

}

void AddDailyGiftAnswers(Answers& answers)
{
    answers.Add(2773, TakeMeal);
    answers.Add(2780, OpenLegendChest);
    answers.onNewDay += RenewDailyGifts;
    answers.onTell += [](Player& player) {
        player.Push(2773, { { "EveryDayVitState", player.Text(kMealsTaken) } });
        player.Push(2780, { { kLegendChestTaken, player.Int(kLegendChestTaken) } });
    };
}
