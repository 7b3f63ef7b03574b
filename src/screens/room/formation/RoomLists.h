#pragma once

#include "screens/room/RoomUnit.h"

#include <vector>

/// What the room's list holds, and in which order.
namespace RoomLists {

enum class SelecteType { Null, All, Animals, Boards, Peieces };
enum class Order { Power, Quality, CanLevel, UnitType };
inline constexpr int kOrders = 4;

struct Piece {
    int itemId = 0;
    RoomUnit unit;
    int count = 0;
    int need = 0; // for the next star, or for the unit itself
    int colour = 0;
};

/// Those outside the formation, animals first.
std::vector<RoomUnit> Owned(SelecteType tab);
void Sort(std::vector<RoomUnit>& units, Order order);
/// Those that the player's grade allows come first.
std::vector<RoomUnit> Locked(SelecteType tab);
/// Those that are enough come first.
std::vector<Piece> Pieces();

struct Collection {
    int owned = 0, total = 0;
};
Collection Count(SelecteType tab);

}
