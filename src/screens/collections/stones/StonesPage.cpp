/*
 * Runs the page where magic stones are put into the five slots of three plans, by tapping or by
 * dragging. The plans live in the player's bag; the page itself keeps the chosen stone, the
 * dragged one and whether a tap on a slot will place the choice. Both ways of placing end in Put,
 * which edits a copy of the plans and passes it to Change; Change stores it, sends it, and
 * restores the old plans if the server refuses. Refresh then redraws slots and list from the bag,
 * so the list holds exactly the stones that the current plan lacks.
 */
#include "screens/collections/stones/StonesPage.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PropRecords.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/ClickListener.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Interface.h"
#include "features/collections/stones/MagicStone.h"
#include "net/requests/UnitRequests.h"
#include "screens/collections/stones/StoneDetails.h"
#include "screens/collections/stones/UI_Prop.h"
#include "services/AudioManager.h"
#include "settings/BattleSettings.h"
#include "settings/ItemSettings.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kStonePlans = 3, kStoneSlots = 5;

// Plans count from 1. A number outside 1 to 3 is pulled to the nearest, so the index in
// SlottedStones stays valid.
int CurrentStonePlan() { return std::clamp(PlayerBag::Instance().myPropData->curMapID, 1, kStonePlans); }

/// Whole, whatever the server has sent.
IntLists StonePlans()
{
    // Works on a copy, so editing the result doesn't touch the bag. Missing slots are filled with
    // 0, which means empty: {7, 9} becomes {7, 9, 0, 0, 0}. Surplus entries are cut off.
    IntLists plans = PlayerBag::Instance().myPropData->Map;
    plans.resize(kStonePlans);
    for (Ints& plan : plans) {
        plan.resize(kStoneSlots);
    }
    return plans;
}

Ints SlottedStones() { return StonePlans()[CurrentStonePlan() - 1]; }

bool IsInMap(int id) { return std::ranges::count(SlottedStones(), id) > 0; }

bool IsStoneSlotOpen(int place) { return PlayerLevel::Instance().Level >= GameDefines::PropMapUnlockArr.at(place); }

bool HasUnslottedStone()
{
    // The stone kHidden is left out, so owning it alone doesn't raise a notice or a hint.
    return std::ranges::any_of(PlayerBag::Instance().myPropData->ownPropList,
        [](const auto& own) { return own->propId != MagicStone::kHidden && !IsInMap(own->propId); });
}

/// The finger's way from which a press is a drag.
float StoneDragStart()
{
    // On a screen 1080 wide, the finger has to travel 60.
    constexpr float kShareOfWidth = 1.f / 18;
    return Interface::Screen().x * kShareOfWidth;
}

}

void StonesPage::Initialize()
{
    for (int plan = 1; plan <= kStonePlans; ++plan) {
        const View button = Ui(Format("BT_Plan_{0}", plan)).Click([this, plan] { OnClickChangeMap(plan); });
        button["SP_Active"].Text(Kit::Words("方案{0}", plan));
        button["SP_inActive"].Text(Kit::Words("方案{0}", plan));
    }
    for (int place = 0; place < kStoneSlots; ++place) {
        // The nodes are named from 1, while places in code count from 0.
        _slots.push_back(Ui(Format("FR_UseStone/{0}", place + 1)).Click([this, place] { OnClickUse(place); }));
        // Placing 0 empties the slot.
        _slots.back()["BT_Equip"].Click([this, place] { Put(place, 0); });
        ClickListener& finger = ClickListener::On(_slots.back().GetNode());
        finger.onPress.Set([this](Node&, bool down) { OnPressUse(down); });
        finger.onDrag.Set([this, place](Node&, Vec2 movement) { OnDragUse(place, movement); });
    }
    Ui("FR_UseStone/FR_Mask").Click([this] { SetLastButtom(0); });
}

void StonesPage::OnShow()
{
    // The page may have been left in the middle of a drag, so the choice, the lifted stone and the
    // locked scrolling are all reset before it shows again.
    _chosen = _dragged = 0;
    _placing = false;
    OnSetDragScrollView(true);
    Ui("DragPrefab").Hide();
    RefreshOn({ EID_PropRefreshList, EID_UpdateGoodData });
    AudioManager::Instance().PlayMainSceneBGM();
}

