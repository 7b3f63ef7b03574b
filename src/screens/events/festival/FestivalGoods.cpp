/*
 * Picks the festival shop's rows and prepares their texts and icons. What is left today, the daily
 * number less the purchases and never below 0, decides in GetGroupDic which row stands for its
 * group.
 */
#include "screens/events/festival/FestivalGoods.h"

#include "core/player/PlayerEvents.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/kit/Kit.h"

std::vector<const DataEventFestivalShop*> FestivalGoods::GetGroupDic()
{
    std::vector<const DataEventFestivalShop*> shown;
    for (const DataEventFestivalShop& row : TableEventFestivalShop::Instance().Values()) {
        // A group keeps the place of its first row. With 0, 0 and 3 left the third row is shown;
        // if all are sold out, the last.
        const auto held = std::ranges::find(shown, row.group, &DataEventFestivalShop::group);
        if (held == shown.end()) {
            shown.push_back(&row);
        } else if (LeftToday(**held) < 1) {
            *held = &row;
        }
    }
    return shown;
}

int FestivalGoods::LeftToday(const DataEventFestivalShop& goods)
{
    return std::max(
        goods.everyDayNumber - PlayerEvents::Instance().GetFestivalItemBuyTimes(static_cast<int>(goods.id)), 0);
}

std::string FestivalGoods::Words(const std::string& cell)
{
    const auto id = ParseNumber<int>(cell);
    return id ? Kit::Words(*id) : Kit::Words(cell);
}

void FestivalGoods::ShowItem(View cell, const DataEventFestivalShop& goods)
{
    Kit::ShowIcon(cell, goods.icon, goods.color);
    cell["LB_Num"].Text(Format("x{0}", goods.uiCounts));
}
