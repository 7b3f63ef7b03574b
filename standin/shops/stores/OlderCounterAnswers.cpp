/*
 * Answers three requests: a purchase of pieces for a drawn animal, the choice of a gift, and a
 * purchase of VIP goods. AddOlderCounterAnswers ties the handlers to their message numbers. Both
 * purchases go through Stores, which takes the price before it hands out the goods. The VIP goods
 * also use its daily counters, so their reply is built after the sale.
 */
#include "families/OlderCounterAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/ShopSettings.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/shops/stores/Stores.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "util/text/ServerText.h"

// What the protocol still has of shops that no screen shows any more.

namespace {

/// Its price is the server's, whatever the request says.
ActionParam BuyChestOfPieces(Call& call)
{
    constexpr int kPieces = 5;
    const auto animals = Rules::Rows<TableAnimals>();
    // Draw starts at 1 and indexes start at 0: with 3 rows it gives 1 to 3, which become 0 to 2.
    const auto animal
        = static_cast<int>(animals[static_cast<size_t>(call.realm.Draw(1, static_cast<int>(animals.size())) - 1)].id);
    Stores::Sell(call, { { EShopItemType::PieceItem(true, animal), kPieces } },
        { { Rewards::kPaidDiamonds, GameDefines::SUPER_CHEST_COST } });
    const ActionParam drawn { { "item_id", animal }, { "item_type", int { EShopItemType::actor } },
        { "count", kPieces } };
    // Raised after the sale, so a refused purchase doesn't count.
    return { { "buy_normal_times", static_cast<int>(call.Who().Add("chestsOfPieces", 1)) },
        { "Children_1", ActionParam::List { drawn } } };
}

/// One of those on the shelf, while the day's gift hasn't been taken.
ActionParam ChooseShopGift(Call& call)
{
    Player& player = call.Who();
    const int id = call.Int("id");
    // The id has to be on the player's own list, and a stored id of 0 closes the choice. Until
    // then he may choose again, since the new id is above 0 too.
    Require(id > 0 && player.Int("current_gift_id") > 0
        && std::ranges::count(ServerText::Numbers(player.Text("gift_id_str")), id) > 0);
    player.Set("current_gift_id", id);
    return { { "current_gift_id", id }, { "lastChooseGiftTime", ServerTime::Now().Ticks() } };
}

Ints VipGoodsLimit(const DataVIPShop& row) { return { 1, row.dailyLimit }; }

ActionParam BuyVipGoods(Call& call)
{
    static const std::map<uint32_t, Ints> kGoods // the table has only their names
        = { { 1, { 81112, 200 } }, { 2, { 81131, 1 } }, { 3, { Rewards::kStamina, 120 } } };
    const auto& row = Need(Rules::Find<TableVIPShop>(call.Int("id")));
    // A row in the table but not in kGoods is refused here, before anything is paid.
    Require(kGoods.contains(row.id));
    Stores::SellRow(call, Stores::kVipGoods, row.id, VipGoodsLimit(row), { kGoods.at(row.id) },
        { { Rewards::kPaidDiamonds, row.price } }, 1);
    std::vector<std::string> states;
    for (const DataVIPShop& each : Rules::Rows<TableVIPShop>()) {
        const int bought = Stores::Bought(call.Who(), Stores::kVipGoods, each.id, VipGoodsLimit(each));
        states.push_back(R"({"key":)" + ToText(each.id) + R"(,"value":)" + ToText(bought) + "}");
    }
    return { { "VIPShopState", "[" + Text::Join(states, ",") + "]" } };
}

}

void AddOlderCounterAnswers(Answers& answers)
{
    answers.Add(2047, BuyChestOfPieces);
    answers.Add(2099, ChooseShopGift);
    answers.Add(2185, BuyVipGoods);
    answers.Accept({ 2639 }); // no treasure shop ever runs here
}
