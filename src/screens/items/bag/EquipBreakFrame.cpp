/*
 * Lets the player break equipment into higher states, part by part. `_sets` knows the states and
 * what can be reached, while `_part`, `_breakSelectQuality` and `_breakSelectLevel` name the
 * choice, which `Chosen` looks up afresh whenever it is needed. Three buttons break one target, a
 * whole part or every part, and all end in `SendBreak`. `OnBroken` calls `BreakSetDataReset`
 * before it redraws, so that the lists are drawn from the new data.
 */
#include "screens/items/bag/EquipBreakFrame.h"

#include "core/EventManager.h"
#include "core/events/Player.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerVip.h"
#include "features/items/GoodRules.h"
#include "features/role/LeadManager.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/CountField.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kEquipItemOffset = 16000, kEquipIdsPerQuality = 100;
// The values go into the request as its type: 1, 2 and 3, so the order matters.
enum BreakRequest { OneTarget = 1, WholePart, EveryPart };

bool MayBreakAllParts()
{
    // Any one of three ways is enough: the player's `onekeyUnload`, the level in the first entry,
    // or the VIP level in the second. A missing or zero second entry closes the VIP way instead of
    // opening it to everybody.
    const Ints& needs = GameDefines::equipOneKeyBreakUnlockArr;
    return LeadManager::Instance().onekeyUnload || (!needs.empty() && PlayerLevel::Instance().Level >= needs[0])
        || (needs.size() > 1 && needs[1] > 0 && PlayerVip::Instance().VIPLevelNew >= needs[1]);
}

void SayTooFewPieces() { Kit::Say(Kit::Words("突破所需的装备数量不足")); }

Ptr<GoodData> SampleOfState(int equipId, int breakLevel)
{
    // Equipment 101 is looked up as item 16101. An id without an item row gives null, which
    // `ShowBreakSetDetail` tests for.
    const bool known = TableItem::Instance().GetData(equipId + kEquipItemOffset) != nullptr;
    return known ? PackItem::Sample(equipId + kEquipItemOffset, 1, breakLevel) : nullptr;
}

}

void EquipBreakFrame::OnCreate()
{
    Ui("BT_Close").Click([this] { Close(); });
    Ui("SP_Mask").Click([this] { Close(); });
    Ui("BT_Break").Click([this] { OnBreakSetOneceClick(); });
    Ui("BT_BreakOneKey").Click([this] { OnBreakSetOneKeyClick(); });
    Ui("BT_OneKey").Click([this] { OnBreakAllOneKey(); });
}

void EquipBreakFrame::Open()
{
    Show();
    Ui("BT_OneKey").Show(MayBreakAllParts());
    BreakSetDataReset();
    // Parts count from 1 and tabs from 0: a first reachable part 3 selects index 2. With none
    // reachable, 0 is lifted to 1 and the first tab opens.
    BreakSetSelectIndex(std::max(_sets.FirstReachablePart(), 1) - 1);
}

void EquipBreakFrame::BreakSetSelectIndex(int index)
{
    // No real choice carries over to another part; `ShowPart` picks a new one.
    _breakSelectQuality = _breakSelectLevel = 0;
    ShowPart(index + 1);
}

void EquipBreakFrame::Close()
{
    Hide();
    EventManager::Instance().SendEvent(EID_UpdateGoodData);
}

void EquipBreakFrame::OnBroken(int uid, int returnedStones)
{
    BreakSetDataReset();
    if (const Ptr<GoodData> piece = GoodRules::FindByUid(uid)) {
        UI_Tips::Instance()->ShowEquipBreakAnimation(*piece, {}, returnedStones);
        // The choice follows the broken piece to its new state, but only on the part that is
        // showing. `ShowPart` still prefers a target with a red point.
        if (piece->part() == _part) {
            _breakSelectQuality = piece->Quality();
            _breakSelectLevel = piece->breakLevel;
        }
    }
    ShowPart(_part);
}

