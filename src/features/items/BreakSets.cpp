/*
 * Sorts the bag's unworn equipment into states of part, quality and break level, and works out
 * which states can be reached from the pieces at hand. OfBag builds it all at once, and the
 * queries then read that snapshot, so later changes to which goods the bag holds don't show in it.
 * Plan picks the pieces for a number of breaks, and the resulting plan writes their uids as text.
 */
#include "features/items/BreakSets.h"

#include "core/player/PlayerBag.h"
#include "features/home/MainFastShowManager.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"

namespace {

bool SortBreakSetInfo(const EquipBreakSetInfo& a, const EquipBreakSetInfo& b)
{
    return std::pair(a.quality, a.breakLevel) < std::pair(b.quality, b.breakLevel);
}

bool SortBreakSetGoodsList(const Ptr<GoodData>& a, const Ptr<GoodData>& b) { return a->strongLevel > b->strongLevel; }

}

Maybe<const DataEquipBreak> EquipBreakSetInfo::NeedRow() const
{
    return TableEquipBreak::Instance().GetBreakNeedData(quality, breakLevel);
}

bool EquipBreakPlan::MergesStrength() const
{
    // The strengthened pieces have to meet within one step; a strong kept piece in one step and a
    // strong consumed one in another don't count.
    const auto isStrong = [](const Ptr<GoodData>& good) { return good->strongLevel > 0; };
    return std::ranges::any_of(
        steps, [&](const Step& step) { return isStrong(step.kept) && std::ranges::any_of(step.consumed, isStrong); });
}

std::string EquipBreakPlan::KeptText() const
{
    std::vector<std::string> uids;
    for (const Step& step : steps) {
        uids.push_back(ToText(step.kept->uid));
    }
    return Text::Join(uids, ";");
}

std::string EquipBreakPlan::ConsumedText() const
{
    // Groups follow the order of the steps, so the nth group belongs to the nth uid of KeptText. A
    // step that consumes nothing still leaves its empty group.
    std::vector<std::string> groups;
    for (const Step& step : steps) {
        std::vector<std::string> uids;
        for (const Ptr<GoodData>& good : step.consumed) {
            uids.push_back(ToText(good->uid));
        }
        groups.push_back(Text::Join(uids, ","));
    }
    return Text::Join(groups, ";");
}

BreakSets BreakSets::OfBag()
{
    BreakSets sets;
    // The states must exist before the goods are added, because AddGoods creates none and passes
    // over pieces that fit nowhere.
    sets.AddStates();
    sets.AddGoods();
    for (auto& [part, states] : sets._breakSetDic) {
        std::ranges::stable_sort(states, SortBreakSetInfo);
        for (EquipBreakSetInfo& state : states) {
            // Plan takes kept pieces from the front and consumed ones from the back, so it relies
            // on this falling order of strength.
            std::ranges::stable_sort(state.curGoodList, SortBreakSetGoodsList);
        }
    }
    // The marks depend on the number of pieces in each state, so they come after the goods.
    sets.CheckBreakSetRedPoint();
    return sets;
}

void BreakSets::CheckBreakSetRedPoint()
{
    for (auto& [part, states] : _breakSetDic) {
        for (EquipBreakSetInfo& state : states) {
            state.showRedPoint = MostBreaks(state) > 0;
        }
    }
}

void BreakSets::AddStates()
{
    constexpr int kIdsPerQuality = 100, kLastId = 999, kRed = 6;
    const TableEquipBreak& breaks = TableEquipBreak::Instance();
    const bool ownsRed = MainFastShowManager::Instance().IsOwnRedEquip();
    // With a first cost quality of 4 this is 400, and the ids 401 to 999 are taken.
    const int below = breaks.GetFirstCostQuality() * kIdsPerQuality;
    for (const DataEquipment& row : TableEquipment::Instance().Values()) {
        const auto id = static_cast<int>(row.equipId);
        const auto last = breaks.GetMaxBreakLevelData(row.quality);
        if (id > kLastId || id <= below || (row.quality == kRed && !ownsRed) || !last) {
            continue;
        }
        // The last level is included: a highest break level of 2 gives the three states 0, 1 and
        // 2.
        for (int level = 0; level <= last->breakLevel; ++level) {
            _breakSetDic[row.type].push_back({ id, row.type, row.quality, level, false, {} });
        }
    }
}