void StonesPage::Refresh()
{
    RefreshMap();
    RefreshList();
    Owner<UI_Prop>().Refresh();
    const auto target = [](View view) { return view ? Ref<Node>(view.GetNode()) : Ref<Node>(); };
    // These must follow RefreshList, which names the cells by stone id; the second search finds
    // its cell by that name. An empty reference clears a target that no longer suits.
    NewbeeGuide::Instance().magicStoneCanLevelWear = target(NewBeeCanMagicLevelWear());
    NewbeeGuide::Instance().magicStoneCanLevelList = target(NewBeeCanMagicLevelList());
}

View StonesPage::NewBeeCanMagicLevelWear() const
{
    for (int place = 0; place < kStoneSlots; ++place) {
        const std::optional<MagicStone> stone = MagicStone::Of(SlottedStones()[place]);
        if (stone && IsStoneSlotOpen(place) && stone->SuitsLesson()) {
            return _slots[place];
        }
    }
    return {};
}

View StonesPage::NewBeeCanMagicLevelList() const
{
    for (const MagicStone& stone : MagicStone::All()) {
        if (!IsInMap(stone.id) && stone.SuitsLesson()) {
            return Ui("Stones")[ToText(stone.id)];
        }
    }
    return {};
}

void StonesPage::RefreshMap()
{
    for (int plan = 1; plan <= kStonePlans; ++plan) {
        const View button = Ui(Format("BT_Plan_{0}", plan));
        button["SP_Active"].Show(plan == CurrentStonePlan());
        button["SP_inActive"].Show(plan != CurrentStonePlan());
    }
    for (int place = 0; place < kStoneSlots; ++place) {
        ShowSlot(_slots[place], place);
        // While a stone is being placed, a finger points at each slot that can take it.
        Ui(Format("FR_Fingers/SP_Finger_{0}", place + 1)).Show(_placing && IsStoneSlotOpen(place));
    }
    Ui("LB_Power").Number(Util::GetPropTotalPower(PlayerPower::Instance().GetPlayerPower()));
}

void StonesPage::ShowSlot(View slot, int place)
{
    constexpr int kLockedText = 20495, kRateText = 20634;
    const bool open = IsStoneSlotOpen(place);
    // A closed slot counts as empty here, even if the plan names a stone for it.
    const std::optional<MagicStone> stone = open ? MagicStone::Of(SlottedStones()[place]) : std::nullopt;
    slot["FR_Locked"].Show(!open).Text(Kit::Words(kLockedText, GameDefines::PropMapUnlockArr[place]));
    // An empty slot calls for attention only when some owned stone is in no slot of this plan.
    slot["FR_Null"].Show(open && !stone)["SP_Notice"].Show(HasUnslottedStone());
    if (const View active = slot["FR_Active"].Show(stone.has_value()); stone) {
        StoneLook::Show(active, *stone);
        active["LB_Rate"].Text(Kit::Words(kRateText, Format("{0:0%}", GameDefines::MagicStoneRate)));
        ShowBar(active, *stone);
    }
}

void StonesPage::RefreshList()
{
    std::vector<MagicStone> listed;
    for (const MagicStone& stone : MagicStone::All()) {
        if (!IsInMap(stone.id)) {
            listed.push_back(stone);
        }
    }
    Kit::Fill(Ui("Stones"), std::move(listed), [this](View cell, const MagicStone& stone) { ShowListed(cell, stone); });
}

void StonesPage::ShowListed(View cell, const MagicStone& stone)
{
    // The name is what NewBeeCanMagicLevelList looks for, so it must stay the plain id.
    cell.GetNode().SetName(ToText(stone.id));
    StoneLook::Show(cell, stone);
    StoneLook::ShowPieces(cell["Pieces"], stone);
    cell["Icon"]["SP_Icon"].Tint(stone.owned || stone.PiecesDue() ? "paper-light" : "lilac-shade");
    // One piece is enough to remove the lock, though the stone can't be made yet.
    cell["lockSprite"].Show(!stone.owned && stone.Pieces() < 1);
    ShowBar(cell, stone);
    // The handlers run long after this call, so they hold copies and not the reference to the
    // stone.
    const int id = stone.id;
    const bool owned = stone.owned;
    cell.Click([=, this] { owned ? OnClickProp_Unlocked(id) : OnClickPorp_Locked(id); });
    ClickListener& finger = ClickListener::On(cell.GetNode());
    finger.onPress.Set([this](Node&, bool down) { OnPressProp(down); });
    finger.onDrag.Set([=, this](Node&, Vec2 movement) { owned ? OnDragProp(id, movement) : OnDragProp_Locked(); });
}

