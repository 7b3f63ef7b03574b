#pragma once

#include "base/Callback.h"
#include "core/player/PetRecords.h"

#include <string>

/// What a pet's bubble in the yard shows.
enum class PetShowGoodType : int { None = 0, Drug = 1, Red = 2, Toys = 3, Food = 4, Water = 5, Money = 6 };

/// The animals in the pets' yard.
namespace Util {

/// What the bubble of a pet shows now. `closed`: see `GetPetWaterTime`.
PetShowGoodType GetShowPetGoodType(int typeId, Callback<> closed = {});
/// Seconds until the pet asks for water, negative while it asks. A request that nobody answered in time is reported to
/// the server; `closed` runs when that has taken it.
double GetPetWaterTime(int typeId, Callback<> closed = {});
/// Whether the pet asks for food now.
bool GetPetFoodTime(int typeId);
/// Draws when the pet wants to be fed next.
DateTime GetPetFoodTime(PetFoodTime& petFoodTime);
/// Its feeding time, drawn anew when it has passed.
DateTime CheckPetFoodRangeTime(PetFoodTime& petFoodTime);
void AddPetFoodTimeList(int typeID);

int AllPetGrowLevel(); // of all pets together
int GetAllShowPets(); // how many there are
std::string GetPetWaterMoney(); // the picture for what the water tank holds
bool IsPetHavePassivity(); // one of them still has needs
inline bool IsShowSpecial10001Passivity() { return false; }
inline bool IsShowSpecial10005Passivity() { return false; }
bool IsInteractiveGood(int itemType); // a toy, for washing or a medicine

}
