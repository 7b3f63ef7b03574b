/*
 * Works out the costs and returns of breaking through, strengthening and dismantling equipment,
 * and of enlarging a bag. Break-through states are grouped by quality once the table is
 * initialized, and the lookups walk within a group or step to the neighbouring quality.
 * Strengthening is planned against a Purse, a snapshot of the player's money and stones, so a plan
 * only computes costs and takes nothing from the player. Dismantling reads one table by
 * strengthening level and another by equipment level and quality.
 */
#include "tables/room/EquipmentUpgradeTables.h"
#include "core/Manager.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerWallet.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"

#include <limits>

TableEquipBreak& TableEquipBreak::Instance() { return Singleton<TableEquipBreak>::Instance(); }

TableEquipmentTable_Bag& TableEquipmentTable_Bag::Instance() { return Singleton<TableEquipmentTable_Bag>::Instance(); }

TableEquipmentDevide& TableEquipmentDevide::Instance() { return Singleton<TableEquipmentDevide>::Instance(); }

TableEquipmentUpgrade& TableEquipmentUpgrade::Instance() { return Singleton<TableEquipmentUpgrade>::Instance(); }

namespace {

// The largest int, so comparing a stock with the cost of a missing state reads as not affordable,
// where 0 would read as free.
constexpr int kOutOfReach = std::numeric_limits<int>::max();

bool IsEquip(const Ptr<GoodData>& good) { return good && TableItem::Instance().IsEquip(good->itemId); }

/// The count of a [item id, count] entry.
int64_t Amount(const IntLists& costs, size_t entry)
{
    // A missing or short entry counts as 0, so that resource does not limit the step.
    return entry < costs.size() && costs[entry].size() >= 2 ? costs[entry][1] : 0;
}

}

// The lookups below read only these groups, so they find nothing until this has run.
void TableEquipBreak::OnInitialized() { _breakDic = GroupBy(&DataEquipBreak::quality); }

Maybe<const DataEquipBreak> TableEquipBreak::State(int quality, int place) const
{
    // place is a position in the group, not a compared breakLevel. The two agree only while a
    // quality's break levels run 0, 1, 2 without gaps or repeats.
    const auto states = _breakDic.Find(quality);
    const bool there = states && place >= 0 && place < static_cast<int>(states->size());
    return there ? (*states)[static_cast<size_t>(place)] : nullptr;
}

Maybe<const DataEquipBreak> TableEquipBreak::GetDataByQualityAndBreakLevel(int quality, int breakLevel) const
{
    const auto states = _breakDic.Find(quality);
    if (!states) {
        return nullptr;
    }
    // Compares the breakLevel field itself, unlike State, so gaps in the levels do no harm here.
    const auto found = std::find_if(states->rbegin(), states->rend(),
        [=](const DataEquipBreak* row) { return row->breakLevel == breakLevel; }); // the last one counts
    return found == states->rend() ? nullptr : *found;
}

float TableEquipBreak::GetRarityByQualityAndBreakLevel(int quality, int breakLevel) const
{
    const auto row = GetDataByQualityAndBreakLevel(quality, breakLevel);
    return row ? row->valueRarity : 0;
}

int TableEquipBreak::GetCostByQualityAndBreakLevel(int quality, int breakLevel) const
{
    const auto row = GetDataByQualityAndBreakLevel(quality, breakLevel);
    return row ? row->costCount : kOutOfReach;
}

int TableEquipBreak::GetResolveByQualityAndBreakLevel(int quality, int breakLevel) const
{
    const auto row = GetDataByQualityAndBreakLevel(quality, breakLevel);
    return row ? row->resolveCount : 0;
}

Maybe<const DataEquipBreak> TableEquipBreak::GetMaxBreakLevelData(int quality) const
{
    const auto states = _breakDic.Find(quality);
    // back() needs a group with at least one row, and gives the highest state because groups are
    // kept lowest break level first.
    return states ? states->back() : nullptr;
}

Maybe<const DataEquipBreak> TableEquipBreak::GetBreakNeedData(int quality, int breakLevel) const
{
    if (!_breakDic.Contains(quality)) {
        return nullptr;
    }
    // Break level 2 takes position 1 of the same quality; level 0 of quality 4 takes the last
    // state of quality 3, or nothing if quality 3 has no group.
    return breakLevel >= 1 ? State(quality, breakLevel - 1) : GetMaxBreakLevelData(quality - 1);
}

Maybe<const DataEquipBreak> TableEquipBreak::GetGetNextBreakData(int quality, int breakLevel) const
{
    if (!_breakDic.Contains(quality)) {
        return nullptr;
    }
    // With three states in quality 3, level 1 leads to position 2; level 2 finds no position 3 and
    // moves on to the first state of quality 4. Nothing is returned after the last state of the
    // last quality.
    const auto next = State(quality, breakLevel + 1);
    return next ? next : State(quality + 1, 0);
}

int TableEquipBreak::GetFirstCostQuality() const
{
    for (const auto& [quality, states] : _breakDic) {
        // Only the first state of each quality is examined, so a cost that begins at a later break
        // level does not count. Qualities come in the order _breakDic iterates them; 0 means none
        // costs anything.
        if (states.front()->costCount > 0) {
            return quality;
        }
    }
    return 0;
}

