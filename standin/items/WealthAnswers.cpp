#include "families/WealthAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/ItemTables.h"

namespace {

/// Currencies that the snapshot has no field for.
constexpr struct {
    const char* total;
    int code;
} kPushedCoins[] = {
    { .total = "RankScore", .code = 40000 },
    { .total = "Lolipop", .code = 50000 },
    { .total = "Seed", .code = 70000 },
    { .total = "festivalMoney", .code = 80000 },
    { .total = "GuildMedalCounts", .code = 90000 },
};

void PushWealth(const Player& player)
{
    player.Push(2306, { { "Children_1", player.List("goods") } });
    for (const auto& coins : kPushedCoins) {
        if (const int64_t total = player.Number(coins.total); total > 0) {
            player.Push(2004, { { "currency_type", coins.code }, { "value", total } });
        }
    }
}

/// Whatever they came from, diamonds lie in one purse: it is the one that the screens show. The client knows two.
void ShareDiamonds(Player& player, int64_t total)
{
    player.SetAll({ { "diamond_info", total }, { "rmbdiamond", total } });
    for (const int code : { 20000, 30000 }) {
        player.Push(2004, { { "currency_type", code }, { "value", total } });
    }
}

GoodsKind SharedDiamonds()
{
    return { [](Player& player, const DataItem&, int amount) {
                ShareDiamonds(player, player.Number("rmbdiamond") + amount);
            },
        [](Player& player, const DataItem&) { return player.Number("rmbdiamond"); } };
}

/// An older save has two purses.
void JoinDiamonds(Player& player)
{
    const int64_t free = player.Number("diamond_info"), paid = player.Number("rmbdiamond");
    if (free != paid) {
        ShareDiamonds(player, free + paid);
    }
}

void GiveExperience(Player& player, const DataItem&, int amount)
{
    constexpr int kStaminaOfLevel = 20060; // a setting
    const int64_t exp = player.Add("exp", amount);
    player.Push(2045, { { "exp", exp } });
    const auto row = Rules::First<TableExp>([=](const DataExp& each) { return each.upgrade_exp > exp; });
    if (const int levels = row ? row->level - player.Level() : 0; levels > 0) {
        Rewards::Give(player, { { Rewards::kStamina, Rules::Setting(kStaminaOfLevel) * levels } });
        player.Set("level", row->level);
        player.Push(2072, { { "level", row->level } });
        player.Did(Deeds::kLevelGained, levels, row->level);
    }
}

/// A stack of everything that lies in the bag. Equipment doesn't stack.
void FillBag(Player& veteran)
{
    constexpr int kEquipment = 27, kStack = 200;
    const Answers& answers = veteran.realm.answers;
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        if (item.itemtype != kEquipment && !answers.goodsOfType.Contains(item.itemtype)
            && !answers.goodsOfItem.Contains(static_cast<int>(item.id))) {
            Rewards::Stacked().change(veteran, item, kStack);
        }
    }
}

}

void AddWealthAnswers(Answers& answers)
{
    enum ItemType { Experience = 1, Gold = 4, Diamonds = 5, PaidDiamonds = 13 };
    answers.goodsOfType[Experience] = { GiveExperience };
    answers.goodsOfType[Gold] = Rewards::Currency("money_info", 10000);
    answers.goodsOfType[Diamonds] = answers.goodsOfType[PaidDiamonds] = SharedDiamonds();
    answers.onLogin += JoinDiamonds;
    answers.onVeteran += FillBag;
    answers.onLogin += PushWealth;
}
