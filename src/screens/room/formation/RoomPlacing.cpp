/*
 * Turns clicks, presses and drags on list cells and tree slots into changes of the current
 * formation. One thing at a time is picked or dragged, and the shown mask stands for that state. A
 * drag goes through press, movement and release: the press prepares it, the first sufficient
 * movement calls BeginDrag, and the release finds a target slot and then places or swaps. Reset
 * ends whatever is going on and redraws the tree from the plan, so new state has to be set after
 * it and needed state read before it.
 */
#include "screens/room/formation/RoomPlacing.h"

#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "engine/input/ClickListener.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/formation/RoomPlans.h"
#include "screens/room/formation/RoomTree.h"
#include "screens/room/formation/RoomUnitList.h"
#include "services/AudioManager.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FormationSlots.h"
#include "util/Shortcuts.h"

UI_MyroomNew& RoomPlacing::Room() const { return *GetNode().GetAbove<UI_MyroomNew>(); }

void RoomPlacing::OnCreate()
{
    const View center = GetNode();
    _mask = center["SP_DragMask"];
    _dragImage = center["DragPrefab"];
    // The slots of all layouts are bound once. The handlers keep the slot and read its info only
    // when they run, so they stay right when the tree is redrawn with other units.
    for (const Ref<CanReplacedObj>& slot : center["FR_Tree"].GetNode().AllBelow<CanReplacedObj>()) {
        ClickListener& finger = ClickListener::On(slot->GetNode());
        finger.onClick.Set([this, slot] { OnFormationClick(*slot); });
        finger.onPress.Set([this, slot](Node&, bool pressed) { OnPressCanReplacedObj(*slot, pressed); });
        finger.onDrag.Set([this, slot] { OnDragCanReplacedObj(*slot); });
    }
}

void RoomPlacing::Reset()
{
    // Without this test each call at rest would redraw the whole tree through EndHighlight.
    if (!Busy()) {
        return;
    }
    if (_popUp) {
        _popUp->Destroy();
    }
    std::exchange(_currentGoods, {})["FR_Buttons_Obj"].Hide();
    _tempCanbeReplaceObj = {};
    _dragged.reset();
    _dragImage.Hide();
    _mask.Hide();
    Room().Tree().EndHighlight();
    Room().List().SetScrollable(true);
}

void RoomPlacing::SetBlackActive(bool animals, bool pointing)
{
    _mask.Show();
    Room().Tree().Highlight(animals, pointing);
}

void RoomPlacing::BeginDrag(const RoomUnit& unit)
{
    // Must come first: it would clear _dragged and hide the picture again. It also lets the list
    // scroll, which is stopped at the end here so that the finger moves the picture alone.
    Reset();
    _dragged = unit;
    RoomLook::ShowPicture(_dragImage, unit);
    Pop(_dragImage.Show().GetNode());
    SetBlackActive(unit.isAnimal, true);
    Room().List().SetScrollable(false);
}

// --- cells of the list

void RoomPlacing::BindCell(View cell, const RoomUnit& unit)
{
    ClickListener& finger = ClickListener::On(cell.GetNode());
    finger.onClick.Set([this, cell, unit] { OnClickGoods(cell, unit); });
    finger.onPress.Set([this](Node&, bool pressed) { OnPressGoods(pressed); });
    finger.onDrag.Set([this, unit](Node&, Vec2 movement) { OnDragGoods(unit, movement); });
}

void RoomPlacing::OnClickGoods(View cell, const RoomUnit& unit)
{
    if (Util::IsGuiding()) {
        return;
    }
    // Read before Reset, which clears both. A click while a slot is selected, or a second click on
    // the picked cell, only ends the selection; a click on another cell moves the pick there.
    const bool onlyEnds = SlotSelected() || (_currentGoods && &_currentGoods.GetNode() == &cell.GetNode());
    Reset();
    if (!onlyEnds) {
        _currentGoods = cell;
        Pop(cell["FR_Buttons_Obj"].Show().GetNode());
        SetBlackActive(unit.isAnimal, false);
    }
}

