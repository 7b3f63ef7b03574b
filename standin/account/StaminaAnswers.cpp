/*
 * Keeps a player's stamina, which returns with time, is bought with diamonds and is spent on
 * stages. No timer runs: Recover works out from `lastVitTime` what has come back, so it must run
 * before the total is changed or read. ChangeStamina does this and then pushes the result; the
 * item handlers registered at the end lead rewards through it.
 */
#include "families/StaminaAnswers.h"
#include "standin/Answers.h"
#include "standin/Openings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/VipTables.h"
#include "util/goods/Prices.h"

namespace {

constexpr int kPrices = 20057, kBought = 20059, kMost = 20061, kStageCosts = 20062, kSecondsEach = 30041; // settings

int64_t Most(const Player& player)
{
    // Levels below the opening count as 0 and don't lower the base.
    const int64_t levels = std::max(player.Level() - OpeningLevel(UnLockType::PVEBattle), 0);
    return Rules::Setting(kMost) + Rules::Setting(kMost, 1) * levels
        + ToInt(GradeRights::Of(player, GradeType::VitMax));
}

/// A point comes back every few minutes, up to what the player's level allows.
void Recover(Player& player)
{
    const int64_t now = ServerTime::Now().Ticks();
    const int64_t each = std::max(Rules::Setting(kSecondsEach), 1) * TimeSpan::kTicksPerSecond;
    // A total above the limit gives 0 here, so nothing is cut off.
    const int64_t missing = std::max<int64_t>(Most(player) - player.Number("vitCount"), 0);
    const int64_t since = ServerTime::NotLater(DateTime(player.Number("lastVitTime"))).Ticks();
    const int64_t back = std::clamp<int64_t>((now - since) / each, 0, missing);
    player.Add("vitCount", back);
    // The unused part of an interval is kept: with 300 seconds each, 700 seconds give 2 points and
    // move the time on by 600. At the limit the clock restarts from now, so time spent full isn't
    // saved up.
    player.Set("lastVitTime", back == missing ? now : since + back * each);
}

/// The client learns the total in no other way than by this push.
void ChangeStamina(Player& player, int change)
{
    Recover(player);
    player.Push(2605,
        { { "vitCount", player.Add("vitCount", change) }, { "vitBoughtCount", player.Number("vitBoughtCount") },
            { "lastVitTime", player.Number("lastVitTime") } });
}

ActionParam Buy(Call& call)
{
    Player& player = call.Who();
    const auto bought = player.Number("vitBoughtCount");
    const auto vip
        = Rules::First<TableVIPNew>([&](const DataVIPNew& row) { return row.level == Payments::VipLevel(player); });
    const int price = Prices::Rising(Rules::Settings(kPrices), bought);
    // TryTake stands last, so diamonds are taken only once the VIP row exists and its limit isn't
    // reached.
    if (!vip || bought >= vip->value3 || !Rewards::TryTake(player, { { Rewards::kPaidDiamonds, price } })) {
        return { { "bought", 0 } };
    }
    player.Add("vitBoughtCount", 1);
    Rewards::Give(player, { { Rewards::kStamina, Rules::Setting(kBought) } });
    player.Did(Deeds::kStaminaBought);
    return { { "bought", 1 } };
}

/// After a won stage of type 1 or 2; any other type only asks what has come back.
ActionParam Spend(Call& call)
{
    const int type = call.Int("type");
    // Type 1 reads entry 0 of the setting and type 2 entry 1. A cost of 0 still recovers and
    // pushes the total.
    const int cost = type == 1 || type == 2 ? Rules::Setting(kStageCosts, static_cast<size_t>(type - 1)) : 0;
    ChangeStamina(call.Who(), -cost);
    call.Who().Did(Deeds::kSpent, cost, Rewards::kStamina);
    return {};
}

}

void AddStaminaAnswers(Answers& answers)
{
    answers.Add(2606, Buy);
    answers.Add(2607, Spend);
    answers.goodsOfItem[Rewards::kStamina] = {
        .change = [](Player& player, const DataItem&, int amount) { ChangeStamina(player, amount); },
        .count =
            [](Player& player, const DataItem&) {
                Recover(player);
                return player.Number("vitCount");
            },
    };
    // A change of 0 serves to recover and push.
    answers.onTell += [](Player& player) { ChangeStamina(player, 0); };
    answers.onVeteran += [](Player& player) { player.Set("vitCount", Most(player)); };
    answers.ResetDaily({ "vitBoughtCount" });
}