void StonesPage::ShowBar(View cell, const MagicStone& stone)
{
    constexpr int kLevelUpText = 50184001;
    const bool due = stone.PiecesDue() || stone.LevelDue();
    // The order decides: a stone not owned can only be composed, and a due star goes before a due
    // level.
    const std::string deed = !due ? Kit::Words("信息")
        : !stone.owned            ? Kit::Words("合成")
        : stone.PiecesDue()       ? Kit::Words("升星")
                                  : Kit::Words(kLevelUpText);
    cell["SP_Due"].Show(due);
    cell["FR_Buttons"]
        .Show(stone.id == _chosen)["BT_Info"]
        .Text(deed)
        .Picture(due ? "ui-btn" : "ui-btn-teal")
        .Click([this, id = stone.id] {
            SetLastButtom(0);
            Owner<UI_Prop>().OpenInfo(id);
        });
}

void StonesPage::SetLastButtom(int id)
{
    _chosen = id;
    // Choosing through here never starts placing; OnClickProp_Unlocked does that.
    _placing = false;
    Refresh();
}

void StonesPage::OnClickProp_Unlocked(int id)
{
    // Tapping an owned stone chooses it and waits for a slot; tapping the same one again calls
    // both off.
    _placing = id != _chosen;
    _chosen = _placing ? id : 0;
    Refresh();
}

void StonesPage::OnClickPorp_Locked(int id) { SetLastButtom(id == _chosen ? 0 : id); }

void StonesPage::OnClickUse(int place)
{
    constexpr int kHowToFillText = 530396;
    if (!IsStoneSlotOpen(place)) {
        return;
    }
    const int there = SlottedStones()[place];
    // Placing goes first, so a tap on a filled slot then replaces its stone instead of choosing
    // it.
    if (_placing) {
        Put(place, _chosen);
    } else if (there > 0) {
        SetLastButtom(there == _chosen ? 0 : there);
    } else if (HasUnslottedStone()) {
        Kit::Say(Kit::Words(kHowToFillText));
    }
}

void StonesPage::OnClickChangeMap(int plan)
{
    if (plan != CurrentStonePlan()) {
        Change(plan, StonePlans());
    }
}

void StonesPage::Put(int place, int id)
{
    IntLists plans = StonePlans();
    Ints& slots = plans[CurrentStonePlan() - 1];
    if (id > 0) {
        // If the stone already sits in another slot, that slot gets the one it pushes out. With
        // {7, 0, 9, 0, 0}, putting 9 into place 0 first gives {7, 0, 7, 0, 0} and then {9, 0, 7,
        // 0, 0}. The old value is copied, since the slots change during the replacement. With id 0
        // this is skipped, or every empty slot would receive the old stone.
        std::ranges::replace(slots, id, int { slots[place] });
        Kit::Pop(_slots[place]);
    }
    slots[place] = id;
    Change(CurrentStonePlan(), std::move(plans));
}

/// The change shows at once, and is taken back when the server doesn't accept it.
void StonesPage::Change(int plan, IntLists plans)
{
    const Ptr<PlayerBag::UserPropData> stones = PlayerBag::Instance().myPropData;
    // After the swaps the bag holds the new values, and the parameters hold the old ones for
    // takeBack to copy. They must come before Send, because SavePlan reads the plans from the bag.
    std::swap(stones->curMapID, plan);
    std::swap(stones->Map, plans);
    const auto takeBack = [this, stones, plan, plans] {
        stones->curMapID = plan;
        stones->Map = plans;
        Refresh();
    };
    // A request that isn't sent gets no answer, so the change is undone here at once.
    if (!Send([] { SavePlan(); }, takeBack)) {
        takeBack();
    }
    SetLastButtom(0);
}

