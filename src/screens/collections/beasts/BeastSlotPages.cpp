/*
 * Shows the slots that beasts fill, in battle and in the wards, and the pop-up that picks a beast
 * for one. A slot is named by a status and a subId; ShowBeastSlot draws it for both pages and
 * sends its taps through UI_Beast. BeastChooser keeps that pair from Open on and passes it to
 * UI_Beast::ChangeBeast with the chosen typeId. The pages hold no beasts themselves: each Refresh
 * reads BeastManager and the player's level anew.
 */
#include "screens/collections/beasts/BeastSlotPages.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastShelf.h"
#include "features/guild/GVGManager.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/beasts/UI_Beast.h"
#include "settings/BattleSettings.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"

namespace {

bool HasLevelForBeasts(int level) { return PlayerLevel::Instance().Level >= level; }

/// A <Slot>, but for its two headings.
void ShowBeastSlot(UI_Beast& screen, View slot, int status, int subId, int unlockLevel)
{
    const BeastManager& beasts = BeastManager::Instance();
    const Ptr<BeastInfo> beast = beasts.GetBattleInfoBySubId(status, subId);
    // Leaves the slot in one of three states: locked, empty or filled. The level comes first, so a
    // slot below its unlock level shows as locked whether or not a beast is in it.
    const bool open = HasLevelForBeasts(unlockLevel);
    const Callback<> choose = [&screen, status, subId] { screen.RefreshBattleChangeChoose(status, subId); };

    const View lock = slot["FR_Locked"].Show(!open).Text(Kit::Words("玩家等级{0}解锁", unlockLevel));
    lock["SP_Locked"].Click([=] { Kit::Say(Kit::Words("需要玩家等级{0}解锁", unlockLevel)); });
    slot["FR_Null"].Show(open && !beast)["SP_Add"].Click(choose).Dot(beasts.YesOrNoBattleInfo(false));

    // Null for an empty slot or for a typeId without a row in the table; the filled frame is then
    // not drawn any further.
    const auto kind = beast ? TableBeastDetail::Instance().GetData(beast->typeId) : nullptr;
    const View filled = slot["FR_NotNull"].Show(open && beast);
    filled["BT_Change"].Click(choose).Dot(beast && beasts.BeastCanChane(*beast));
    if (kind) {
        BeastLook::ShowKind(filled, *kind);
        BeastLook::ShowGrowth(filled, beast->level, beast->star);
        filled["SP_Point"].Show(BeastManager::BeastCanLevel(beast) || BeastManager::BeastCanStar(beast));
        // The typeId is copied into the click, so the tap doesn't depend on the beast still being
        // in this slot.
        filled["SP_Beast"].Click([&screen, typeId = beast->typeId] { screen.RefreshBeastDetail(typeId); });
    }
}

void ShowWardIcon(View icon, int attribute)
{
    constexpr std::string_view kIcons[] = { "ValueIcon_1", "ValueIcon_3", "ValueIcon_4", "ValueIcon_5" };
    // The first attribute takes ValueIcon_1, the second ValueIcon_3: the icon numbers skip 2. An
    // attribute below the first wraps to a huge place, so it is hidden just like one beyond the
    // fourth.
    const auto place = static_cast<size_t>(attribute - Beasts::kFirstAttribute);
    if (icon.Show(place < std::size(kIcons)).Shown()) {
        icon.Picture(kIcons[place]);
    }
}

// The first group opens with any of its own wards. A later one opens when the player has the level
// for the last ward in the group before: if that one needs level 60, group 2 opens at 60, whatever
// its own wards need.
bool IsWardGroupOpen(int group)
{
    const TableBeastWards& wards = TableBeastWards::Instance();
    if (group == 1) {
        return std::ranges::any_of(
            wards.GetListByGroup(1), [](const DataBeastWards* ward) { return HasLevelForBeasts(ward->unlockLevel); });
    }
    const auto before = wards.GetListByGroup(group - 1);
    // The arrows also ask for groups past either end. Beyond GetMaxGroup the answer is no; for
    // group 0 it rests on there being no wards in group -1.
    return group <= wards.GetMaxGroup() && !before.empty() && HasLevelForBeasts(before.back()->unlockLevel);
}

// True when a ward in the group has its level reached but holds no beast, and
// YesOrNoBattleInfo(false) agrees. One such ward is enough for the arrow's dot.
bool WardGroupWaits(int group)
{
    const BeastManager& beasts = BeastManager::Instance();
    return beasts.YesOrNoBattleInfo(false)
        && std::ranges::any_of(TableBeastWards::Instance().GetListByGroup(group), [&](const DataBeastWards* ward) {
               return HasLevelForBeasts(ward->unlockLevel)
                   && !beasts.GetBattleInfoBySubId(Beasts::kInWard, static_cast<int>(ward->subId));
           });
}

}