/// The states of the first quality that costs anything aren't listed.
std::vector<EquipBreakSetInfo> EquipBreakFrame::Targets() const
{
    const int first = TableEquipBreak::Instance().GetFirstCostQuality();
    std::vector<EquipBreakSetInfo> targets = _sets.OfPart(_part);
    std::erase_if(targets, [=](const auto& state) { return state.quality <= first; });
    return targets;
}

Maybe<const EquipBreakSetInfo> EquipBreakFrame::Chosen() const
{
    return _sets.GetBreakSetInfo(_part, _breakSelectQuality, _breakSelectLevel);
}

void EquipBreakFrame::ShowPart(int part)
{
    _part = part;
    const std::vector<EquipBreakSetInfo> targets = Targets();
    // A target with a red point wins, then the earlier choice, then the first of the list. An
    // empty list leaves the choice untouched.
    auto chosen = std::ranges::find_if(targets, &EquipBreakSetInfo::showRedPoint);
    if (chosen == targets.end()) {
        chosen = std::ranges::find_if(targets, [this](const auto& each) {
            return each.quality == _breakSelectQuality && each.breakLevel == _breakSelectLevel;
        });
    }
    if (!targets.empty()) {
        const EquipBreakSetInfo& target = chosen == targets.end() ? targets.front() : *chosen;
        _breakSelectQuality = target.quality;
        _breakSelectLevel = target.breakLevel;
    }
    Kit::FillRows(Ui("FR_Parents"), static_cast<int>(GameDefines::EquipPartNameArr.size()), [this](View tab, int i) {
        tab["LB_Part"].Text(EquipLook::PartName(i + 1));
        tab["SP_Selected"].Show(i + 1 == _part).Text(EquipLook::PartName(i + 1));
        tab["SP_Notice"].Show(_sets.CountReachable(i + 1) > 0);
        tab.Click([this, i] { BreakSetSelectIndex(i); });
    });
    Ui("BT_OneKey").Dot(_sets.FirstReachablePart() > 0);
    const auto reachable = std::ranges::count_if(targets, &EquipBreakSetInfo::showRedPoint);
    // One reachable target is enough to colour the button, but its dot needs two: for a single
    // one, the ordinary break does as well.
    Ui("BT_BreakOneKey").Picture(reachable > 0 ? "ui-btn-teal" : "ui-btn-grey").Dot(reachable > 1);
    ShowBreakSetList();
}

void EquipBreakFrame::ShowBreakSetList()
{
    Kit::Fill(Ui("Targets"), Targets(), [this](View cell, const EquipBreakSetInfo& state) {
        PackItem::Refresh(cell, SampleOfState(state.equipId, state.breakLevel));
        cell["RedPoint"].Show(state.showRedPoint);
        cell["SP_Select"].Show(state.quality == _breakSelectQuality && state.breakLevel == _breakSelectLevel);
        cell.Click([this, quality = state.quality, level = state.breakLevel] { OnBreakSetItemClick(quality, level); });
    });
    // The detail needs a chosen target with a `NeedRow`, as it dereferences both.
    if (const auto target = Chosen(); Ui("FR_Detail").Show(target && target->NeedRow()).Shown()) {
        ShowBreakSetDetail(*target);
    }
}

void EquipBreakFrame::OnBreakSetItemClick(int quality, int breakLevel)
{
    _breakSelectQuality = quality;
    _breakSelectLevel = breakLevel;
    // Only the list is redrawn. `ShowPart` would jump back to the first target with a red point
    // and undo the click.
    ShowBreakSetList();
}