void RoomPlacing::OnDragGoods(const RoomUnit& unit, Vec2 movement)
{
    // Movement to the left uses up the distance set at the press, and movement to the right adds
    // to it. With 60 to go, steps of -25 and -25 leave 10, and a further -15 gives -5 and starts
    // the drag. From then on the sum no longer matters and the picture follows the finger.
    if (!_dragged) {
        sumDragDelta += movement.x;
        if (sumDragDelta > 0) {
            return;
        }
        AudioManager::Instance().play(AudioFile::deathClipOfMonster0);
        BeginDrag(unit);
    }
    _dragImage.GetNode().SetWorldPosition(Input::LastWorldPosition());
}

void RoomPlacing::OnPressGoods(bool pressed)
{
    constexpr float kShareOfWidth = 1.f / 18;
    // Renewed at press and release alike, so that no rest of an earlier gesture shortens the next
    // one. A screen 1080 wide gives 60.
    sumDragDelta = Interface::Screen().x * kShareOfWidth;
    if (pressed || !_dragged) {
        return;
    }
    // A copy, because Reset empties _dragged before the unit is placed.
    const RoomUnit unit = *_dragged;
    const bool guided = Util::IsGuiding();
    const Maybe<CanReplacedObj> target = guided ? CheckNewbeeRoomDrag(unit) : CheckNormalRoomDrag(unit);
    Reset();
    Room().List().ScrollToStart();
    // Without a target the drag simply ends, and the plan stays as it was.
    if (target) {
        Place(unit, *target);
    }
    if (guided) {
        RoomGuide::EndDrag();
    }
}

// While the player is guided, the finger's position doesn't count: the unit goes to the place the
// guide has set for it, or nowhere if the shown layout lacks that place.
Maybe<CanReplacedObj> RoomPlacing::CheckNewbeeRoomDrag(const RoomUnit& unit) const
{
    for (const Ref<CanReplacedObj>& slot : Room().Tree().Slots()) {
        if (slot->info.posID == RoomGuide::PlaceOf(unit)) {
            return *slot;
        }
    }
    return nullptr;
}

/// Anywhere over the tree the nearest slot of the unit's kind takes it.
Maybe<CanReplacedObj> RoomPlacing::CheckNormalRoomDrag(const RoomUnit& unit) const
{
    const Vec2 finger = Input::LastWorldPosition();
    if (!View(GetNode())["SP_Light_Check"].Get<Widget>()->Covers(finger)) {
        return nullptr;
    }
    Maybe<CanReplacedObj> nearest;
    float least = std::numeric_limits<float>::max();
    for (const Ref<CanReplacedObj>& slot : Room().Tree().Slots()) {
        const float distance = (slot->GetNode().WorldPosition() - finger).Length();
        // The kind is compared first, so a nearer slot of the other kind can't win. At equal
        // distances the earlier slot stays, and without a slot of the kind the result is null.
        if (RoomUnit::Of(slot->info).isAnimal == unit.isAnimal && distance < least) {
            least = distance;
            nearest = *slot;
        }
    }
    return nearest;
}

/// Who takes the place of a unit with equipment takes that over, which only the server can do.
void RoomPlacing::Place(const RoomUnit& unit, CanReplacedObj& target)
{
    const RoomUnit going = RoomUnit::Of(target.info);
    // The change itself, shared by both ways below. It runs at once when no equipment moves, and
    // otherwise only when RoomPlans carries out the pending change.
    const Callback<> put(&target, [this, unit, &target] {
        RoomPlan::Put(unit, target.info.posID);
        Land(target);
    });
    // Equipment moves only if the leaving unit is owned and wears something and the coming one can
    // wear it. The coming unit has to be owned, since its record is read here.
    if (const Ptr<NewUnitData> worn = going.Owned(); worn && !worn->equipList->empty() && unit.Owned()->IsCanEquip()) {
        Room().Plans().HandOver(RoomPlan::Exchange(unit, going), put);
        return;
    }
    // Taken before the plan changes; afterwards the former power could no longer be told for
    // UnitsChanged.
    const int oldPower = PlayerPower::Instance().GetPlayerPower();
    put();
    PlayerUnits::Instance().SendFormationToServer(false);
    Room().UnitsChanged(PowerChangeType::Formation, oldPower);
}

