/*
 * Holds the look-ups of the event 15 tables, beside the access to their shared instances. A
 * look-up scans the rows and keeps those that match a type number and whose Group passes
 * CondtionSystem::Check against the group of the running entry. Apart from the chests, lists are
 * then sorted, while the single look-ups take the first match. Results point to rows of the table,
 * so no row is copied.
 */
#include "tables/events/Event15Tables.h"
#include "core/Manager.h"
#include "tables/events/EventRows.h"

TableEvent15_Chest& TableEvent15_Chest::Instance() { return Singleton<TableEvent15_Chest>::Instance(); }

TableEvent15_gift& TableEvent15_gift::Instance() { return Singleton<TableEvent15_gift>::Instance(); }

TableEvent15ShowGift& TableEvent15ShowGift::Instance() { return Singleton<TableEvent15ShowGift>::Instance(); }

TableEvent15_GiftPurchase& TableEvent15_GiftPurchase::Instance()
{
    return Singleton<TableEvent15_GiftPurchase>::Instance();
}

TableEvent15_GiftSuper& TableEvent15_GiftSuper::Instance() { return Singleton<TableEvent15_GiftSuper>::Instance(); }

TableEvent15_Mission& TableEvent15_Mission::Instance() { return Singleton<TableEvent15_Mission>::Instance(); }

TableEvent15_shopshow& TableEvent15_shopshow::Instance() { return Singleton<TableEvent15_shopshow>::Instance(); }

std::vector<const DataEvent15_Chest*> TableEvent15_Chest::getListByType(
    int type, int TypeId, const Strings& Group) const
{
    return Where([&](const DataEvent15_Chest& row) {
        // Check comes last, so it runs only for rows whose two numbers already match.
        return row.type == type && row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

Maybe<const DataEvent15_Chest> TableEvent15_Chest::GetBigAward(int TypeId, const Strings& Group, int type) const
{
    const auto big = First([&](const DataEvent15_Chest& row) {
        // Both 1 and 3 in IsBig mark a big prize.
        return (row.IsBig == 1 || row.IsBig == 3) && row.TypeId == TypeId && row.type == type
            && CondtionSystem::Check(row.Group, Group);
    });
    // The fallback is the first row of the whole table, whatever its pool or group. An empty table
    // has no front(), so in that case the empty result is returned as it is.
    return big || Count() == 0 ? big : Values().front();
}

std::vector<const DataEvent15_gift*> TableEvent15_gift::getList(int typeID, const Strings& Group) const
{
    auto gifts = Where(
        [&](const DataEvent15_gift& row) { return row.type == typeID && CondtionSystem::Check(row.Group, Group); });
    // Lower numbers come first, and the stable sort keeps equal ones in their order: priorities 2,
    // 1, 2 give the second row, then the first, then the third.
    std::ranges::stable_sort(gifts, {}, &DataEvent15_gift::priority);
    return gifts;
}

Maybe<const DataEvent15ShowGift> TableEvent15ShowGift::getConfig(int TypeId, const Strings& Group) const
{
    return First([&](const DataEvent15ShowGift& row) {
        return row.TypeId == TypeId && CondtionSystem::Check(row.Group, Group);
    });
}

std::vector<const DataEvent15_GiftPurchase*> TableEvent15_GiftPurchase::getList(int type, const Strings& Group) const
{
    auto gifts = Where([&](const DataEvent15_GiftPurchase& row) {
        return row.type == type && CondtionSystem::Check(row.Group, Group);
    });
    std::ranges::sort(gifts, {}, &DataEvent15_GiftPurchase::Id);
    return gifts;
}

std::vector<const DataEvent15_GiftSuper*> TableEvent15_GiftSuper::getList(int type, const Strings& Group) const
{
    auto gifts = Where(
        [&](const DataEvent15_GiftSuper& row) { return row.type == type && CondtionSystem::Check(row.Group, Group); });
    std::ranges::sort(gifts, {}, &DataEvent15_GiftSuper::Id);
    return gifts;
}

std::vector<const DataEvent15_Mission*> TableEvent15_Mission::getList(int type, const DataMainActivity& activity) const
{
    // RowsOfEvent compares TypeId and the first entry of Group, then checks each remaining row
    // with the highest week among them and the event's start time added. With weeks 1, 2 and 4,
    // that highest week is 4.
    auto missions = RowsOfEvent(*this, type, activity);
    std::ranges::sort(missions, {}, &DataEvent15_Mission::Id);
    return missions;
}

Maybe<const DataEvent15_shopshow> TableEvent15_shopshow::GetConfig(int TypeID, const Strings& Group) const
{
    return First([&](const DataEvent15_shopshow& row) {
        return row.TypeId == TypeID && CondtionSystem::Check(row.Group, Group);
    });
}
