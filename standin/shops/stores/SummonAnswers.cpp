/*
 * Draws heroes for tickets and prizes for prayer coins. BuyHeroTickets sells the tickets that
 * SummonHeroes spends; Pray first stores a wish and later draws, with DrawPrayer bending the
 * chances towards it. The counters behind both draws are saved with the player and last from one
 * request to the next. Payment is taken before anything is drawn.
 */
#include "families/SummonAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Rules.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/stores/Stores.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ChestTables.h"
#include "tables/shops/VipTables.h"

namespace {

// Summoning heroes

const DataVIPNew& VipRow(const Player& player)
{
    return Need(Rules::First<TableVIPNew>([&](const auto& each) { return each.level == player.Int("VIPLevelNew"); }));
}

/// The better a hero, the rarer.
const DataAnimals& DrawHero(Realm& realm)
{
    constexpr int kBeyondBest = 10;
    const auto animals = Rules::Rows<TableAnimals>();
    std::vector<int> weights;
    for (const DataAnimals& each : animals) {
        const bool drawn = static_cast<int>(each.id) > GameDefines::_infiniteID && each.item_id > 0
            && (each.unlock_type == 1 || each.unlock_type == 2);
        // Weights halve with quality: 128 for quality 3, 64 for 4. The clamp keeps the shift
        // between 0 and 10, so a hero above quality 10 still weighs 1. Excluded rows get 0 instead
        // of being skipped, as the drawn index must fit the table.
        weights.push_back(drawn ? 1 << std::clamp(kBeyondBest - each.quality, 0, kBeyondBest) : 0);
    }
    return animals[realm.DrawByWeight(weights)];
}

ActionParam SummonHeroes(Call& call)
{
    constexpr int kGuaranteedAt = 30, kOneWholeIn = 12, kFewPieces = 5;
    Player& player = call.Who();
    const int count = call.Int("count");
    Require(count == 1 || count == ShopPrices::kSeveralHeroes);
    Rewards::Take(player, { { GameDefines::HeroCallItemId, count } });
    ActionParam::List awards;
    Rewards::Items items;
    for (int i = 0; i < count; ++i) {
        const DataAnimals& hero = DrawHero(call.realm);
        const auto type = static_cast<int>(hero.id);
        // The 30th draw since the last guaranteed one is sure to bring a whole hero. A lucky one
        // in 12 doesn't reset the counter.
        const bool guaranteed = player.Add("heroChestCounter", 1) >= kGuaranteedAt;
        const bool whole = guaranteed || call.realm.Draw(1, kOneWholeIn) == 1;
        // A whole hero is given as one item, but the reply reports the pieces needed to combine
        // him. Otherwise 5 or 10 pieces are both given and reported.
        const int pieces = whole ? hero.combine_need_num.at(0) : kFewPieces * call.realm.Draw(1, 2);
        items[whole ? hero.item_id : EShopItemType::PieceItem(true, type)] += whole ? 1 : pieces;
        awards.push_back({ { "typeID", type }, { "count", pieces }, { "bAnimal", 1 } });
        // Reset inside the loop: a batch that starts at 25 gets its guaranteed hero on the fifth
        // draw, and the sixth counts as 1.
        if (guaranteed) {
            player.Set("heroChestCounter", 0);
        }
    }
    Rewards::Give(player, items);
    player.Did(Deeds::kHeroDrawn, count);
    return { { "heroChestCounter", player.Int("heroChestCounter") }, { "Children_1", awards } };
}

void PushTicketsBought(const Player& player) { player.Push(2642, { { "count", player.Int("heroChestBuyCount") } }); }

ActionParam BuyHeroTickets(Call& call)
{
    Player& player = call.Who();
    const int count = call.Int("count");
    Require(count == 1 || count == ShopPrices::kSeveralHeroes);
    const int bought = player.Int("heroChestBuyCount") + count;
    Require(bought <= VipRow(player).value13);
    // The discount is for a single ticket, so buying several leaves it unused. It is used up
    // below, after the sale has gone through.
    const float discount = count == 1 ? GradeRights::Left(player, GradeType::HeroCallDiscount) : 0;
    const auto& prices = Need(Rules::Find<TableClientConfig>(ShopPrices::kTicketSetting)).value;
    Stores::Sell(call, { { GameDefines::HeroCallItemId, count } },
        { { Rewards::kPaidDiamonds, ShopPrices::OfTickets(prices, count, discount) } });
    if (discount > 0) {
        GradeRights::Use(player, GradeType::HeroCallDiscount);
    }
    player.Set("heroChestBuyCount", bought);
    PushTicketsBought(player);
    return {};
}

// Praying

struct Prayers {
    static constexpr auto kSavedAs = "prayers";
    void Keep(Keeper& keep) { keep(dream, percent, count); }
    int dream = 0, percent = 0, count = 0;

