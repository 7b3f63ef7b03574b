/*
 * Answers questions about beasts from their tables: chest contents, star costs and ratios, talents
 * and wards. Star lookups join two tables, taking the beast from TableBeastDetail and the star
 * from TableBeastStar, and give 0 if either row is absent. The other methods scan the rows of
 * their own table on each call.
 */
#include "tables/collections/BeastTables.h"
#include "core/Manager.h"

TableBeastDetail& TableBeastDetail::Instance() { return Singleton<TableBeastDetail>::Instance(); }

TableBeastLottery& TableBeastLottery::Instance() { return Singleton<TableBeastLottery>::Instance(); }

TableBeastLevel& TableBeastLevel::Instance() { return Singleton<TableBeastLevel>::Instance(); }

TableBeastStar& TableBeastStar::Instance() { return Singleton<TableBeastStar>::Instance(); }

TableBeastTalent& TableBeastTalent::Instance() { return Singleton<TableBeastTalent>::Instance(); }

TableBeastWards& TableBeastWards::Instance() { return Singleton<TableBeastWards>::Instance(); }

std::vector<const DataBeastLottery*> TableBeastLottery::GetListByGroup(int group, int& totalWidget) const
{
    const auto entries = Where([=](const DataBeastLottery& row) { return row.group == group; });
    // Reset first, so that a value left by the caller isn't counted; a group without rows gives an
    // empty list and 0.
    totalWidget = 0;
    for (const DataBeastLottery* entry : entries) {
        totalWidget += entry->widget;
    }
    return entries;
}

int TableBeastStar::GetMaxStar() const
{
    const std::vector<uint32_t>& stars = Keys();
    return stars.empty() ? 0 : static_cast<int>(*std::ranges::max_element(stars));
}

int TableBeastStar::GetUpStarPieceCount(int typeId, int curStar) const
{
    const auto beast = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(typeId));
    // The cost stands in the row of the star to be reached. With needBeast 2 there and makeNeed 30
    // for the beast, the step takes 60 pieces.
    const auto next = GetData(static_cast<uint32_t>(curStar + 1));
    return beast && next ? next->needBeast * beast->makeNeed : 0;
}

float TableBeastStar::GetStarRatio(int typeId, int star) const
{
    constexpr int kFirstQuality = 4;
    const auto beast = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(typeId));
    const auto row = GetData(static_cast<uint32_t>(star));
    if (!beast || !row) {
        return 0;
    }
    const float ratios[]
        = { row->srRatio, row->ssrRatio, row->xrRatio, row->xrplusRatio, row->xxrRatio, row->xxrplusRatio };
    // Quality 4 picks srRatio and 9 picks xxrplusRatio, so the array order must follow the
    // qualities; those outside 4 to 9 give 0.
    const int quality = beast->quality - kFirstQuality;
    return quality >= 0 && quality < static_cast<int>(std::size(ratios)) ? ratios[quality] : 0;
}

AttributeDic TableBeastTalent::GetAttrDicByBeastLevel(int beastLevel) const
{
    AttributeDic attributes;
    for (const DataBeastTalent& talent : Values()) {
        if (talent.needLevel <= beastLevel) {
            // Talents of one type add up: 50 at level 10 and 30 at level 20 make 80 for a beast at
            // level 20.
            attributes[talent.attrType] += static_cast<float>(talent.attrValue);
        }
    }
    return attributes;
}

Maybe<const DataBeastTalent> TableBeastTalent::GetNextTalent(int curLevel) const
{
    // The first match in table order wins, so it is the nearest talent only while the rows rise by
    // needLevel.
    if (const auto next = First([=](const DataBeastTalent& talent) { return talent.needLevel > curLevel; })) {
        return next;
    }
    const auto last = std::ranges::max_element(Values(), {}, &DataBeastTalent::needLevel);
    // An empty table has no last talent and gives null.
    return last == Values().end() ? nullptr : &*last;
}

std::vector<const DataBeastWards*> TableBeastWards::GetListByGroup(int group) const
{
    return Where([=](const DataBeastWards& ward) { return ward.group == group; });
}

int TableBeastWards::GetUnlockMinLevel() const
{
    // With no rows this value is returned, a level that no player reaches.
    int lowest = std::numeric_limits<int>::max();
    for (const DataBeastWards& ward : Values()) {
        lowest = std::min(lowest, ward.unlockLevel);
    }
    return lowest;
}

int TableBeastWards::GetMaxGroup() const
{
    // Groups count from at least 1, even for an empty table.
    int highest = 1;
    for (const DataBeastWards& ward : Values()) {
        highest = std::max(highest, ward.group);
    }
    return highest;
}
