#include "standin/Rewards.h"

#include "protocol/FieldCodec.h"
#include "standin/Rules.h"
#include "standin/account/Stamina.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/ItemTables.h"

namespace {

enum ItemType { Experience = 1, AnimalPieces = 14, BoardPieces = 15, Stamina = 21 };

constexpr int kStaminaOfLevel = 20060; // a setting

constexpr struct {
    int itemType;
    const char* total; // of the player
    int code; // of the currency push
} kCurrencies[] = {
    { .itemType = 4, .total = "money_info", .code = 10000 },
    { .itemType = 5, .total = "diamond_info", .code = 20000 },
    { .itemType = 13, .total = "rmbdiamond", .code = 30000 },
};

void GiveExperience(Call& call, int amount)
{
    Player& player = call.Who();
    const int64_t exp = player.Add("exp", amount);
    call.Push(2045, { { "exp", exp } });
    const auto row = Rules::First<TableExp>([=](const DataExp& each) { return each.upgrade_exp > exp; });
    if (row && row->level > player.Number("level")) {
        ChangeStamina(call, Rules::Setting(kStaminaOfLevel) * static_cast<int>(row->level - player.Number("level")));
        player.Set("level", row->level);
        call.Push(2072, { { "level", row->level } });
    }
}

/// False when the player doesn't own that unit.
bool GivePieces(Call& call, const DataItem& item, int amount)
{
    const bool animal = item.itemtype == AnimalPieces;
    const char* list = animal ? "Children_1" : "boards";
    ActionParam::List units = call.Who().List(list);
    const auto unit
        = std::ranges::find_if(units, [&](const ActionParam& each) { return NumberOf(each, "typeId") == item.itemId; });
    if (unit == units.end()) {
        return false;
    }
    unit->Set("pieceCount", NumberOf(*unit, "pieceCount") + amount);
    call.Push(animal ? 2005 : 2006, { { "Children_1", ActionParam::List { *unit } } });
    call.Who().Set(list, std::move(units));
    return true;
}

void PutIntoBag(Call& call, int item, int amount)
{
    ActionParam::List goods = call.Who().List("goods");
    auto stack = std::ranges::find_if(goods, [=](const ActionParam& each) { return NumberOf(each, "ItemID") == item; });
    if (stack == goods.end()) {
        stack = goods.insert(stack, { { "UID", static_cast<int>(goods.size()) + 1 }, { "ItemID", item } });
    }
    stack->Set("Counts", std::max(NumberOf(*stack, "Counts") + amount, 0));
    call.Push(2306, { { "Children_1", ActionParam::List { *stack } } });
    call.Who().Set("goods", std::move(goods));
}

void GiveItem(Call& call, const DataItem& item, int amount)
{
    for (const auto& currency : kCurrencies) {
        if (currency.itemType == item.itemtype) {
            call.Push(
                2004, { { "currency_type", currency.code }, { "value", call.Who().Add(currency.total, amount) } });
            return;
        }
    }
    const bool pieces = item.itemtype == AnimalPieces || item.itemtype == BoardPieces;
    if (item.itemtype == Experience) {
        GiveExperience(call, amount);
    } else if (item.itemtype == Stamina) {
        ChangeStamina(call, amount);
    } else if (!pieces || !GivePieces(call, item, amount)) {
        PutIntoBag(call, static_cast<int>(item.id), amount);
    }
}

}

Rewards::Items Rewards::FromTable(const IntLists& awards, int times)
{
    constexpr int kGoldRate = 20030; // a setting
    Items items;
    for (const Ints& award : awards) {
        if (award.size() >= 2 && award[1] > 0) {
            items[award[0]] += award[1] * times * (award[0] == kGold ? Rules::Setting(kGoldRate) : 1);
        }
    }
    return items;
}

void Rewards::Give(Call& call, const Items& items)
{
    for (const auto& [id, amount] : items) {
        if (const Maybe<const DataItem> item = Rules::Find<TableItem>(id); item && amount != 0) {
            GiveItem(call, *item, amount);
        }
    }
}

void Rewards::Present(Call& call, const Items& items)
{
    ActionParam::List shown;
    for (const auto& [id, amount] : items) {
        shown.push_back({ { "id", id }, { "count", amount } });
    }
    Give(call, items);
    call.Push(2031, { { "Children_1", shown } });
}
