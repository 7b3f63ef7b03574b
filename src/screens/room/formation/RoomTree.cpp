/*
 * Draws the selected plan on the slots of its layout, with levels, stars and red points, and
 * changes their look while a unit is picked or dragged. SetTree is the base: it shows one layout,
 * collects its slots and writes each unit's type into them. The other methods rely on those slots
 * and types, so it has to run before them. Highlight and Lift change only the look, and
 * EndHighlight undoes both by drawing everything from the plan again.
 */
#include "screens/room/formation/RoomTree.h"

#include "core/player/PlayerUnits.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/room/UnitNotices.h"
#include "screens/room/RoomLook.h"
#include "screens/room/RoomRedPoints.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FormationSlots.h"

namespace {

bool IsAnimalSlot(const CanReplacedObj& slot) { return slot.info.beReplacedType == BeReplacedType::Animal; }

/// An animal's slot is its picture alone; the marks lie beside it.
View MarksOf(const CanReplacedObj& slot) { return IsAnimalSlot(slot) ? *slot.GetNode().Parent() : slot.GetNode(); }

void DressBoard(View slot, std::string_view stick, std::string_view rope, std::string_view knot)
{
    slot["SP_Stick"].Picture(stick);
    slot["SP_StickLeft"].Picture(stick);
    slot["SP_Rope"].Picture(rope);
    slot["SP_Knot"].Picture(knot);
}

void DrawMarks(View marks, const RoomUnit& unit)
{
    // An empty slot and a plain board have neither level nor stars. The nodes are used again for
    // each drawing, so the red point of a former unit has to be hidden here too.
    const bool marked = unit.typeId > 0 && !unit.IsPlainBoard();
    const View level = marks["FR_UnitLevel"].Show(marked);
    const View stars = marks[unit.isAnimal ? "FR_StarTeam" : "FR_StarTeamBranch"].Show(marked);
    if (!marked) {
        marks["RedPoint"].Hide();
        return;
    }
    if (!GameConfige::_editMode) {
        level["LB_Level"].Text(Kit::Level(unit.Level()));
    }
    Kit::ShowUnitStars(stars["parent"], unit.Star());
    stars["LB_Upstar"].Show(unit.CanGrow());
}

void SetBlinking(Node& slot, bool blinks)
{
    constexpr float kFaintest = 0.5f;
    auto& blink = slot.GetOrAdd<TweenAlpha>();
    blink.from = kFaintest;
    blink.SetStyle(Tween::Style::PingPong);
    blink.SetEnabled(blinks);
    // Needed above all when the blinking ends: the slot would otherwise keep whatever faintness it
    // had just reached.
    blink.SetValue(1);
}

}

/// Each slot gets a hand in the hint of its layout and kind. The hints lie over the whole tree.
void RoomTree::OnCreate()
{
    const Node& hand = View(*GetNode().Parent())["FR_Fingers/SP_Finger"].GetNode();
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        Node& layout = *GetNode().Child(i);
        for (const Ref<CanReplacedObj>& slot : layout.AllBelow<CanReplacedObj>()) {
            Node& copy = hand.Copy(&Fingers(layout.Name(), IsAnimalSlot(*slot)).GetNode());
            // The copy lies in the hint and not in the layout, so the offsets are added up. A
            // layout at (10, 0), marks at (5, 20) and a hand at (0, -8) give (15, 12).
            copy.SetPosition(layout.Position() + MarksOf(*slot).GetNode().Position() + hand.Position());
            copy.SetActive(true);
        }
    }
}

View RoomTree::Fingers(std::string_view layout, bool animals) const
{
    return View(*GetNode().Parent())[Format("FR_Fingers/FR_Tree{0}_{1}", layout, animals ? "Animals" : "Branchs")];
}

void RoomTree::SetTree()
{
    const FormationData& plan = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    // If no layout bears the plan's number, the list stays empty and nothing is drawn on slots of
    // a hidden layout.
    _slots.clear();
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        Node& layout = *GetNode().Child(i);
        layout.SetActive(layout.Name() == ToText(plan.formationID));
        if (layout.Active()) {
            _slots = layout.AllBelow<CanReplacedObj>();
        }
    }
    for (const Ref<CanReplacedObj>& slot : _slots) {
        if (IsAnimalSlot(*slot)) {
            const Ptr<NewActorData> animal = plan.actorsDic.Get(slot->info.posID);
            // 0 marks an empty animal place, which Highlight looks for later.
            slot->info.typeID = animal ? animal->typeId : 0;
            DrawAnimal(*slot);
        } else {
            const Ptr<NewBoardData> board = plan.boardsDic.Get(slot->info.posID);
            // An empty board place shows the plain board, so the tree has no gaps.
            slot->info.typeID = board ? board->typeId : GameDefines::OriginalBoardId;
            DrawBoard(*slot);
        }
    }
    // Comes after the loop, since it reads the types written there. The red points follow for the
    // same reason.
    SetCanUpgradeActive(true);
    _redPoints.Stop();
    _redPoints = StartOnApp(this, ShowRedPoints());
}

