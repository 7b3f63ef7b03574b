/*
 * Finds the places in the room that the tutorial points at, and serves its drag and change
 * lessons. The searches go through the units of RoomPlan in order and give the first fitting slot
 * or cell, or null. StoreTargets writes slots into NewbeeGuide; the other functions answer
 * questions about a unit or move a lesson on. Progress lives in NewbeeGuide and PlayerTutorial,
 * none is kept here.
 */
#include "screens/room/RoomGuide.h"

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/UnitData.h"
#include "features/room/UnitNotices.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/formation/RoomTree.h"
#include "tutorial/GuideScript.h"
#include "tutorial/NewbeeGuide.h"
#include "util/Shortcuts.h"

namespace {

Maybe<const GuideScript::DragLesson> LessonOn(const RoomUnit& unit)
{
    // Type and isAnimal must both match, so a hero and an animal with the same type number stay
    // apart.
    const auto found = std::ranges::find_if(
        GuideScript::kDragLessons, [&](const auto& each) { return unit == RoomUnit { each.type, each.isAnimal }; });
    return found == std::end(GuideScript::kDragLessons) ? nullptr : found;
}

/// The first node that `find` gives for a unit of the formation.
template <class Find> Maybe<Node> FirstInFormation(Find find)
{
    for (const RoomUnit& unit : RoomPlan::Units()) {
        const Ptr<NewUnitData> owned = unit.Owned();
        // A unit that is not owned, or for which `find` gives null, is passed over and the search
        // goes on.
        if (const Maybe<Node> found = owned ? find(unit, *owned) : nullptr) {
            return found;
        }
    }
    return nullptr;
}

template <class Test> Ref<Node> FirstSlotWhere(const RoomTree& tree, Test test)
{
    return FirstInFormation([&](const RoomUnit& unit, const NewUnitData& owned) {
        return test(unit, owned) ? tree.SlotOf(unit) : nullptr;
    }).Get();
}

template <class Number> Maybe<Node> FirstCellNamed(View cells, Number number)
{
    return FirstInFormation([&](const RoomUnit& unit, const NewUnitData& owned) -> Maybe<Node> {
        // IsCanEquip is asked before equipList is read. A number of 0 or less means that nothing
        // fits, and the next unit is tried, as it is when no cell has the name.
        const int name = cells && owned.IsCanEquip() ? number(unit.isAnimal, *owned.equipList) : 0;
        return name > 0 ? cells.GetNode().Find(ToText(name)) : nullptr;
    });
}

}

void RoomGuide::StoreTargets(const RoomTree& tree)
{
    NewbeeGuide& guide = NewbeeGuide::Instance();
    guide.animalCanWearAnEquip = FirstSlotWhere(tree, [](const RoomUnit& unit, const NewUnitData& owned) {
        return owned.IsCanEquip() && PlayerBag::Instance().UnitCanWearEquip(unit.isAnimal, *owned.equipList);
    });
    guide.animalCanLevelUp = tree.SlotOf({ kFirstAnimal, true }).Get();
    guide.animalCanFormation = tree.SlotOf({ 0, true }).Get();
    guide.animalWearedEquip = FirstSlotWhere(tree,
        [](const RoomUnit&, const NewUnitData& owned) { return owned.IsCanEquip() && !owned.equipList->empty(); });
    guide.unitCanSoul = FirstSlotWhere(tree, [&](const RoomUnit& unit, const NewUnitData&) {
        // One number covers both kinds: an animal of type 12 is 12, a hero of type 12 is
        // kHeroOffset + 12. tempSoulUnitId must be set before this runs.
        return unit.typeId + (unit.isAnimal ? 0 : kHeroOffset) == guide.tempSoulUnitId;
    });
    guide.animalBadge = FirstSlotWhere(tree, [](const RoomUnit& unit, const NewUnitData&) { return unit.isAnimal; });
}

Maybe<Node> RoomGuide::NewBeeCanWearEquipPart(View cells)
{
    constexpr int kAnimalParts = 4;
    return FirstCellNamed(cells, [](bool isAnimal, const GoodList& worn) {
        // A hero's parts 5 to 8 become cells 1 to 4. A result of 0 turns into -4, which still
        // counts as none.
        return PlayerBag::Instance().UnitWearEquipPart(isAnimal, worn) - (isAnimal ? 0 : kAnimalParts);
    });
}

Maybe<Node> RoomGuide::NewBeeCanWearEquipChoose(View cells)
{
    return FirstCellNamed(cells,
        [](bool isAnimal, const GoodList& worn) { return PlayerBag::Instance().UnitWearEquipChoose(isAnimal, worn); });
}

int RoomGuide::PlaceOf(const RoomUnit& unit)
{
    const auto lesson = LessonOn(unit);
    return lesson ? lesson->place : 0;
}

bool RoomGuide::AsksFor(const RoomUnit& unit)
{
    const auto lesson = LessonOn(unit);
    return lesson && NewbeeGuide::Instance().IsGuiding(lesson->lesson);
}

void RoomGuide::EndDrag()
{
    NewbeeGuide::Instance().EndGuide();
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_DragEnd);
    for (const GuideScript::DragLesson& each : GuideScript::kDragLessons) {
        // Asked after EndGuide and the event, so this reports the lesson that runs by then, which
        // need not be the one just ended.
        if (!each.point.empty() && NewbeeGuide::Instance().IsGuiding(each.lesson)) {
            QoDataAnalyticsManager::Instance().OnEvent(each.point);
        }
    }
}

bool RoomGuide::BeginChangeLesson(const RoomUnit& shown)
{
    if (shown != RoomUnit { kFirstAnimal, true } || Util::IsGuiding()
        || PlayerTutorial::Instance().isNewbeeFinished(kChangeLesson) || !Util::CanChange(kFirstAnimal, 0, true)) {
        return false;
    }
    NewbeeGuide::Instance().TriggerReplayGuide(kChangeLesson, true);
    // A guide that was already running has returned false above, so one running now was begun by
    // the trigger; if it began none, the answer is false.
    return Util::IsGuiding();
}
