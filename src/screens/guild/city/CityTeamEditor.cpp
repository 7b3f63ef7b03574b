/*
 * Keeps a working copy of the player's teams, lets units be dragged into it or tapped out of it,
 * and sends the whole of it when the page is dismissed. RefreshTeamSet builds the copy and the
 * sorted list; Drop and OnUnitDeleteClick change the copy and redraw both halves through Refresh.
 * SendSetFormation sends it, and the team update that follows closes the page through Leave, which
 * hides it before running the caller's callback. A second pop-up, opened from the morale labels,
 * lists the beasts with those in battle first.
 */
#include "screens/guild/city/CityTeamEditor.h"

#include "core/events/Guild.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/ClickListener.h"
#include "engine/input/Input.h"
#include "features/UnLockType.h"
#include "features/collections/BeastManager.h"
#include "features/missions/Unlocking.h"
#include "settings/BattleSettings.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

using CityLook::Season;

namespace {

constexpr int kBeastInBattle = 1;

// Team numbers run from 1 to this count, while the rows of the page count from 0.
int CityTeamCount() { return static_cast<int>(GameDefines::GVGUnlockParam.size()); }

bool IsContainsActor(int typeId, const FormationData& team)
{
    return CityLook::PlaceOf(typeId, team.actorsDic).has_value();
}
bool IsContainsBoard(int typeId, const FormationData& team)
{
    return CityLook::PlaceOf(typeId, team.boardsDic).has_value();
}

template <class Table> std::string CityUnitName(int typeId)
{
    const auto row = Table::Instance().GetData(static_cast<uint32_t>(typeId));
    return row ? Kit::Words(row->name_id) : "";
}

// Units are found by type, not by place, and a type that isn't there changes nothing.
template <class Unit> void TakeOut(Dict<int, Ptr<Unit>>& units, int typeId)
{
    if (const auto place = CityLook::PlaceOf(typeId, units)) {
        units.Remove(*place);
    }
}

/// At the first of `places` that is free, if one is. The unit leaves any other team.
template <class Unit>
void PutInto(const Dict<int, Ptr<FormationData>>& teams, int teamId, Dict<int, Ptr<Unit>> FormationData::* kind,
    const Ptr<Unit>& unit, const auto& places)
{
    // The team must exist in `teams`, since the result of Get is dereferenced unchecked. `kind`
    // picks the animals or the boards, so both follow the same rules.
    auto& units = (*teams.Get(teamId)).*kind;
    // The free place is looked for before the unit is taken from anywhere, so a drop on a full
    // team leaves the unit where it was.
    const auto free = std::ranges::find_if(places, [&](int place) { return !units.Contains(place); });
    if (!unit || free == places.end()) {
        return;
    }
    // This also goes through locked teams. TeamOf doesn't report a unit that stands in one, so it
    // can be dragged, and here it leaves that team.
    for (const auto& [id, team] : teams) {
        TakeOut((*team).*kind, unit->typeId);
    }
    units.Set(*free, unit);
}

/// A <BeastCell>.
void ShowMoraleBeast(View cell, const BeastInfo& beast)
{
    if (const auto row = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(beast.typeId))) {
        Kit::ShowIcon(cell, row->beastSmallIcon, row->quality);
    }
    cell["LB_Num"].Hide();
    Kit::ShowStars(cell["FR_Stars"], beast.star);
}

bool SortBySubId(const Ptr<BeastInfo>& a, const Ptr<BeastInfo>& b) { return a->battleSubId < b->battleSubId; }

// The greatest value comes first, whereas SortBySubId puts the lowest number first.
bool SortByInhibit(const Ptr<BeastInfo>& a, const Ptr<BeastInfo>& b)
{
    return GVGManager::GetBeastInhibit(*a) > GVGManager::GetBeastInhibit(*b);
}

}

void CityTeamEditor::Initialize()
{
    CityPopUp::Initialize();
    curDragDisplayObj = Ui("DragPrefab");
    Ui("FR_Bg/LB_Tip").Click([this] { OnInhibitClick(); });
}

void CityTeamEditor::OnShow()
{
    // A team update doesn't redraw this page, as its working copy may differ from the season's
    // teams; the event serves only to notice that a save was answered.
    Listen(EID_GVGMyTeamUpdate, EventCallBack::Of<&CityTeamEditor::EventMyTeamUpdate>(this));
}

void CityTeamEditor::OnHide()
{
    // The page can be hidden in the middle of a drag. Without this the dragged picture would still
    // count as shown, and the list would stay unscrollable at the next opening.
    EndDrag();
    _save.Release();
    // Left set, it would let the first unasked team update close the page when it is opened again.
    _sent = false;
}