    ActionParam Told(const ActionParam::List& drawn = {}) const
    {
        return { { "dreamId", dream }, { "percent", percent }, { "count", count }, { "group", drawn } };
    }
};

/// Every prayer brings the wished hero nearer; at 100 percent he comes.
const DataDreamChest& DrawPrayer(Realm& realm, Prayers& prayers)
{
    constexpr int kNormal = 1, kPercentOfOne = 2;
    const auto groups = Rules::Rows<TableDreamChest>();
    // At 2 percent a prayer the 50th is due, if no group with bDream came before.
    const bool due = (prayers.percent += kPercentOfOne) >= 100;
    std::vector<int> weights;
    for (const DataDreamChest& group : groups) {
        const auto id = static_cast<int>(group.id);
        // When due, just the wished group keeps its weight. Before that the normal groups and the
        // one numbered right after the wish take part too.
        const bool possible = id == prayers.dream || (!due && (group.type == kNormal || id == prayers.dream + 1));
        weights.push_back(possible ? group.weight : 0);
    }
    const DataDreamChest& drawn = groups[realm.DrawByWeight(weights)];
    if (drawn.bDream) {
        prayers.percent = 0;
    }
    ++prayers.count;
    return drawn;
}

ActionParam Pray(Call& call)
{
    Prayers& prayers = call.Who().State<Prayers>();
    Require(Need(Rules::Find<TableDreamChest>(call.Int("dreamId"))).bDream);
    // Handle 0 stores the wish and draws nothing; the percent reached so far stays.
    if (call.Int("handle") == 0) {
        prayers.dream = call.Int("dreamId");
        return prayers.Told();
    }
    const int count = call.Int("count");
    Require(prayers.dream == call.Int("dreamId") && (count == 1 || count == 10));
    Rewards::Take(call.Who(), { { ShopPrices::kPrayerCoins, count } });
    ActionParam::List drawn;
    IntLists prizes;
    for (int i = 0; i < count; ++i) {
        const DataDreamChest& group = DrawPrayer(call.realm, prayers);
        drawn.push_back({ { "id", static_cast<int>(group.id) } });
        prizes.push_back(group.award_weight.at(0));
    }
    Rewards::Present(call, Rewards::FromTable(prizes));
    return prayers.Told(drawn);
}

}

void AddSummonAnswers(Answers& answers)
{
    answers.Add(2771, SummonHeroes);
    answers.Add(2641, BuyHeroTickets);
    answers.Add(4006, Pray);
    answers.goodsOfItem[ShopPrices::kPrayerCoins] = Rewards::Currency("prayCoin", 1027);
    // The limit on tickets is thus a daily one. heroChestCounter isn't reset here, so progress
    // towards the guaranteed hero carries over.
    answers.ResetDaily({ "heroChestBuyCount" });
    answers.onTell += [](Player& player) {
        player.Push(4006, player.State<Prayers>().Told());
        PushTicketsBought(player);
    };
}