void RoomTree::SetCanUpgradeActive(bool active)
{
    for (const Ref<CanReplacedObj>& slot : _slots) {
        const RoomUnit unit = RoomUnit::Of(slot->info);
        // Ownership is tested first, so an empty slot or a plain board never gets the mark. Either
        // a possible upgrade or an ability that can be raised is enough.
        MarksOf(*slot)["FR_UnitLevel/FR_CanUpgrade"].Show(active && unit.Owned() && !unit.IsPlainBoard()
            && (unit.CanUpgrade() || Util::CanObjAbility(unit.isAnimal, unit.typeId, -1)));
    }
}

void RoomTree::DrawBoard(CanReplacedObj& slot)
{
    // A type without a row keeps the pictures the slot had; its marks are drawn all the same.
    if (const auto row = TableBoards::Instance()[slot.info.typeID]) {
        DressBoard(slot.GetNode(), row->icon, row->ropeIcon, row->knotIcon);
    }
    DrawMarks(MarksOf(slot), RoomUnit::Of(slot.info));
}

void RoomTree::DrawAnimal(CanReplacedObj& slot)
{
    const RoomUnit unit = RoomUnit::Of(slot.info);
    const RoomUnitRow row = unit.Row();
    // Without a row the error picture stands in, and the arm beside it is hidden.
    const View picture = View(slot.GetNode()).Picture(row.exists ? row.icon : GameDefines::ErrorSpriteName);
    picture["SP_HurtTip"].Show(RoomLook::IsHurt(unit));
    picture["SP_Crown"].Show(unit.IsHero());
    MarksOf(slot)["SP_Arm"].Show(row.exists);
    DrawMarks(MarksOf(slot), unit);
}

/// One unit a frame, for each goes through the whole bag. A new drawing ends it, so no answer comes late.
Routine RoomTree::ShowRedPoints()
{
    for (size_t i = 0; i < _slots.size(); ++i) {
        // Waits before the first unit too, so the drawing itself isn't slowed down by the search.
        co_await NextFrame();
        const RoomUnit unit = RoomUnit::Of(_slots[i]->info);
        MarksOf(*_slots[i])["RedPoint"].Show(RoomRedPoints::Badges(unit) || RoomRedPoints::EquipmentTab(unit));
    }
}

Maybe<Node> RoomTree::SlotOf(const RoomUnit& unit) const
{
    // Only the shown layout is searched; a unit that isn't on it gives null.
    const auto found = std::ranges::find(_slots, unit, [](const auto& slot) { return RoomUnit::Of(slot->info); });
    return found == _slots.end() ? nullptr : &(*found)->GetNode();
}

void RoomTree::Highlight(bool animals, bool pointing)
{
    constexpr float kAside = 0.45f;
    const int layout = PlayerUnits::Instance().GetCurrentPlayerFormation()->formationID;
    // The hands and the blinking appear only while something is dragged. A mere pick just fades
    // the slots of the other kind.
    _shownFingers = Fingers(ToText(layout), animals).Show(pointing);
    SetCanUpgradeActive(false);
    for (const Ref<CanReplacedObj>& slot : _slots) {
        const bool fits = IsAnimalSlot(*slot) == animals;
        MarksOf(*slot).Get<Widget>()->SetAlpha(fits ? 1 : kAside);
        // SetTree gives an empty board place the plain board's type, so the ghost picture is meant
        // for empty animal places.
        if (fits && slot->info.typeID == 0) {
            View(slot->GetNode()).Picture(GameDefines::GostAnimalName);
            SetBlinking(slot->GetNode(), pointing);
        }
    }
}

void RoomTree::EndHighlight()
{
    _shownFingers.Hide();
    for (const Ref<CanReplacedObj>& slot : _slots) {
        SetBlinking(slot->GetNode(), false);
        MarksOf(*slot).Get<Widget>()->SetAlpha(1);
    }
    // Has to come last. It doesn't touch blinking or alpha, and it replaces _slots, so after a
    // change of layout the old slots would stay faded. It brings back the pictures and upgrade
    // marks, and shows what has changed in the plan meanwhile.
    SetTree();
}

// Makes the slot look empty while its unit hangs on the finger. Its info stays as it was, because
// the release still needs the place number for the swap.
void RoomTree::Lift(CanReplacedObj& slot)
{
    const View lifted = slot.GetNode();
    if (IsAnimalSlot(slot)) {
        lifted.Picture(GameDefines::GostAnimalName)["SP_Crown"].Hide();
        MarksOf(slot)["SP_Arm"].Hide();
    } else {
        DressBoard(lifted, GameDefines::GostBoardName, GameDefines::GostRopeName, GameDefines::GostKnotName);
    }
    // Type 0 makes DrawMarks hide level, stars and red point.
    DrawMarks(MarksOf(slot), { 0, IsAnimalSlot(slot) });
    SetBlinking(slot.GetNode(), true);
}
