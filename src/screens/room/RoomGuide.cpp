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
#include "tutorial/NewbeeGuide.h"
#include "util/Shortcuts.h"

namespace {

struct DragLesson {
    int lesson = 0;
    RoomUnit unit;
    int place = 0;
    std::string_view point {}; // of the statistics
};

constexpr DragLesson kDragLessons[] {
    { .lesson = 600, .unit = { Animals::Type(Species::Cat), true }, .place = 1, .point = "Newbee_DragPet1" },
    { .lesson = 800, .unit = { Animals::Type(Species::Hamster), true }, .place = 5, .point = "Newbee_DragPet2" },
    { .lesson = 1000, .unit = { 10022, false }, .place = 16, .point = "Newbee_DragPet3" },
    { .lesson = 1300, .unit = { Animals::Type(Species::Elephant), true }, .place = 9 },
};

/// The first node that `find` gives for a unit of the formation.
template <class Find> Maybe<Node> FirstInFormation(Find find)
{
    for (const RoomUnit& unit : RoomPlan::Units()) {
        const Ptr<NewUnitData> owned = unit.Owned();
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
        return unit.typeId + (unit.isAnimal ? 0 : kHeroOffset) == guide.tempSoulUnitId;
    });
    guide.animalBadge = FirstSlotWhere(tree, [](const RoomUnit& unit, const NewUnitData&) { return unit.isAnimal; });
}

Maybe<Node> RoomGuide::NewBeeCanWearEquipPart(View cells)
{
    constexpr int kAnimalParts = 4;
    return FirstCellNamed(cells, [](bool isAnimal, const GoodList& worn) {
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
    const auto found = std::ranges::find(kDragLessons, unit, &DragLesson::unit);
    return found == std::end(kDragLessons) ? 0 : found->place;
}

bool RoomGuide::AsksFor(const RoomUnit& unit)
{
    const auto found = std::ranges::find(kDragLessons, unit, &DragLesson::unit);
    return found != std::end(kDragLessons) && NewbeeGuide::Instance().IsGuiding(found->lesson);
}

void RoomGuide::EndDrag()
{
    NewbeeGuide::Instance().EndGuide();
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_DragEnd);
    for (const DragLesson& each : kDragLessons) {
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
    return Util::IsGuiding();
}
