/*
 * Ranks the rewards of stages for display and draws single drops. BestQuality derives one number
 * from a stage's chances; callers pass it to ByQuality and ShowDrop, where it stands in for the
 * quality of equipment.
 */
#include "screens/stages/road/StageRewards.h"

#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/stages/StageTables.h"
#include "ui/kit/Items.h"
#include "ui/kit/Price.h"

namespace {

Maybe<const DataItem> ItemOf(const Ints& reward)
{
    return reward.empty() ? nullptr : TableItem::Instance().GetData(static_cast<uint32_t>(reward[0]));
}

/// What a known item is sorted by.
auto SortQuality(const DataItem& item, int bestQuality)
{
    // Under the descending sort, gold's `false` in the first place puts it last. With a best
    // quality of 4, the two types listed here count as 4 and equipment as 3. Another item of
    // colour 3 ties with equipment, and the final `true` lets the equipment go first.
    constexpr int kOfStageQuality[] = { 18, 26 }; // types of items
    const bool equipment = item.itemtype == GameDefines::DataEquipType;
    const bool ofStage = std::ranges::count(kOfStageQuality, item.itemtype) > 0;
    const int quality = equipment ? bestQuality - 1 : ofStage ? bestQuality : item.itemColor;
    return std::tuple(item.id != Kit::kGold, quality, equipment);
}

void ShowEquipment(View cell, const DataItem& item, bool passed, int bestQuality)
{
    const auto equipment = TableEquipment::Instance().GetData(static_cast<uint32_t>(item.itemId));
    if (!equipment) {
        return;
    }
    // An unpassed stage shows the equipment's own quality, a passed one the best that can drop.
    const int quality = passed ? bestQuality : equipment->quality;
    const auto best = TableEquipment::Instance().GetMaxQualityEquip(equipment->level, quality, equipment->type);
    const Maybe<const DataItem> told = !best ? Maybe<const DataItem>(item)
                                             : TableItem::Instance().GetDataByItemTypeAndItemId(item.itemtype,
                                                   static_cast<int>((passed ? best : equipment)->equipId));
    if (told) {
        Kit::ShowItem(cell, static_cast<int>(told->id)); // for its tip
    }
    // Drawn after ShowItem, so the cell keeps the dropped item's icon and the chosen quality even
    // when the tip belongs to another item.
    Kit::ShowIcon(cell, item.icon, quality);
}

}

int StageRewards::BestQuality(const DataStage& stage)
{
    int best = 1;
    for (const Ints& chance : stage.up_quality_rate) {
        // Each entry pairs a quality with its chance: { 2, 50 }, { 3, 10 }, { 4, 0 } gives 3, as a
        // chance below 1 doesn't count. Without a usable entry the result is 1.
        if (chance.size() >= 2 && chance[1] >= 1) {
            best = std::max(best, chance[0]);
        }
    }
    return best;
}

IntLists StageRewards::ByQuality(IntLists rewards, int bestQuality)
{
    // Must come before sorting, because the projection dereferences the item of every reward. The
    // stable sort then keeps the given order among equals.
    std::erase_if(rewards, [](const Ints& reward) { return !ItemOf(reward); });
    std::ranges::stable_sort(
        rewards, std::greater(), [=](const Ints& reward) { return SortQuality(*ItemOf(reward), bestQuality); });
    return rewards;
}

void StageRewards::ShowDrop(View cell, int itemId, bool passed, int bestQuality)
{
    Kit::ShowItem(cell, itemId);
    if (const Maybe<const DataItem> item = ItemOf({ itemId }); item && item->itemtype == GameDefines::DataEquipType) {
        ShowEquipment(cell, *item, passed, bestQuality);
    }
}
