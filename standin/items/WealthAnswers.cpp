#include "families/WealthAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/Stacks.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/ItemTables.h"

namespace {

constexpr int kGoldCode = 10000, kDiamondCodes[] = { 20000, 30000 };

/// Where they lie, and the client's codes for them.
constexpr struct {
    const char* total;
    int code;
} kPurses[] = {
    { .total = "money_info", .code = kGoldCode },
    { .total = "diamond_info", .code = kDiamondCodes[0] },
    { .total = "rmbdiamond", .code = kDiamondCodes[1] },
    { .total = "RankScore", .code = 40000 },
    { .total = "Lolipop", .code = 50000 },
    { .total = "medal", .code = 60000 },
    { .total = "Seed", .code = 70000 },
    { .total = "festivalMoney", .code = 80000 },
    { .total = "GuildMedalCounts", .code = 90000 },
    { .total = "MissionCoins", .code = 81160 },
    { .total = "ExchangeBox", .code = 81180 },
    { .total = "achieveCoin", .code = 1007 },
    { .total = "trialTowerCoin", .code = 1008 },
    { .total = "jadeCoin", .code = 1024 },
    { .total = "soulCoin", .code = 1025 },
    { .total = "magicCoin", .code = 1026 },
    { .total = "prayCoin", .code = 1027 },
    { .total = "hoodleCoin", .code = 1029 },
    { .total = "talentCoin", .code = 1030 },
    { .total = "luckyCoin1", .code = 1032 },
    { .total = "luckyCoin2", .code = 1033 },
    { .total = "luckyCoin3", .code = 1034 },
    { .total = "GVGGold", .code = 1041 },
};

void PushWealth(const Player& player)
{
    player.Push(2306, { { "Children_1", player.List("goods") } });
    for (const auto& purse : kPurses) {
        player.Push(2004, { { "currency_type", purse.code }, { "value", player.Number(purse.total) } });
    }
}

/// Whatever they came from, diamonds lie in one purse: it is the one that the screens show. The client knows two.
void ShareDiamonds(Player& player, int64_t total)
{
    player.SetAll({ { "diamond_info", total }, { "rmbdiamond", total } });
    for (const int code : kDiamondCodes) {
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

/// Gives him the levels that his experience is worth.
void RaiseLevel(Player& player)
{
    constexpr int kStaminaOfLevel = 20060; // a setting
    const auto rows = Rules::Rows<TableExp>();
    const auto begun = std::ranges::count_if(
        rows, [exp = player.Number("exp")](const DataExp& each) { return each.upgrade_exp <= exp; });
    const int level = static_cast<int>(begun), levels = level - player.Level();
    if (levels > 0) {
        Rewards::Give(player, { { Rewards::kStamina, Rules::Setting(kStaminaOfLevel) * levels } });
        player.Set("level", level);
        player.Push(2072, { { "level", level } });
        player.Did(Deeds::kLevelGained, levels, level);
    }
}

void GiveExperience(Player& player, const DataItem&, int amount)
{
    player.Push(2045, { { "exp", player.Add("exp", amount) } });
    RaiseLevel(player);
}

/// What comes with the functions that have opened.
void GiveForOpened(Player& player, int levels, int level)
{
    Rewards::Items gifts;
    for (const DataUnlockLevel& function : Rules::Rows<TableUnlockLevel>()) {
        if (function.unlockParam > level - levels && function.unlockParam <= level) {
            Rewards::Add(gifts, Rewards::FromTable(function.resourceList));
        }
    }
    Rewards::Give(player, gifts);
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
    answers.goodsOfType[Gold] = Rewards::Currency("money_info", kGoldCode);
    answers.goodsOfType[Diamonds] = answers.goodsOfType[PaidDiamonds] = SharedDiamonds();
    answers.OnDeed(Deeds::kLevelGained) += GiveForOpened;
    answers.onLogin += Stacks::DropEmpty;
    answers.onLogin += JoinDiamonds;
    answers.onLogin += RaiseLevel; // an older save may lack the last levels
    answers.onVeteran += FillBag;
    answers.onTell += PushWealth;
    answers.onAnswered[9998] += [](Call& call) {
        call.Push(2045, { { "exp", call.Who().Number("exp") } });
        call.Push(2072, { { "level", call.Who().Level() } });
    };
}
