#include "families/WealthAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/Stacks.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"

namespace {

void TellDiamonds(const Player& player)
{
    for (const int code : { 20000, 30000 }) { // the client knows two purses
        player.Push(2004, { { "currency_type", code }, { "value", player.Number("rmbdiamond") } });
    }
}

/// What he brings along is no gain.
void TellHeldGoods(Player& player)
{
    ActionParam::List goods = player.List("goods");
    for (ActionParam& stack : goods) {
        stack.Set("isEnter", 1);
    }
    player.Push(2306, { { "Children_1", std::move(goods) } });
}

void PushWealth(const Player& player)
{
    player.Push(2306, { { "Children_1", player.List("goods") } });
    TellDiamonds(player);
    for (const Dict<int, GoodsKind>* kinds : { &player.realm.answers.goodsOfType, &player.realm.answers.goodsOfItem }) {
        for (const auto& [id, kind] : *kinds) {
            if (kind.tell) {
                kind.tell(player);
            }
        }
    }
}

/// Whatever they came from, diamonds lie in one purse: it is the one that the screens show.
void ShareDiamonds(Player& player, int64_t total)
{
    player.SetAll({ { "diamond_info", total }, { "rmbdiamond", total } });
    TellDiamonds(player);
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

/// No shop or box gives such a gem, and some of the tenth grade make a team twice as strong.
bool IsCompounded(const DataItem& item)
{
    constexpr int kGem = 46, kHighestGiven = 3;
    return item.itemtype == kGem && Need(Rules::Find<TableGemProperty>(item.itemId)).grade > kHighestGiven;
}

/// A stack of everything that lies in the bag. Equipment doesn't stack.
void FillBag(Player& veteran)
{
    constexpr int kEquipment = 27, kStack = 200;
    const Answers& answers = veteran.realm.answers;
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        if (item.itemtype != kEquipment && !IsCompounded(item) && !answers.goodsOfType.Contains(item.itemtype)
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
    answers.OnDeed(Deeds::kLevelGained) += GiveForOpened;
    answers.onLogin += Stacks::DropEmpty;
    answers.onLogin += TellHeldGoods;
    answers.onLogin += JoinDiamonds;
    answers.onLogin += RaiseLevel; // an older save may lack the last levels
    answers.onVeteran += FillBag;
    answers.onTell += PushWealth;
    answers.onAnswered[9998] += [](Call& call) {
        call.Push(2045, { { "exp", call.Who().Number("exp") } });
        call.Push(2072, { { "level", call.Who().Level() } });
    };
}
