#include "families/SmallOfferAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"

namespace {

constexpr int kGroupGiftSeconds = 7 * 86400;

struct SmallOffers {
    static constexpr auto kSavedAs = "smallOffers";
    void Keep(Keeper& keep) { keep(keep.Ahead(groupGifts, kGroupGiftSeconds), toChoose, packWeek, oneYuanDay); }
    std::map<int, DateTime> groupGifts; // when each ends
    int toChoose = 0;
    int packWeek = -1, oneYuanDay = -1; // of the last purchase
};

// --- group gifts: each opens for a week at a level

constexpr int kFirstGroupProduct = 6000;

ActionParam GroupGifts(Player& player)
{
    const SmallOffers& offers = player.State<SmallOffers>();
    std::string text;
    for (const auto& [id, end] : offers.groupGifts) {
        text += Format("{0},{1};", id, end.Ticks());
    }
    return { { "group_gift_str", text }, { "select_id", offers.toChoose } };
}

void OpenGroupGifts(Player& player)
{
    for (const DataGroupGift& row : Rules::Rows<TableGroupGift>()) {
        if (row.GropeNeed <= player.Level()) {
            player.State<SmallOffers>().groupGifts.try_emplace(
                static_cast<int>(row.id), ServerTime::Now().AddSeconds(kGroupGiftSeconds));
        }
    }
    player.Push(2150, GroupGifts(player));
}

bool IsGroupGiftOffered(Player& player, const Order& order)
{
    const SmallOffers& offers = player.State<SmallOffers>();
    const auto gift = offers.groupGifts.find(order.id - kFirstGroupProduct);
    return offers.toChoose == 0 && gift != offers.groupGifts.end() && ServerTime::Now() < gift->second;
}

Rewards::Items DeliverGroupGift(Player& player, const Order& order)
{
    SmallOffers& offers = player.State<SmallOffers>();
    offers.toChoose = order.id - kFirstGroupProduct;
    offers.groupGifts[offers.toChoose] = DateTime();
    player.Push(2150, GroupGifts(player));
    return Rewards::FromTable({ { Rewards::kGold, Rules::Find<TableGroupGift>(offers.toChoose)->awardBanana } });
}

ActionParam ChooseOfGroupGift(Call& call)
{
    SmallOffers& offers = call.Who().State<SmallOffers>();
    const DataGroupGift& row = Need(Rules::Find<TableGroupGift>(offers.toChoose));
    const IntLists choices { row.item1, row.item2, row.item3, row.item4, row.item5 };
    const auto index = static_cast<size_t>(call.Int("select_index"));
    Require(call.Int("select_id") == offers.toChoose && index < choices.size());
    offers.toChoose = 0;
    Rewards::Present(call, Rewards::FromTable({ choices[index] }));
    return GroupGifts(call.Who());
}

// --- the weekend's pack, and the day's offer for one yuan

constexpr int kWeekendPack = 7101, kOneYuanPack = 30001;

bool IsWeekendPackOffered(Player& player)
{
    constexpr int kSaturday = 5;
    return ServerTime::Today() % 7 >= kSaturday && player.State<SmallOffers>().packWeek != ServerTime::Today() / 7;
}

void PushWeekendPack(Player& player)
{
    const DateTime end = ServerTime::StartOf((ServerTime::Today() / 7 + 1) * 7);
    const std::string pack
        = Format("12#周末出远门，带上这一包。#70%#0#旅途补给包#80004,120;80002,120;81131,2#0#{0}#{1}", end.Ticks(),
            kWeekendPack);
    player.Push(2155, { { "giftPack", IsWeekendPackOffered(player) ? pack : "" } });
}

Rewards::Items DeliverWeekendPack(Player& player, const Order&)
{
    player.State<SmallOffers>().packWeek = ServerTime::Today() / 7;
    PushWeekendPack(player);
    return { { Rewards::kPaidDiamonds, 120 }, { Rewards::kStamina, 120 }, { 81131, 2 } };
}

bool IsOneYuanPackOffered(Player& player) { return player.State<SmallOffers>().oneYuanDay != ServerTime::Today(); }

void PushOneYuanPack(Player& player)
{
    constexpr int kOfferState = 1001; // among the currencies
    player.Push(2004, { { "currency_type", kOfferState }, { "value", int(IsOneYuanPackOffered(player)) } });
}

Rewards::Items DeliverOneYuanPack(Player& player, const Order&)
{
    player.State<SmallOffers>().oneYuanDay = ServerTime::Today();
    PushOneYuanPack(player);
    return { { Rewards::kPaidDiamonds, 30 }, { Rewards::kGold, 10000 }, { Rewards::kStamina, 30 } };
}

// --- gold and items for diamonds: rows of the recharge table that are sold as the shop's

bool IsSoldForDiamonds(Call& call)
{
    const auto row = Rules::Find<TableRecharge>(call.Int("id"));
    return row && (row->type == 4 || row->type == 9);
}

ActionParam SellForDiamonds(Call& call)
{
    const DataShopItem& row = Need(Rules::Find<TableShopItem>(call.Int("id")));
    Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, row.price } });
    Rewards::Present(call, { { row.item_id, row.number.at(0) } });
    call.Who().Did(Deeds::kBought, 1, row.item_id);
    return {};
}

}

void AddSmallOfferAnswers(Answers& answers)
{
    answers.Add(2150, ChooseOfGroupGift);
    answers.products.push_back({ IsGroupGiftOffered, DeliverGroupGift });
    answers.onTellOpen += OpenGroupGifts;

    answers.Add(2156, [](Call& call) -> ActionParam {
        return { { "RESULT", call.Int("index") == 0 && IsWeekendPackOffered(call.Who()) ? "SUCCESS" : "FAIL" } };
    });
    answers.products.push_back(
        { [](Player& player, const Order& order) { return order.id == kWeekendPack && IsWeekendPackOffered(player); },
            DeliverWeekendPack });
    answers.onTell += PushWeekendPack;

    answers.products.push_back(
        { [](Player& player, const Order& order) { return order.id == kOneYuanPack && IsOneYuanPackOffered(player); },
            DeliverOneYuanPack });
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        snapshot.Set("one_yuan_pay_state", int(IsOneYuanPackOffered(player)));
    };
    answers.onTell += PushOneYuanPack;
    answers.AddWhen(2007, IsSoldForDiamonds, SellForDiamonds);
}