void RoomPlacing::Land(CanReplacedObj& slot)
{
    const bool animal = RoomUnit::Of(slot.info).isAnimal;
    AudioManager::Instance().play(animal ? AudioFile::Monster_Attracted : AudioFile::Blocked_Attack);
    Pop(slot.GetNode());
}

// --- slots of the tree

void RoomPlacing::OnFormationClick(CanReplacedObj& slot)
{
    constexpr int kNobodyThere = 3300475;
    const RoomUnit unit = RoomUnit::Of(slot.info);
    // Returns before Reset, so a click on a slot without an owned unit leaves a picked cell
    // picked.
    if (!unit.Owned()) {
        Kit::Say(Kit::Words(kNobodyThere));
        return;
    }
    // The hint tells the player to hold the cell and drag it over. The click still goes on and
    // selects the slot in place of the cell.
    if (_currentGoods) {
        Kit::Say(Kit::Words("按住它拖过去，就能换上"));
    }
    Reset();
    _tempCanbeReplaceObj = slot;
    // The copy hangs below the slot and sits at its origin, so it appears right on the unit. Reset
    // destroys it.
    _popUp = View(Room().GetNode())["an_tl/FR_UnitPerfab"].GetNode().Copy(&slot.GetNode());
    _popUp->SetName("tempInfoObj");
    _popUp->SetPosition({});
    const View popUp = View(*_popUp).Show();
    Room().List().ShowUnitCell(popUp, unit);
    popUp["FR_Buttons_Obj"].Show();
    SetBlackActive(unit.isAnimal, false);
}

void RoomPlacing::OnDragCanReplacedObj(CanReplacedObj& slot)
{
    if (!_dragged) {
        if (!canDargTree) {
            return;
        }
        // BeginDrag resets first, which would forget the slot and redraw it with its unit. So the
        // slot is noted and emptied only afterwards.
        BeginDrag(RoomUnit::Of(slot.info));
        _tempCanbeReplaceObj = slot;
        Room().Tree().Lift(slot);
    }
    _dragImage.GetNode().SetWorldPosition(Input::LastWorldPosition());
}

void RoomPlacing::OnPressCanReplacedObj(CanReplacedObj& slot, bool pressed)
{
    const bool occupied = slot.info.typeID > 0;
    // Decided at the press and valid for that one touch: an empty slot can't be dragged, nor can
    // any slot while a cell is picked. The release sets it to false again.
    canDargTree = pressed && occupied && !_currentGoods;
    if (pressed && occupied) {
        AudioManager::Instance().play(AudioFile::deathClipOfMonster0);
    }
    if (pressed || !_dragged) {
        return;
    }
    // Found while _dragged still tells the kind. The swap also comes before Reset, whose redraw
    // then shows the new places. Dropping a unit on its own slot swaps it with itself and changes
    // nothing.
    const Maybe<CanReplacedObj> target = SlotUnderFinger(_dragged->isAnimal);
    if (target) {
        RoomPlan::Swap(slot.info.posID, target->info.posID);
    }
    Reset(); // draws the tree anew
    Room().List().ScrollToStart();
    if (target) {
        Land(*target);
    } else {
        // Nothing fitting lay under the finger, so the unit shows up in its old slot again.
        Pop(slot.GetNode());
    }
}

Maybe<CanReplacedObj> RoomPlacing::SlotUnderFinger(bool animal) const
{
    // Unlike a cell's drop, which takes the nearest slot, this needs the finger on a slot. Hits
    // that are no slot, or a slot of the other kind, are passed over.
    for (const Ref<Node>& hit : Input::HitsAt(Input::LastPosition())) {
        if (const Maybe<CanReplacedObj> slot = hit->Get<CanReplacedObj>();
            slot && RoomUnit::Of(slot->info).isAnimal == animal) {
            return slot;
        }
    }
    return nullptr;
}
