#pragma once

#include "core/player/FormationData.h"

#include <string>
#include <string_view>
#include <vector>

struct PlayerDisplayInfo;

/// What a place of a tree list holds.
enum class BeReplacedType : int { Null = 0, Board = 1, Animal = 2, AnimalPieces = 3, BoardPieces = 4 };

struct TreeInfo {
    int typeID = 0;
    int posID = 0;
    BeReplacedType beReplacedType = BeReplacedType::Null;
};

/// Formations outside battle.
namespace Util {

/// Each unit becomes what the player has made of it since; one that has evolved takes its new form. True when a type,
/// level or star changed.
bool BringUpToDate(const FormationData& team);
/// Brings the current formation in line with the units that the player owns. True when it changed and has to be sent. A
/// unit that the player doesn't own resets all formations.
bool CheckTreeAllowed();
/// Throws when the text isn't a tree list.
std::vector<TreeInfo> ConvertStringToList_FormationInfo(std::string_view text, char separator);
/// Only the server writes tree lists.
inline std::string ConvertListToString_FormationInfo(const std::vector<TreeInfo>&, char) { return {}; }

/// A random formation as text: for an opponent of that power, of the player's own units (-1) or of the practice pools
/// (-2). The last two also go to the server.
std::string RandomAIFormation(int power);
inline std::string RandomPlayerFormation() { return RandomAIFormation(-1); }
inline void RandomPlayerFormationWithinPraticeMode() { RandomAIFormation(-2); }

/// Raises the levels of an opponent's units step by step.
Ptr<FormationData> GetAIFormationLevels(const Ptr<FormationData>& formation, int addTimes, int seed);
/// The unit with the lowest rating gets the next level.
int GetAIObjLevelUpRate(int posID, int formationID, int typeID, int Level, BeReplacedType type, int seed);

/// The player's own profile, as another player would see it.
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo();

bool IsActorPos(int posId);
Ptr<NewActorData> GetActorData(int typeId);
Ptr<NewActorData> GetActorDataByTypeId(int typeId); // or its hero form
bool IsHaveHeroType(int typeId);

// --- units are never used up: nothing is missing, and refilling costs nothing

inline Dict<int, int> GetNotEnoughBoardList() { return {}; }
inline Dict<int, int> GetNotEnoughAnimalList() { return {}; }
inline Dict<int, int> GetAnimalCostDic() { return {}; }
inline int GetNotEnoughBoardSumCost() { return 0; }
inline int GetNotEnoughAnimalSumCost() { return 0; }
inline void RefillAllAnimals() { }
inline bool CheckAnimalEnoughAndJumpIfNot(bool) { return true; }

}