/// What the player can still spend, and what the plan has spent.
struct TableEquipmentUpgrade::Purse {
    // The initializers read the wallet and the bag when a Purse is created, so each new Purse
    // starts from the current stock with nothing spent.
    int64_t money = PlayerWallet::Instance().Money;
    int64_t stones = PlayerBag::Instance().StrongStone();
    int64_t spentMoney = 0;
    int64_t spentStones = 0;
};

int TableEquipmentUpgrade::GetDevideNum(const Ptr<GoodData>& good) const
{
    // Looks up the row of the current strengthening level; null goods, items that aren't equipment
    // and levels without a row give 0.
    const auto row = IsEquip(good) ? GetData(static_cast<uint32_t>(good->strongLevel)) : nullptr;
    return row ? row->breakDown_Return : 0;
}

/// Takes the steps that the purse can pay, up to twice the equipment's level. Returns the level reached.
int TableEquipmentUpgrade::Plan(const GoodData& equip, Purse& purse) const
{
    int reached = equip.strongLevel;
    // Rows must come in ascending level, since the loop stops at the first step it can't take and
    // never looks for a cheaper one beyond it.
    for (const DataEquipmentUpgrade& row : Values()) {
        const int level = static_cast<int>(row.level);
        if (level <= equip.strongLevel) {
            continue;
        }
        // Entry 1 of costList is the money and entry 0 the stones. The totals are tried in 64-bit
        // locals first, so a refused step leaves the purse unchanged. With 100 money and steps of
        // 60 and 50, the first is taken, the second would make 110 and ends the plan at 60.
        const int64_t money = purse.spentMoney + Amount(row.costList, 1);
        const int64_t stones = purse.spentStones + Amount(row.costList, 0);
        // A piece of level 5 can reach strengthening level 10 at most.
        if (level > 2 * equip.Level() || money > purse.money || stones > purse.stones) {
            break;
        }
        purse.spentMoney = money;
        purse.spentStones = stones;
        reached = level;
    }
    return reached;
}

void TableEquipmentUpgrade::GetStrongMaxCost(
    const Ptr<GoodData>& equip, int& moneyCost, int& strongStoneCost, int& strongLevel) const
{
    if (!equip) {
        return;
    }
    Purse purse;
    const int reached = Plan(*equip, purse);
    // If no step is possible, all three outputs keep the caller's values, strongLevel included, so
    // the caller must set them beforehand.
    if (reached > equip->strongLevel) {
        moneyCost += static_cast<int>(purse.spentMoney);
        strongStoneCost += static_cast<int>(purse.spentStones);
        strongLevel = reached;
    }
}

void TableEquipmentUpgrade::GetStrongMaxCost(
    const std::vector<Ptr<GoodData>>& list, int& moneyCost, int& strongStoneCost) const
{
    // One purse serves the whole list, so earlier pieces get the first claim on money and stones,
    // and the order of the list affects the result.
    Purse purse;
    for (const Ptr<GoodData>& equip : list) {
        if (equip) {
            Plan(*equip, purse);
        }
    }
    moneyCost += static_cast<int>(purse.spentMoney);
    strongStoneCost += static_cast<int>(purse.spentStones);
}

int TableEquipmentDevide::GetDevideNum(const Ptr<GoodData>& good) const
{
    const auto equipment = good ? TableEquipment::Instance().GetDataByTableItem_Id(good->itemId) : nullptr;
    // The equipment's level picks the row and its quality the column.
    const auto row = equipment ? GetData(static_cast<uint32_t>(equipment->level)) : nullptr;
    if (!row) {
        return 0;
    }
    // The order must follow the quality numbers from 1: quality 1 reads NCount, quality 4 reads
    // SRCount, quality 7 reads URCount. Any other quality gives 0.
    const int32_t counts[]
        = { row->NCount, row->GCount, row->RCount, row->SRCount, row->SSRCount, row->XRCount, row->URCount };
    const int quality = equipment->quality;
    return quality >= 1 && quality <= static_cast<int>(std::size(counts)) ? counts[quality - 1] : 0;
}

bool TableEquipmentTable_Bag::GetTargetNum(int type, int curTargetNum, int& targetNum, int& spend) const
{
    const auto row = GetData(static_cast<uint32_t>(type));
    if (!row || curTargetNum >= GetMaxNum(type)) {
        return false;
    }
    // Each step is [size, price], in ascending size. With [[50, 10], [60, 20]] and a current size
    // of 50, the first step is passed over and the second gives 60 for 20.
    for (const Ints& step : row->addGridInfo) {
        if (!step.empty() && curTargetNum < step[0]) {
            targetNum = step[0];
            // A step without a price leaves the caller's spend as it was.
            spend = step.size() >= 2 ? step[1] : spend;
            return true;
        }
    }
    return false;
}

int TableEquipmentTable_Bag::GetMaxNum(int type) const
{
    const auto row = GetData(static_cast<uint32_t>(type));
    // The last step's size is the limit, which holds only while the steps ascend; without a row or
    // steps it is 0.
    return row && !row->addGridInfo.empty() && !row->addGridInfo.back().empty() ? row->addGridInfo.back()[0] : 0;
}
