#pragma once

#include "base/Maybe.h"
#include "core/player/AttributeDic.h"

#include <vector>

class DataEquipSuit;
struct FormationData;
struct GoodData;
struct PropertyData;

/// What equipment adds to its wearer. All of it is reckoned in single precision and in a fixed order, so that every
/// machine comes to the same battle.
///
/// Values above 10 are rounded up to a whole number, others to one decimal.
namespace DataUtil {

using EquipList = std::vector<Ptr<GoodData>>;

// One piece. These add to `attributes`.
void GetEquipMainAttrDic(const GoodData& equip, AttributeDic& attributes);
void GetEquipExtraAttrDic(const GoodData& equip, AttributeDic& attributes);
/// The gems and what their combination gives.
void GetEquipGemAttrDic(const GoodData& equip, AttributeDic& attributes);
void GetEquipGemSuitAttrDic(const GoodData& equip, AttributeDic& attributes);
/// The extra attributes that the last wash offers instead.
AttributeDic GetEquipLastWashAttrDic(const GoodData& equip);
/// One extra attribute as screens show it.
float GetExtraAttrValue(const GoodData& equip, const PropertyData& data);

// Everything that one unit wears.
/// The equipment ids that belong to a suit, one for each piece worn.
std::vector<int> GetSuitIdList(const EquipList& equipList, const DataEquipSuit& suitData);
std::vector<int> GetSuitIdList(const EquipList& equipList, int suitId);
AttributeDic GetEquipSuitAttrDic(const EquipList& equipList);
AttributeDic GetAllAttributeDic(const EquipList& equipList);

/// How strong a piece is, with its extra attributes or with those of its last wash; gems and suits don't count.
float GetEquipPower(const GoodData& equip, bool isBase);
int GetIntEquipPower(const GoodData& equip, bool isBase);

/// One attribute, with what friends give to the unit `itemID` and abilities to the unit `trueItemId`.
float GetAttrValueByAttrId(const AttributeDic& attrDic, int attrId, int itemID = 0, int trueItemId = 0,
    const UnitAttributeDic& friendDic = {}, const UnitAttributeDic& abilityDic = {});
/// One attribute of a unit with everything that its formation brings; item 0 leaves out what single units get.
float GetAttrValueByAttrId(const EquipList& equipList, int attrId, const FormationData& formation, int itemId);
/// The same in battle, where the formation is that of its side, or with the player's own.
float GetAttrValueByAttrId(const EquipList& equipList, int attrId, bool bInbattle, int ItemId, bool isLeft);

}