void CityTeamEditor::RefreshTeamSet(Callback<> onLeft)
{
    _onLeft = std::move(onLeft);
    _setUnitDic.Clear();
    for (int teamId = 1; teamId <= CityTeamCount(); ++teamId) {
        // A team that the season doesn't have gets no entry, so OpenTeam returns null for it even
        // when enough battles were fought.
        if (const auto team = Season().myTeamInfoDic.Get(teamId)) {
            _setUnitDic.Set(teamId,
                MakePtr<FormationData>(FormationData {
                    .actorsDic = team->formation->actorsDic, .boardsDic = team->formation->boardsDic }));
        }
    }
    auto animals = CityLook::UnitsOf(PlayerUnits::Instance()._newActorDic);
    auto boards = CityLook::UnitsOf(PlayerUnits::Instance()._newBoardDic);
    // The original board isn't listed, so it can't be dragged into a team.
    std::erase_if(boards, [](const auto& board) { return board->typeId == GameDefines::OriginalBoardId; });
    // Animals and boards are sorted apart and then joined, so a strong board still comes after the
    // weakest animal.
    std::ranges::stable_sort(animals, GVGManager::SortActorByPower);
    std::ranges::stable_sort(boards, GVGManager::SortBoardByPower);
    _unitList.clear();
    for (const auto* units : { &animals, &boards }) {
        for (const Ptr<NewUnitData>& unit : *units) {
            // Comparing the addresses tells which of the two vectors the loop is in, and so the
            // kind of the unit.
            _unitList.push_back({ unit, units == &animals });
        }
    }
    Show();
    ShowTeamSetList(true);
}

void CityTeamEditor::Refresh()
{
    ShowTeamSetList(false);
    ShowTeamSetDetail();
}

Ptr<FormationData> CityTeamEditor::OpenTeam(int teamId) const
{
    // Null has two causes: too few battles for this number, or no such team in the working copy.
    return Season().totalBattleCount >= GVGManager::BattlesToUnlock(teamId) ? _setUnitDic.Get(teamId) : nullptr;
}

int CityTeamEditor::TeamOf(const ListedUnit& listed) const
{
    for (const auto& [teamId, team] : _setUnitDic) {
        // The kind selects which dictionary is searched, so an animal and a board with the same
        // type number aren't taken for each other.
        if (OpenTeam(teamId) && (listed.isAnimal ? IsContainsActor : IsContainsBoard)(listed.unit->typeId, *team)) {
            return teamId;
        }
    }
    return 0;
}

void CityTeamEditor::ShowTeamSetList(bool isReset)
{
    Kit::Fill(Ui("FR_List"), _unitList, [this](View row, const ListedUnit& listed) {
        const NewUnitData& unit = *listed.unit;
        CityLook::ShowUnit(row["Unit"], unit, listed.isAnimal);
        row["LB_Name"].Text(
            listed.isAnimal ? CityUnitName<TableAnimals>(unit.typeId) : CityUnitName<TableBoards>(unit.typeId));
        row["LB_Level"].Text(Kit::Words("{0}级", unit.level));
        const int teamId = TeamOf(listed);
        row["LB_TeamID"].Show(teamId > 0).Text(Kit::Words("队伍{0}", teamId));
        ClickListener& finger = ClickListener::On(row.GetNode());
        // The handlers hold `listed` by value, as the row's reference ends with this call while
        // they run on later touches.
        finger.onPress.Set([this, listed](Node&, bool isPress) { OnTeamSetPress(listed, isPress); });
        finger.onDrag.Set([this, listed](Node&, Vec2) { OnTeamSetDrag(listed); });
    });
    if (isReset) {
        Kit::ScrollTo(Ui("FR_List"));
    }
}

void CityTeamEditor::ShowTeamSetDetail()
{
    Kit::FillRows(Ui("FR_Team"), CityTeamCount(), [this](View card, int index) {
        const int teamId = index + 1;
        const Ptr<FormationData> team = OpenTeam(teamId);
        // OnTeamSetPress reads the team number back from this name when a unit is let go over the
        // card, so the name must stay a plain number.
        card.GetNode().SetName(ToText(teamId));
        card["FR_Locked"].Show(!team)["LB_TeamName"].Text(Kit::Words("队伍{0}", teamId));
        card["FR_Unlcok"].Show(bool(team))["LB_TeamName"].Text(Kit::Words("队伍{0}", teamId));
        if (team) {
            ShowTeam(card["FR_Unlcok"], teamId, *team);
        }
    });
}

