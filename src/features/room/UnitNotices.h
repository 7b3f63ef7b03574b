#pragma once

#include <vector>

struct NewUnitData;

/// Where animals and boards can grow.
namespace Util {

// --- the whole formation; their answers are remembered in `DataCache`

bool FormationNullWearRedPoint();
bool IsUnitLevelUp();
bool IsUnitAbility();
bool IsUnitStarOrChange();
bool IsActorBadge();

// --- one unit

bool CanUpgrade(int typeID, int level, bool isActor);
bool CanOneKeyUpgrade(int typeID, int level, bool isActor); // two levels at once
bool CanObjUpStar(int typeID, int star, int level, bool isActor);
bool CanChange(int typeID, int level, bool isActor); // into its hero form
bool IsUnitMaxStar(bool isActor, int typeId);
/// The ability at a position from 1 on, or any of them with -1.
bool CanObjAbility(bool isActor, int typeID, int pos);
bool CanLevelAbility(const std::vector<int>& arr, int itemCount, int pos, bool isActor);
/// The unit to which a soul from the bag gives a level; a board is given as its type id + 10000, -1: none.
int GetCanSoulUseUnitId();
bool IsUnitLevel5();
bool GetRedNoticeById(int typeId); // growth missions of an animal
bool IsActorInFormation(int typeID);
bool IsBoardInFormation(int typeID);

/// Any unit of the current formation passes, animals first.
bool AnyInFormation(bool (*test)(const NewUnitData& unit, bool isActor));

}
