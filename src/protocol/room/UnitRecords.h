#pragma once

#include "net/ActionParam.h"
#include "net/Wire.h"

/// An owned animal or board as the server sends it, and how the player's state takes it.
namespace UnitRecords {

inline constexpr Wire::Field kUnit[] = { { "typeId", Wire::Int32 }, { "level", Wire::Int32 }, { "star", Wire::Int32 },
    { "pieceCount", Wire::Int32 }, { "equips", Wire::String }, { "honor", Wire::String }, { "growStep", Wire::Int32 },
    { "satisfyCount", Wire::Int32 }, { "missions", Wire::String }, { "waterRequestTime", Wire::Int64 },
    { "foodCount", Wire::Int32 } };
inline constexpr Wire::Field kBoard[] = { { "typeId", Wire::Int32 }, { "level", Wire::Int32 }, { "star", Wire::Int32 },
    { "pieceCount", Wire::Int32 }, { "equips", Wire::String }, { "honor", Wire::String } };

void UpdateActors(const ActionResult::List& units);
void UpdateBoards(const ActionResult::List& boards);

/// The extra abilities of a unit; flag above 0 is an animal.
void UpdateAbility(int flag, int typeId, std::vector<int> levels);
void AddAbilityFlags(int flag, const ActionResult::List& ids);

}
