/*
 * Sells gift packs whose slots let the player pick one of several goods. An order checks and
 * stores the choices, and the delivery after the payment reads them back, counts the purchase and
 * returns the goods. Free packs skip the order and go straight to the delivery. What was bought
 * and chosen lives in WishPacks, which Wishes::StateOf empties when another run of the event
 * begins.
 */
#include "families/WishPackAnswers.h"

#include "standin/events/wish/Wishes.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kPackSlots = 4;

struct WishPacks {
    static constexpr auto kSavedAs = "wish packs";
    void Keep(Keeper& keep) { keep(activity, bought, choices); }
    int activity = 0;
    // The two maps count packs differently: the first pack is key 1 here and key 0 in the choices.
    std::map<int, int> bought; // by pack, from 1
    std::map<int, std::map<int, int>> choices; // by pack and slot, from 0
};

IntLists PackOptions(const DataSuperGift& pack, int slot)
{
    const auto options = TableSuperGift::Get(pack, slot);
    // A slot whose first option has fewer than two numbers counts as having no options, and
    // callers then pass over it.
    return options && !options->empty() && options->front().size() > 1 ? *options : IntLists();
}

void PushWishPacks(Player& player)
{
    const WishPacks& packs = Wishes::StateOf<WishPacks>(player);
    ActionParam::List choices;
    for (const auto& [pack, slots] : packs.choices) {
        for (const auto& [slot, index] : slots) {
            choices.push_back({ { "GiftId", pack }, { "Slot", slot }, { "Index", index } });
        }
    }
    player.Push(4012, { { "bought", Wishes::PairText(packs.bought) } });
    player.Push(4035, { { "list", choices } });
}

/// The place of the pack that a product pays for; -1 when he can't buy one with it.
int PackOnSale(Player& player, int product)
{
    const auto rows = Wishes::Rows<TableSuperGift>(player);
    const auto row = std::ranges::find(rows, product, &DataSuperGift::PurchaseID);
    if (row == rows.end()) {
        return -1;
    }
    const auto place = static_cast<int>(row - rows.begin());
    // The first number is the kind of limit and the second its size: 1 and 3 mean three a day.
    // Size 0, or none given, sets no limit.
    const int limit = (*row)->LimitNum.size() > 1 ? (*row)->LimitNum[1] : 0;
    return limit == 0 || Wishes::StateOf<WishPacks>(player).bought[place + 1] < limit ? place : -1;
}

Rewards::Items DeliverWishPack(Player& player, int product)
{
    const int place = PackOnSale(player, product);
    // A place of -1 is refused here, so a product that is unknown or sold out delivers nothing and
    // isn't counted.
    const DataSuperGift& pack = *Wishes::At(Wishes::Rows<TableSuperGift>(player), place);
    WishPacks& packs = Wishes::StateOf<WishPacks>(player);
    IntLists goods;
    for (int slot = 0; slot < kPackSlots; ++slot) {
        if (const IntLists options = PackOptions(pack, slot); !options.empty()) {
            // A slot without a stored choice reads as 0 and gives its first option. Slot 0 isn't
            // part of an order, so this is its usual case.
            goods.push_back(Wishes::At(options, packs.choices[place][slot]));
        }
    }
    ++packs.bought[place + 1];
    PushWishPacks(player);
    return Rewards::FromTable(goods);
}

ActionParam ChooseForWishPack(Call& call)
{
    const int place = call.Int("GiftId"), slot = call.Int("slot"), index = call.Int("index");
    const DataSuperGift& pack = *Wishes::At(Wishes::Rows<TableSuperGift>(call.Who()), place);
    Require(slot > 0 && index >= 0 && index < std::ssize(PackOptions(pack, slot)));
    Wishes::StateOf<WishPacks>(call.Who()).choices[place][slot] = index;
    return { { "GiftId", place }, { "slot", slot }, { "index", index } };
}

/// Keeps the choices for the payment that follows. Product 0 says that the pack is sold out.
ActionParam OrderWishPack(Call& call)
{
    const int place = call.Int("id") - 1;
    const DataSuperGift& pack = *Wishes::At(Wishes::Rows<TableSuperGift>(call.Who()), place);
    // Comparing with the place, not just with -1, also turns down a later pack that shares its
    // product with an earlier one, as the delivery would find the earlier one.
    if (PackOnSale(call.Who(), pack.PurchaseID) != place) {
        return {};
    }
    const Ints wanted = ServerText::Numbers(call.Text("itemList"));
    std::map<int, int> choices;
    for (int slot = 1; slot < kPackSlots; ++slot) {
        if (const IntLists options = PackOptions(pack, slot); !options.empty()) {
            // The list has an entry for slot 0 too, which isn't read: 0, 2, 1, 0 picks option 2
            // for slot 1 and option 1 for slot 2.
            choices[slot] = Wishes::At(wanted, slot);
            Require(choices[slot] >= 0 && choices[slot] < std::ssize(options));
        }
    }
    // Stored only after each slot has passed, and as a whole, so no choice of an earlier order
    // remains.
    Wishes::StateOf<WishPacks>(call.Who()).choices[place] = choices;
    return { { "product", pack.PurchaseID }, { "itemList", call.Text("itemList") } };
}

ActionParam TakeFreeWishPack(Call& call)
{
    const int product = call.Int("purchaseid");
    // Keeps a product with a price from being delivered without payment.
    Require(Need(Rules::Find<TableRecharge>(product)).cost <= 0);
    Rewards::Present(call, DeliverWishPack(call.Who(), product));
    return {};
}

void RenewDailyWishPacks(Player& player)
{
    constexpr int kDaily = 1;
    for (int number = 1; const DataSuperGift* pack : Wishes::Rows<TableSuperGift>(player)) {
        if (!pack->LimitNum.empty() && pack->LimitNum[0] == kDaily) {
            Wishes::StateOf<WishPacks>(player).bought.erase(number);
        }
        // Counts packs without a daily limit as well, because the number has to match the key
        // under which purchases are stored.
        ++number;
    }
}

}

void AddWishPackAnswers(Answers& answers)
{
    answers.Add(2905, TakeFreeWishPack);
    answers.Add(4010, OrderWishPack);
    answers.Add(4034, ChooseForWishPack);
    answers.products.push_back({
        .offers = [](Player& player, const Order& order) { return PackOnSale(player, order.id) >= 0; },
        .deliver = [](Player& player, const Order& order) { return DeliverWishPack(player, order.id); },
    });
    answers.onTellOpen += PushWishPacks;
    answers.onNewDay += RenewDailyWishPacks;
}
