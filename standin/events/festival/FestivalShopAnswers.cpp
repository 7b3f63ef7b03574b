/*
 * Sells festival goods against daily limits and adds up the coins spent, which earn a head frame
 * once they reach a set sum. Buying and taking the frame share one action, in which id 0 asks for
 * the frame. The counts by row start anew each day, while the sum goes on from day to day.
 */
#include "families/FestivalShopAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/events/EEventType.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kFestivalCoins = 80000;
constexpr auto kCoinsSpent = "FestivalMoneySumUse"; // negative once its award is taken

struct FestivalPurchases {
    static constexpr auto kSavedAs = "festivalShop";
    void Keep(Keeper& keep) { keep(today); }
    std::map<int, int> today; // by row
};

ActionParam FestivalShopState(Player& player, int won = 0)
{
    // Two purchases of row 7 become "7,2;".
    std::string bought;
    for (const auto& [row, count] : player.State<FestivalPurchases>().today) {
        bought += Format("{0},{1};", row, count);
    }
    return { { "buy_festival_shop_str", bought }, { "festival_use", player.Int(kCoinsSpent) },
        { "award_festival_money_count", won } };
}

/// Who has it already, as it comes with a league too, gets coins.
ActionParam TakeFestivalFrame(Call& call)
{
    constexpr int kHeadFrames = 11, kNeeded = 10072, kFrame = 10075; // a type of items; two settings
    constexpr int kCoinsInstead = 100;
    const auto& frame = Need(Rules::First<TableItem>(
        [](const DataItem& item) { return item.itemtype == kHeadFrames && item.itemId == Rules::Setting(kFrame); }));
    // Once the sum is -1 it fails this check, so the frame can't be taken twice as long as the
    // needed sum isn't negative.
    Require(call.Who().Int(kCoinsSpent) >= Rules::Setting(kNeeded));
    call.Who().Set(kCoinsSpent, -1);
    // Has to be asked before the frame is given, or he would seem to own it already.
    const bool owned = call.Who().Record("headFrames", "id", frame.itemId) != nullptr;
    const int item = owned ? kFestivalCoins : static_cast<int>(frame.id), count = owned ? kCoinsInstead : 1;
    Rewards::Give(call.Who(), { { item, count } });
    // Reports the coins that replace the frame, or 0 when he got the frame itself.
    return FestivalShopState(call.Who(), owned ? count : 0);
}

/// Festival coins among the goods are a lucky bag: it holds up to so many.
ActionParam BuyFestivalGoods(Call& call)
{
    Player& player = call.Who();
    const int id = call.Int("id"), count = call.Int("counts");
    Require(Activities::Running(player, EEventType::Festival));
    if (id == 0) {
        return TakeFestivalFrame(call);
    }
    const auto& row = Need(Rules::Find<TableEventFestivalShop>(id));
    int& bought = player.State<FestivalPurchases>().today[id];
    // The limit is for the day: with 5 allowed and 3 bought, 2 more pass and 3 are refused.
    Require(count > 0 && count <= row.everyDayNumber - bought);
    Rewards::Take(player, { { kFestivalCoins, row.fee * count } });
    bought += count;
    // Without this check a purchase for 50 would turn -1 into 49, and the frame could be earned
    // again.
    if (player.Int(kCoinsSpent) >= 0) {
        player.Add(kCoinsSpent, row.fee * count);
    }
    player.Did(Deeds::kBought, count, row.itemDetail.at(0));
    if (row.itemDetail.at(0) != kFestivalCoins) {
        Rewards::Present(call, Rewards::FromTable({ row.itemDetail }, count));
        return FestivalShopState(player);
    }
    // One draw covers the whole purchase: 3 bags of up to 200 give between 3 and 600 coins, so a
    // bag is worth at least one.
    const int won = call.realm.Draw(count, count * row.itemDetail.at(1));
    Rewards::Give(player, { { kFestivalCoins, won } });
    // What he won travels with the reply, as these coins are given without Present.
    return FestivalShopState(player, won);
}

void TellFestivalPurchases(Player& player) { player.Push(2148, FestivalShopState(player)); }

}

void AddFestivalShopAnswers(Answers& answers)
{
    answers.Add(2148, BuyFestivalGoods);
    // The sample game has no awards for time online and none for books.
    answers.Add(2149, [](Call& call) { return FestivalShopState(call.Who()); });
    answers.Accept({ 2618 });
    answers.goodsOfItem[kFestivalCoins] = Rewards::Currency("festivalMoney", kFestivalCoins);
    answers.onTellOpen += TellFestivalPurchases;
    // Clears the counts but not the coins spent, which lead up to the frame over several days.
    answers.onNewDay += [](Player& player) { player.State<FestivalPurchases>().today.clear(); };
}