void StonesPage::SavePlan()
{
    std::vector<std::string> texts;
    for (const Ints& plan : StonePlans()) {
        texts.push_back(ServerText::Joined(plan));
    }
    // All three plans go out each time, whichever one changed, so the number of texts must match
    // kStonePlans.
    NetManager::SendPropMap(CurrentStonePlan(), texts[0], texts[1], texts[2]);
}

void StonesPage::OnPressProp(bool down)
{
    // Both sums start afresh at every press and release, so that movement from one drag can't add
    // to the next.
    sumDragDeltaY = 0;
    Ycanceled = false;
    OnPressUse(down);
}

/// A stone leaves the list only to the left.
void StonesPage::OnDragProp(int id, Vec2 movement)
{
    constexpr float kShareOfHeight = 1.f / 6;
    // Movement to the left counts as positive and movement to the right takes it away again, so
    // only a net way to the left lifts the stone.
    sumDragDeltaX -= movement.x;
    sumDragDeltaY += movement.y;
    if (_dragged == 0 && !Ycanceled && sumDragDeltaX >= StoneDragStart()) {
        Lift(id);
    } else if (_dragged == 0 && _chosen != 0 && std::abs(sumDragDeltaY) > Interface::Screen().y * kShareOfHeight) {
        // A long vertical drag is meant as scrolling: on a screen 1920 high, more than 320 up or
        // down drops the choice and bars lifting until the next press.
        Ycanceled = true;
        SetLastButtom(0);
    }
    FollowFinger();
}

void StonesPage::OnDragProp_Locked()
{
    if (_chosen != 0) {
        SetLastButtom(0);
    }
}

void StonesPage::OnPressUse(bool down)
{
    sumDragDeltaX = 0;
    // The slots and, through OnPressProp, the list cells both report the release here, so this is
    // where a lifted stone is let go.
    if (!down && _dragged > 0) {
        Drop();
    }
}

/// It leaves a slot in any direction.
void StonesPage::OnDragUse(int place, Vec2 movement)
{
    const int id = SlottedStones()[place];
    // Adds up the path in all directions: a move of 30 left and 30 up counts as 60.
    sumDragDeltaX += std::abs(movement.x) + std::abs(movement.y);
    // The last condition also guards Lift, which dereferences the stone without a check.
    if (_dragged == 0 && sumDragDeltaX >= StoneDragStart() && IsStoneSlotOpen(place) && MagicStone::Of(id)) {
        // The slot looks empty during the drag although the plan still holds the stone; the
        // refresh after the drop puts the look right.
        _slots[place]["FR_Active"].Hide();
        _slots[place]["FR_Null"].Show();
        Lift(id);
    }
    FollowFinger();
}

void StonesPage::OnSetDragScrollView(bool scrolls)
{
    Ui("Stones")["Scrollview"].Get<ScrollView>()->SetScrollable(scrolls);
}

void StonesPage::Lift(int id)
{
    _dragged = id;
    // Otherwise the list would scroll along under the finger that carries the stone.
    OnSetDragScrollView(false);
    AudioManager::Instance().play(AudioFile::deathClipOfMonster0);
    Kit::Pop(Ui("DragPrefab"));
    Ui("SP_Stone").Picture(MagicStone::Of(id)->row.icon);
}

void StonesPage::FollowFinger()
{
    if (_dragged > 0) {
        Ui("DragPrefab").GetNode().SetWorldPosition(Input::LastWorldPosition());
    }
}

void StonesPage::Drop()
{
    // Cleared before anything else, so the stone no longer counts as dragged while the change
    // below is made and drawn.
    const int id = std::exchange(_dragged, 0);
    OnSetDragScrollView(true);
    Ui("DragPrefab").Hide();
    for (int place = 0; place < kStoneSlots; ++place) {
        const bool under
            = _slots[place].Get<TouchArea>()->Covers(Input::LastWorldPosition()) == TouchArea::Cover::Inside;
        // A closed slot, or the one that already holds the stone, is passed over, so dropping it
        // where it was sends no request.
        if (under && IsStoneSlotOpen(place) && SlottedStones()[place] != id) {
            return Put(place, id);
        }
    }
    // Let go anywhere else, the stone stays where the plan has it: dragging it out of a slot
    // doesn't remove it. The refresh restores the slot's look.
    SetLastButtom(0);
}
