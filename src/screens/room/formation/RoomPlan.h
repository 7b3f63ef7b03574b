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
/// Who stands in both plans keeps his equipment. Who comes exchanges his with who goes, so the way back undoes it; who
/// would then be bare gets free pieces from the bag.
HandOver Switch(const FormationData& from, const FormationData& to);

}
