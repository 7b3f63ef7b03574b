#pragma once

#include "screens/room/RoomUnit.h"
#include "settings/Animals.h"
#include "ui/kit/View.h"

class RoomTree;

/// What the tutorial points at in the room; it depends on the player's formation.
namespace RoomGuide {

/// Tells the tutorial the six slots that its steps may name.
void StoreTargets(const RoomTree& tree);
/// Of cells named "1" to "4": that of the first part that a unit of the formation can fill.
Maybe<Node> NewBeeCanWearEquipPart(View cells);
/// Of cells named by uid: that of the first free piece for it.
Maybe<Node> NewBeeCanWearEquipChoose(View cells);

/// The place to which a unit from the list goes during the tutorial; 0 for none.
int PlaceOf(const RoomUnit& unit);
/// The running lesson wants this unit dragged.
bool AsksFor(const RoomUnit& unit);
void EndDrag();
/// Begins the lesson on changing when it is due for the shown unit. True when it runs because of that.
bool BeginChangeLesson(const RoomUnit& shown);

inline constexpr int kChangeLesson = 4600, kSoulLesson = 6800;
inline constexpr int kFirstAnimal = Animals::Type(Species::Sheep);

}