void CityTeamEditor::ShowTeam(View card, int teamId, FormationData& team)
{
    card["LB_Power"].Number(GVGManager::GetFormationPower(team));
    const Ptr<BeastInfo> beast = BeastManager::Instance().GetBattleInfoBySubId(kBeastInBattle, teamId);
    if (const View morale = card["FR_Inhibit"]; morale.Show(bool(beast)).Shown()) {
        morale.Click([this] { OnInhibitClick(); });
        morale["LB_Value"].Text(Kit::Words("士气{0}", GVGManager::GetInhibitValue(team, teamId)));
        ShowMoraleBeast(morale["Unit"], *beast);
    }
    // Units are passed on as a plain sequence without their places. The slots fill from the front,
    // and a slot's index isn't a place in the formation, which is why a tap removes by type.
    ShowSlots(card["FR_Animal"], teamId, CityLook::UnitsOf(team.actorsDic), true);
    ShowSlots(card["FR_Branch"], teamId, CityLook::UnitsOf(team.boardsDic), false);
}

void CityTeamEditor::ShowSlots(View slots, int teamId, const std::vector<Ptr<NewUnitData>>& units, bool areAnimals)
{
    const size_t count
        = areAnimals ? GameDefines::AnimalFormationPosArr.size() : GameDefines::BoardFormationPosArr.size();
    Kit::FillRows(slots, static_cast<int>(count), [&](View slot, int index) {
        const Ptr<NewUnitData> unit = index < std::ssize(units) ? units[index] : nullptr;
        slot["None"].Show(!unit);
        slot["Unit"].Show(bool(unit));
        // Clears the handler of an earlier draw first, or an emptied slot would still try to
        // remove the unit it used to show.
        slot.Click({});
        if (unit) {
            CityLook::ShowUnit(slot["Unit"], *unit, areAnimals);
            slot.Click([=, this] { OnUnitDeleteClick(teamId, unit->typeId, areAnimals); });
        }
    });
}

void CityTeamEditor::OnTeamSetPress(const ListedUnit& listed, bool isPress)
{
    if (isPress) {
        _pressedAt = Input::LastPosition().x;
    }
    // A press only notes where the finger came down. A release counts as a drop only if a drag had
    // begun, which the visible drag picture tells.
    if (isPress || !curDragDisplayObj.Shown()) {
        return;
    }
    // Ends the drag before looking for a card, so letting go outside the teams also hides the
    // picture and gives scrolling back.
    EndDrag();
    const Node& cards = Ui("FR_Team/FR_Cards").GetNode();
    for (const Ref<Node>& hit : Input::HitsAt(Input::LastPosition())) {
        // Only a direct child of the cards' node counts as a card, because the hits can include
        // other nodes whose names aren't team numbers. Locked teams are passed over.
        if (hit->Parent().Get() == &cards && OpenTeam(NumberOr(hit->Name()))) {
            Drop(listed, NumberOr(hit->Name()));
            return;
        }
    }
}

void CityTeamEditor::OnTeamSetDrag(const ListedUnit& listed)
{
    // About 71 units. A finger that came down at x 600 lifts nothing at 540, having gone 60, but
    // lifts the unit at 520, having gone 80. Smaller or rightward moves leave the list free to
    // scroll.
    constexpr float kWayToLift = 1280.f / 18; // to the left
    if (!curDragDisplayObj.Shown()) {
        // A unit already in an open team can't be lifted; it has to be tapped out of its slot
        // first. Once the picture is shown neither test is made again, so the finger may go back
        // to the right.
        if (_pressedAt - Input::LastPosition().x < kWayToLift || TeamOf(listed) > 0) {
            return;
        }
        CityLook::ShowUnit(curDragDisplayObj.Show()["Unit"], *listed.unit, listed.isAnimal);
        OnSetDragScrollView(false);
    }
    curDragDisplayObj.GetNode().SetWorldPosition(Input::LastWorldPosition());
}

void CityTeamEditor::OnSetDragScrollView(bool show)
{
    // Does nothing if the list or its scroll view isn't there.
    if (const auto list = Ui().Optional("FR_List").Optional("Scrollview").Get<ScrollView>()) {
        list->SetScrollable(show);
    }
}

void CityTeamEditor::EndDrag()
{
    curDragDisplayObj.Hide();
    OnSetDragScrollView(true);
}

/// `listed` is a copy: drawing the list replaces the handler that holds it.
void CityTeamEditor::Drop(ListedUnit listed, int teamId)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    const int typeId = listed.unit->typeId;
    if (listed.isAnimal) {
        PutInto(_setUnitDic, teamId, &FormationData::actorsDic, player._newActorDic.Get(typeId),
            GameDefines::AnimalFormationPosArr);
    } else {
        // Boards fill from the last place to the first, unlike animals. The order is reversed in a
        // local variable, since the setting itself is used by each later drop.
        auto places = GameDefines::BoardFormationPosArr;
        std::ranges::reverse(places);
        PutInto(_setUnitDic, teamId, &FormationData::boardsDic, player._newBoardDic.Get(typeId), places);
    }
    Refresh();
}