void BeastMainPage::Initialize()
{
    Ui("BT_Bag").Click([this] { Owner<UI_Beast>().RefreshBeastList(); });
    Ui("BT_Hatch").Click([this] { Owner<UI_Beast>().RefreshBeastHatch(); });
    Ui("BT_Enchant").Click([this] {
        // The button stays tappable while the wards are locked, so that the tap can name the level
        // that opens them.
        if (const int level = TableBeastWards::Instance().GetUnlockMinLevel(); !HasLevelForBeasts(level)) {
            Kit::Say(Kit::Words("玩家等级达到{0}级解锁", level));
        } else {
            Owner<UI_Beast>().RefreshBeastWards();
        }
    });
    Ui("BT_BeastPower").Click([this] { RefreshBattlePowerAttr(); });
}

void BeastMainPage::OnShow() { RefreshOn({ EID_BeastInfoUpdate, EID_UpdateGoodData }); }

void BeastMainPage::Refresh()
{
    const BeastManager& beasts = BeastManager::Instance();
    // One slot for each unlock level in BeastUnLockParam, so that list sets how many there are.
    // Slots count from 1: the level at index 0 belongs to subId 1.
    Kit::Fill(Ui("FR_GoToWar"), GameDefines::BeastUnLockParam, [&](View slot, int unlockLevel, int index) {
        const int subId = index + 1;
        const Ptr<BeastInfo> beast = beasts.GetBattleInfoBySubId(Beasts::kInBattle, subId);
        slot.GetNode().SetName(ToText(subId));
        slot["LB_Role"].Text(subId == Beasts::kLeadSlot ? Kit::Words("主战") : Kit::Words("助战"));
        // The value is read inside the check because an empty slot has no beast to pass on.
        if (slot["FR_GVGPower"].Show(beast != nullptr).Shown()) {
            slot["LB_GVGValue"].Number(GameDefines::InhibitBaseValue + GVGManager::GetBeastInhibit(*beast));
        }
        ShowBeastSlot(Owner<UI_Beast>(), slot, Beasts::kInBattle, subId, unlockLevel);
    });
    Ui("LB_Power").Number(beasts.GetBeastPower(PlayerPower::Instance().GetPlayerPower()));
    Ui("BT_BeastPower").Show(beasts.YesOrNoBattleInfo(true));
    Ui("BT_Enchant")["SP_Lock"].Show(!HasLevelForBeasts(TableBeastWards::Instance().GetUnlockMinLevel()));
    ShowMainRedPoint();
}

void BeastMainPage::ShowMainRedPoint()
{
    const BeastManager& beasts = BeastManager::Instance();
    Ui("BT_Bag").Dot(beasts.CanShowPieceRedPoint());
    Ui("BT_Enchant").Dot(beasts.CanShowWardsRedPoint());
    Ui("BT_Hatch").Dot(beasts.CanShowLotteryRedPoint());
}

// Fills the frame once, at the tap; Refresh doesn't touch it while it stands open.
void BeastMainPage::RefreshBattlePowerAttr()
{
    const View frame = Owner<UI_Beast>().ShowTipsPanel("FR_BeastPower");
    for (const bool inBattle : { true, false }) {
        // Starting from all four attributes at 0 keeps a line for each, so a side without beasts
        // shows "+0" instead of an empty list.
        AttributeDic sum = BeastManager::GetBeastOneAttrValue(0, 0, 0, 0, true); // the four, at 0
        // Just one of the two flags is true in each round: first the beasts in battle, then those
        // in the wards.
        AddAttributes(sum, BeastManager::Instance().GetBeastAttrDic(inBattle, !inBattle));
        std::vector<std::pair<int, float>> lines;
        for (const auto& [attribute, value] : sum) {
            lines.emplace_back(attribute, value);
        }
        Kit::Fill(frame[inBattle ? "Battle" : "Wards"], lines, [](View line, const std::pair<int, float>& each) {
            line["LB_Name"].Text(Kit::Words("全队{0}", BeastLook::AttributeName(each.first)));
            line["LB_Value"].Text(BeastLook::Gain(each.second));
        });
    }
}

void BeastWardsPage::Open()
{
    // Set before Show, since Refresh draws the group from it. Every opening so begins at the first
    // group.
    _selectWards = 1;
    Show();
}

void BeastWardsPage::OnShow() { RefreshOn({ EID_BeastInfoUpdate, EID_UpdateGoodData }); }

void BeastWardsPage::Refresh()
{
    ShowWardsSelect();
    ShowWardsDetail();
}

void BeastWardsPage::ShowWardsSelect()
{
    const View area = Ui("FR_SelectArea");
    area["LB_Group"].Text(Kit::Words("第{0}/{1}重结界", _selectWards, TableBeastWards::Instance().GetMaxGroup()));
    // Both arrows are set even at the ends; IsWardGroupOpen hides the one that leads nowhere.
    ShowArrow(area["BT_Left"], _selectWards - 1);
    ShowArrow(area["BT_Right"], _selectWards + 1);
}

