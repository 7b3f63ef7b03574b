/*
 * Draws prizes from a ring of cells for medals, and sells medals for diamonds. A roll checks and
 * takes its price first, then draws cell by cell and gives all the prizes together. Medals, luck
 * and the day's purchases are kept on the player, so each draw of a roll starts from the luck that
 * the draw before it left.
 */
#include "families/LuckyChestAnswers.h"

#include "features/events/wheel/LuckyChest.h"
#include "standin/Rewards.h"
#include "util/text/ServerText.h"

namespace {

void ChangeMedals(Player& player, int amount)
{
    constexpr int kMedalCode = 60000;
    player.Push(2004, { { "currency_type", kMedalCode }, { "value", player.Add("medal", amount) } });
}

/// Each miss adds to his luck, and the great prize uses it up.
size_t DrawRingCell(Player& player)
{
    constexpr int kLuckOfMiss = 4, kUsualWeight = 10;
    Ints weights(LuckyChest::kCells, kUsualWeight);
    // Cell 0 is the great prize, with weight 1 against 10 for each other cell.
    weights.front() = 1;
    const int luck = player.Int("LuckChestCounts");
    // Full luck skips the draw and makes cell 0 certain.
    const size_t cell = luck >= LuckyChest::kFullLuck ? 0 : player.realm.DrawByWeight(weights);
    player.Set("LuckChestCounts", cell == 0 ? 0 : std::min(luck + kLuckOfMiss, LuckyChest::kFullLuck));
    return cell;
}

ActionParam RollLuckyChest(Call& call)
{
    Player& player = call.Who();
    const int rolls = call.Int("counts");
    Require((rolls == 1 || rolls == 5) && player.Number("medal") >= LuckyChest::PriceOf(rolls));
    ChangeMedals(player, -LuckyChest::PriceOf(rolls));
    Rewards::Items won;
    Ints cells;
    for (int i = 0; i < rolls; ++i) {
        const size_t cell = DrawRingCell(player);
        won[LuckyChest::kRing[cell].item] += LuckyChest::kRing[cell].count;
        // Cells are counted from 1 in the answer, so cell 0 goes out as 1.
        cells.push_back(static_cast<int>(cell) + 1);
    }
    Rewards::Give(player, won);
    return { { "Children_1", Rewards::Listed(won, "item_id", "item_counts") },
        { "luck", player.Int("LuckChestCounts") }, { "resStr", ServerText::Joined(cells) } };
}

void PushMedalPurchases(Player& player)
{
    player.Push(2152, { { "todayBuyTimes", player.Int("todayBuyMedalTimes") } });
}

ActionParam SellMedals(Call& call)
{
    Player& player = call.Who();
    const int number = call.Int("times");
    // Offer 1 is open only before the day's first purchase of it, offer 2 at any time.
    Require(number == 2 || (number == 1 && player.Int("todayBuyMedalTimes") == 0));
    const LuckyChest::Offer& offer = LuckyChest::kOffers[number - 1];
    Rewards::Take(player, { { Rewards::kPaidDiamonds, offer.diamonds } });
    ChangeMedals(player, offer.medals);
    // Offer 2 adds 0, so it doesn't use up offer 1.
    return { { "todayBuyTimes", static_cast<int>(player.Add("todayBuyMedalTimes", number == 1 ? 1 : 0)) } };
}

}

void AddLuckyChestAnswers(Answers& answers)
{
    answers.Add(2146, RollLuckyChest);
    answers.Add(2152, SellMedals);
    answers.Add(2151, [](Call&) { return ActionParam { { "can_refresh_counts", 0 } }; }); // this ring never changes
    answers.onTell += PushMedalPurchases;
    // A change of 0 sends the medals without altering them.
    answers.onTell += [](Player& player) { ChangeMedals(player, 0); };
    answers.ResetDaily({ "todayBuyMedalTimes" });
}
