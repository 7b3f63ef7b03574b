#pragma once

#include "core/PetRecords.h"

#include <string>
#include <vector>

struct UIMainActorInfo;

/// The animals in the pets' yard.
namespace Util {

/// What a pet's bubble shows, also kept in its entry of the yard: a `PetShowGoodType`.
int GetShowPetGoodType(UIMainActorInfo& info, const std::vector<int>& passivityList);
/// Seconds until the pet asks for water, negative while it asks. A request that nobody answered is closed.
double GetPetWaterTime(int typeId);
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