void BreakSets::AddGoods()
{
    for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
        // Worn pieces get no row here and are skipped, so a break never uses them up.
        const auto row = good->unitTypeId < 1 ? good->Equipment() : nullptr;
        const auto states = row ? _breakSetDic.find(row->type) : _breakSetDic.end();
        if (states == _breakSetDic.end()) {
            continue;
        }
        const auto state = std::ranges::find_if(states->second,
            [&](const auto& each) { return each.quality == row->quality && each.breakLevel == good->breakLevel; });
        if (state != states->second.end()) {
            state->curGoodList.push_back(good);
        }
    }
}

const std::vector<EquipBreakSetInfo>& BreakSets::OfPart(int part) const
{
    // The function returns a reference, so the empty list has to outlive the call.
    static const std::vector<EquipBreakSetInfo> kNone;
    const auto found = _breakSetDic.find(part);
    return found == _breakSetDic.end() ? kNone : found->second;
}

Maybe<const EquipBreakSetInfo> BreakSets::GetBreakSetInfo(int part, int quality, int breakLevel) const
{
    for (const EquipBreakSetInfo& state : OfPart(part)) {
        if (state.quality == quality && state.breakLevel == breakLevel) {
            return &state;
        }
    }
    return nullptr;
}

int BreakSets::CountReachable(int part) const
{
    return static_cast<int>(std::ranges::count_if(OfPart(part), &EquipBreakSetInfo::showRedPoint));
}

int BreakSets::FirstReachablePart() const
{
    // The map runs by rising part number, so the lowest reachable part is returned.
    for (const auto& [part, states] : _breakSetDic) {
        if (CountReachable(part) > 0) {
            return part;
        }
    }
    return 0;
}

Maybe<const EquipBreakSetInfo> BreakSets::SourceOf(const EquipBreakSetInfo& target) const
{
    const auto need = target.NeedRow();
    // Null if the target has no row to be made from, or if that source state isn't in the sets;
    // SourceCount turns both into 0.
    return need ? GetBreakSetInfo(target.part, need->quality, need->breakLevel) : nullptr;
}

int BreakSets::SourceCount(const EquipBreakSetInfo& target) const
{
    const auto source = SourceOf(target);
    return source ? static_cast<int>(source->curGoodList.size()) : 0;
}

int BreakSets::NeedCount(const EquipBreakSetInfo& target)
{
    const auto need = target.NeedRow();
    // The one added is the piece that is kept: a cost of 2 takes 3 pieces. The result is at least
    // 1, so MostBreaks can divide by it.
    return need ? std::max(need->costCount, 0) + 1 : 1;
}

// Whole breaks only: 7 pieces at 3 each give 2.
int BreakSets::MostBreaks(const EquipBreakSetInfo& target) const { return SourceCount(target) / NeedCount(target); }

EquipBreakPlan BreakSets::Plan(const EquipBreakSetInfo& target, int times) const
{
    EquipBreakPlan plan;
    // After this cap, one break or more means that the source state exists and has pieces enough,
    // which the lines below take for granted.
    times = std::min(times, MostBreaks(target));
    if (times < 1) {
        return plan;
    }
    const GoodList& pieces = SourceOf(target)->curGoodList;
    auto weakest = pieces.rbegin();
    for (const Ptr<GoodData>& kept : std::span(pieces).first(static_cast<size_t>(times))) {
        // With 7 pieces, a need of 3 and 2 breaks, the first step keeps piece 1 and consumes 7 and
        // 6, the second keeps 2 and consumes 5 and 4, and piece 3 is left over. The cap on the
        // breaks keeps the two ends from meeting.
        const auto end = weakest + NeedCount(target) - 1;
        plan.steps.push_back({ kept, GoodList(weakest, end) });
        weakest = end;
    }
    return plan;
}
