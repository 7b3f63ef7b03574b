#pragma once

struct FormationData;
struct NewUnitData;

namespace Util {

/// The power of one unit with what it wears and the bonuses that a formation's attributes give it. `ignoreHeroPower`
/// counts a hero as its base form.
float GetObjPower(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses);
/// The power of an opponent's unit, whose attributes come from a stage ability.
int GetObjPower(int typeId, int level, bool isActor, int star, int abilityDataID, float abilityRate);
/// What a level counts for, with the break-throughs on the way to it.
float GetObjLevelValue(int typeID, int curLevel, bool isActor);
float GetLevelBreakValue(int level);
/// How many levels a quality is worth.
int GetQualityLevelAdd(int quality);
/// The variant of an equipment item in another quality, 1 to 7; other items stay what they are.
int GetQualityEquipID(int itemid, int quality);

}