void CityTeamEditor::OnUnitDeleteClick(int teamId, int typeId, bool isAnimal)
{
    FormationData& team = *_setUnitDic.Get(teamId);
    if (!isAnimal) {
        TakeOut(team.boardsDic, typeId);
    } else if (team.actorsDic.Size() > 1) {
        // Only a team with two or more animals gives one up, so tapping can't empty it. Boards
        // have no such minimum.
        TakeOut(team.actorsDic, typeId);
    } else {
        Kit::Say(Kit::Words("至少需要一个伙伴驻扎在队伍中"));
    }
    Refresh();
}

void CityTeamEditor::OnInhibitClick() { Kit::PageOf<CityMoraleList>(*GetNode().Parent(), "FR_InhibitList").Show(); }

/// The page stays until the reply, so that a refusal doesn't lose the player's work.
void CityTeamEditor::SendSetFormation()
{
    // With no team there is nothing to save and no reply to wait for, so the page closes at once.
    if (_setUnitDic.Empty()) {
        Leave();
        return;
    }
    // After a failure the page stays open with the working copy intact, and the player chooses
    // whether to drop it. Clearing `_sent` keeps an unasked update from closing the page
    // meanwhile.
    const auto failed = [this] {
        _sent = false;
        Kit::Ask(Kit::Words("队伍没能保存，要放弃这次修改吗？"), { this, [this] { Leave(); } });
    };
    // If the guard doesn't take the request, the edit is neither marked as sent nor tracked.
    if (!_save.Send([this] { GVGManager::SendTeams(CityWarCodes::kSetTeams, _setUnitDic); }, failed)) {
        return;
    }
    _sent = true;
    // A team that doesn't exist counts as 0: with teams 1 and 2 only, group_strength_3 is 0.
    const auto power
        = [this](int id) { return _setUnitDic.Contains(id) ? GVGManager::GetFormationPower(*_setUnitDic.Get(id)) : 0; };
    CityLook::Track("gvg_edit_group",
        { { "group_strength_1", power(1) }, { "group_strength_2", power(2) }, { "group_strength_3", power(3) } });
}

/// The teams also come unasked, when one of them is attacked.
void CityTeamEditor::EventMyTeamUpdate()
{
    // Both tests are needed. Without `_sent` an attack on a team would close the page during
    // editing; without Busy an update that comes while the save is under way would pass for its
    // reply.
    if (_sent && !_save.Busy()) {
        Leave();
    }
}

void CityTeamEditor::Leave()
{
    Hide();
    _onLeft();
}

void CityMoraleList::Initialize()
{
    CityPopUp::Initialize();
    Ui("BT_Goto").Click([this] {
        if (Util::IsUnlockFunctionAndTips(UnLockType::Beast, false)) {
            Hide();
            OpenScreen(UIID_Beast);
        }
    });
}

void CityMoraleList::ShowInhibitDetail()
{
    // A vector of its own, so that sorting doesn't change the order in the manager's list.
    std::vector<Ptr<BeastInfo>> beasts = BeastManager::Instance().beastInfoList;
    // Moves the beasts in battle to the front and returns the rest as `idle`. Of five beasts with
    // two in battle, the first two are then sorted by team number and the other three by morale,
    // greatest first.
    const auto idle = std::ranges::stable_partition(
        beasts, [](const auto& beast) { return beast->battleStatus == kBeastInBattle; });
    std::stable_sort(beasts.begin(), idle.begin(), SortBySubId);
    std::ranges::stable_sort(idle, SortByInhibit);
    Kit::Fill(Ui("FR_Beasts"), std::move(beasts), [](View row, const Ptr<BeastInfo>& beast) {
        const auto kind = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(beast->typeId));
        ShowMoraleBeast(row["Unit"], *beast);
        // A beast without a table row keeps its line, with an empty name and the colour of quality
        // 0.
        row["LB_Name"]
            .Text(kind ? Kit::Words(kind->beastName) : "")
            .Tint(Util::GetQualityColor(kind ? kind->quality : 0));
        row["LB_Team"].Show(beast->battleStatus == kBeastInBattle).Text(Kit::Words("队伍{0}", beast->battleSubId));
        row["LB_Info"].Text(
            Kit::Words("士气 [8CD600]+{0}[-]", GameDefines::InhibitBaseValue + GVGManager::GetBeastInhibit(*beast)));
    });
    Kit::ScrollTo(Ui("FR_Beasts"));
}
