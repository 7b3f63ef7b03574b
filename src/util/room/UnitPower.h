#pragma once

#include "core/player/AttributeDic.h"

#include <vector>

struct FormationData;
struct NewActorData;
struct NewBoardData;
struct NewUnitData;
class DataPVBossTable_LeaderEffect;

/// Power, the one number for the strength of a unit. The server reckons the same, so all of it is single precision in a
/// fixed order.
namespace Util {

/// The power of one unit with what it wears and the bonuses that a formation's attributes give it. `ignoreHeroPower`
/// counts a hero as its base form.
float GetObjPower(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses);
int GetObjPower_Int(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses);
/// Of a formation's units with the bonuses that are theirs (friends, abilities, stars, badges, links), not rounded yet.
float PowerOfUnits(const FormationData& formation);
/// Of all these units together, not rounded yet. Those that stand for none don't count.
float SumUnitPower(const Dict<int, Ptr<NewActorData>>& animals, const Dict<int, Ptr<NewBoardData>>& boards,
    bool ignoreHeroPower, const FormationData& bonuses);
/// The power of an opponent's unit, whose attributes come from a stage ability.
int GetObjPower(int typeId, int level, bool isActor, int star, int abilityDataID, float abilityRate);
/// All attributes of a unit. `needTrueDic` works the percentages into the attributes that they raise.
AttributeDic GetObjAttributeDic(const NewUnitData& unit, bool isActor, const FormationData& bonuses, bool needTrueDic);

float GetObjLevelValue(int typeID, int curLevel, bool isActor);
/// How many levels a quality is worth.
int GetQualityLevelAdd(int quality);
float GetLevelBreakValue(int level);
int GetMaxLevelByStar(int typeId, int star);
/// The variant of an equipment item in another quality, 1 to 7; other items stay what they are.
int GetQualityEquipID(int itemid, int quality);

// --- shares of the current formation's power. They bring the formation's attributes of that kind up to date.

int GetPropTotalPower(int totalPower);
int GetTreasureTotalPower(int totalPower);
int GetBadgeTotalPower(int totalPower);
int GetBookPower(int totalPower);
int GetChangeStarTotalPower(int totalPower); // stars and evolution
int GetRoomPowerNoBadge(); // cut off, not rounded up

struct Best {
    int id = 0; // 0: none
    int power = 0;
};
Best GetBestAnimal();
Best GetBestTreasure();
/// How many owned units have the level that a row of the team table asks for.
int GetPowerTeamLevelCount(int id);
inline bool IsTeamPowerRedpoint() { return false; }
/// What the first place of the world boss gives its leader's guild.
Maybe<const DataPVBossTable_LeaderEffect> GetConfigByHurt();
float GetFloatByHurt();

}