void EquipBreakFrame::ShowBreakSetDetail(const EquipBreakSetInfo& target)
{
    // A target above break level 0 is made from the same equipment, one at level 0 from the
    // equipment 100 ids lower. So 305 at level 1 comes from 305, and 305 at level 0 from 205. The
    // level that the source must have is in the `NeedRow`.
    const int sourceId = target.equipId - (target.breakLevel > 0 ? 0 : kEquipIdsPerQuality);
    const Ptr<GoodData> before = SampleOfState(sourceId, target.NeedRow()->breakLevel);
    const Ptr<GoodData> after = SampleOfState(target.equipId, target.breakLevel);
    if (!before || !after) {
        return;
    }
    for (const auto& [side, piece] :
        { std::pair(Ui("ItemPrefab_Left"), before), std::pair(Ui("ItemPrefab_Right"), after) }) {
        PackItem::Refresh(side["Equip"], piece);
        side["LB_Name"].Text(EquipLook::Name(*piece));
    }
    // `held` and `needed` feed the bar, while `most` limits how many breaks can be asked for.
    const int held = _sets.SourceCount(target), needed = BreakSets::NeedCount(target), most = _sets.MostBreaks(target);
    Kit::ShowProgress(Ui("FR_Bar"), held, needed);

    Ui("BT_Break").Picture(most > 0 ? "ui-btn" : "ui-btn-grey");

    CountField& count = CountField::On(Ui("FR_Count"));
    count.Begin(most, most);
    // `count` refers to the field itself, so each click starts from its current number. With
    // `most` at 3, a click at 3 reports too few pieces; the minus button stops at 1 in the same
    // way.
    Ui("FR_Count/BT_Add").Click([&count, most] {
        count.Count() < most ? count.Set(count.Count() + 1) : SayTooFewPieces();
    });
    Ui("FR_Count/BT_Minus").Click([&count] {
        count.Count() > 1 ? count.Set(count.Count() - 1) : Kit::Say(Kit::Words("不能再少了"));
    });

    EquipLook::ShowBreakGain(Ui("FR_Info"), *before, *after);
}

void EquipBreakFrame::OnBreakSetOneceClick()
{
    const auto target = Chosen();
    // The plan is made at the click, from the count then in the field. Without a target it is
    // empty and ends in the same message as too few pieces.
    const EquipBreakPlan plan = target ? _sets.Plan(*target, CountField::On(Ui("FR_Count")).Count()) : EquipBreakPlan();
    if (plan.steps.empty()) {
        SayTooFewPieces();
    } else {
        SendBreakSetNetParam(plan);
    }
}

void EquipBreakFrame::SendBreakSetNetParam(const EquipBreakPlan& plan)
{
    SendBreak(OneTarget, plan.KeptText(), plan.ConsumedText(), plan.MergesStrength());
}

void EquipBreakFrame::OnBreakSetOneKeyClick()
{
    if (_sets.CountReachable(_part) == 0) {
        SayTooFewPieces();
        return;
    }
    bool breaks = false, warns = false;
    for (const EquipBreakSetInfo& target : Targets()) {
        // The plans only tell whether anything breaks and whether strengthening would be merged.
        // They are made with no practical limit on the count, and their pieces aren't sent.
        const EquipBreakPlan plan = _sets.Plan(target, INT32_MAX);
        breaks |= !plan.steps.empty();
        warns |= plan.MergesStrength();
    }
    if (breaks) {
        // For a whole part the text of kept pieces carries the part's number instead, so part 3
        // sends "3" and no consumed pieces.
        SendBreak(WholePart, ToText(_part), "", warns);
    }
}

void EquipBreakFrame::OnBreakAllOneKey()
{
    constexpr int kNothingToBreak = 3319136;
    if (_sets.FirstReachablePart() > 0) {
        // Here the type alone says what to break: both texts stay empty, and no question is asked
        // first.
        SendBreak(EveryPart, "", "", false);
    } else {
        Kit::Say(Kit::Words(kNothingToBreak));
    }
}

void EquipBreakFrame::SendBreak(int typeId, std::string kept, std::string consumed, bool warns)
{
    // The arguments are captured by value, because the player may answer the question long after
    // this method has returned.
    const Callback<> send(
        this, [=, this] { _request.Send([&] { NetManager::RequestEquipBreakNew(typeId, kept, consumed); }); });
    if (warns) {
        Kit::Ask(Kit::Words("突破后保留最高的强化等级，其他装备将全额返还所消耗的强化石"), send);
    } else {
        send();
    }
}
