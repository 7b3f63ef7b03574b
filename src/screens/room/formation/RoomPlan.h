#pragma once

#include "screens/room/RoomUnit.h"

#include <vector>

struct FormationData;

/// The selected plan of the player's three, and the equipment that moves when it changes.
namespace RoomPlan {

/// The four texts of the request that moves equipment: who takes everything off, and who wears what afterwards.
struct HandOver {
    std::string oldActorStr, oldBoardStr, newActorStr, newBoardStr;
};

/// Its animals, then its boards; plain boards are left out.
std::vector<RoomUnit> Units();
/// Puts an owned unit from outside the plan on a place.
void Put(const RoomUnit& unit, int place);
/// Two places of one kind; the second may be empty.
void Swap(int from, int to);

/// The two exchange what they wear.
HandOver Exchange(const RoomUnit& coming, const RoomUnit& going);
/// Equipment stays with its place: who stands where the former plan had a unit takes over what that one wears, be it
/// nothing. The others get the first free pieces of the bag.
HandOver Switch(const FormationData& from, const FormationData& to);

}