void BeastWardsPage::ShowWardsDetail()
{
    const auto wards = TableBeastWards::Instance().GetListByGroup(_selectWards);
    Kit::Fill(Ui("FR_Grid"), wards, [this](View slot, const DataBeastWards* ward) {
        const int subId = static_cast<int>(ward->subId);
        // Stays 0 for a ward without a beast and then reads "+0". Otherwise it is only the ward's
        // own attribute, picked from what GetBeastOneAttrValue returns for this beast and slot.
        float lent = 0;
        if (const auto beast = BeastManager::Instance().GetBattleInfoBySubId(Beasts::kInWard, subId)) {
            lent = BeastManager::GetBeastOneAttrValue(beast->typeId, beast->level, beast->star, subId, false)
                       .Get(ward->attrType);
        }
        slot.GetNode().SetName(ToText(subId));
        slot["LB_Role"].Text(Kit::Words("{0}共享", BeastLook::AttributeName(ward->attrType)));
        ShowWardIcon(slot["SP_ValueIcon"], ward->attrType);
        slot["LB_Num"].Text(BeastLook::Percent(ward->addPercent));
        slot["LB_Value"].Text(BeastLook::Gain(lent));
        ShowBeastSlot(Owner<UI_Beast>(), slot, Beasts::kInWard, subId, ward->unlockLevel);
    });
}

// Each arrow carries its target group. At group 2 they hold 1 and 3; a tap on the right one
// selects 3, and the Refresh gives them 2 and 4.
void BeastWardsPage::ShowArrow(View arrow, int group)
{
    arrow.Show(IsWardGroupOpen(group)).Dot(WardGroupWaits(group)).Click([this, group] {
        _selectWards = group;
        Refresh();
    });
}

void BeastChooser::Open(int status, int subId)
{
    _changeType = status;
    _changeSubId = subId;
    // Battle slots open on the skills, wards on the grades. It is only the first view, as BT_Rate
    // switches it.
    _showsSkills = status == Beasts::kInBattle;
    Kit::Pop(Ui());
    Kit::ScrollTo(Ui("Candidates"));
}

void BeastChooser::Refresh()
{
    const auto candidates = BeastShelf::Candidates(_changeType, _changeSubId);
    // The lessons take none out of the fight.
    const auto taught = std::ranges::find_if(
        candidates, [](const Ptr<BeastInfo>& beast) { return beast->battleStatus != Beasts::kInBattle; });
    Kit::Fill(Ui("Candidates"), candidates, [&](View row, const Ptr<BeastInfo>& beast, int index) {
        ShowCandidate(row, *beast);
        // Hands the guide the button of the first candidate that isn't in battle. If all are,
        // taught is the end, no index equals it, and beastSelect keeps its former value.
        if (index == taught - candidates.begin()) {
            NewbeeGuide::Instance().beastSelect = row["BT_Go"].GetNode();
        }
    });
    // Owning no beast at all and having no other beast for this slot get different words.
    const bool ownsNone = BeastManager::Instance().beastInfoList.empty();
    Ui("LB_None").Text(Kit::Words(ownsNone ? "还没有神兽，去孵一个吧" : "没有别的神兽了，去孵一个吧"));
}

void BeastChooser::ShowCandidate(View row, const BeastInfo& beast)
{
    // Every candidate's typeId needs a row in TableBeastDetail, since a row of the list can't be
    // drawn without its kind.
    const DataBeastDetail& kind = *TableBeastDetail::Instance().GetData(beast.typeId);
    const Ptr<BeastInfo> occupant = BeastManager::Instance().GetBattleInfoBySubId(_changeType, _changeSubId);
    BeastLook::ShowKind(row, kind);
    BeastLook::ShowGrowth(row, beast.level, beast.star);
    BeastLook::ShowState(row["FR_State"], beast);
    BeastLook::ShowGrades(row["FR_Grades"].Show(!_showsSkills), beast.typeId);

    const View skills = row["FR_Skills"].Show(_showsSkills);
    skills["Active"]
        .Show(!kind.activeSkillIcon.empty())
        .Text(Kit::Words(kind.activeSkillName))["SP_Skill"]
        .Picture(kind.activeSkillIcon);
    skills["Help"]
        .Show(!kind.helpSkillIcon.empty())
        .Text(Kit::Words(kind.helpSkillName))["SP_Skill"]
        .Picture(kind.helpSkillIcon);
    row["BT_Rate"].Click([this] {
        // The choice belongs to the pop-up, not to the row, so one tap turns all candidates over.
        _showsSkills = !_showsSkills;
        Refresh();
    });

    // The typeId is copied, while the slot is read from the fields at the tap, so it is the one
    // from the latest Open.
    const Callback<> choose = [this, typeId = beast.typeId] {
        Owner<UI_Beast>().ChangeBeast(_changeType, _changeSubId, typeId);
        Hide();
    };
    // An empty slot offers BT_Go and a taken one BT_Change. Both do the same; only the exchange
    // can bear a dot, as it compares the candidate with the occupant.
    row["BT_Go"].Show(!occupant).Click(choose);
    row["BT_Change"]
        .Show(occupant != nullptr)
        .Click(choose)
        .Dot(occupant && BeastManager::BeastOneChange(*occupant, beast));
}
