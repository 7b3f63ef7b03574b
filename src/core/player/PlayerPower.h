/*
 * Declares the part of the player's state that turns a formation and its bonuses into power
 * numbers and attribute sums. The refresh and update methods are the ones that aren't const, and
 * the totals they work with are public fields. The const getters leave the object as it is. Rank
 * records are held through pointers to a nested type that is only declared here, so code that
 * looks inside one needs its full definition.
 */
#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/player/AttributeDic.h"

#include <string>
#include <vector>

class DataUnitGroup;
struct FormationData;
struct PropInfo;

/// Power, and the attributes that make it.
class PlayerPower {
public:
    /// Of the current `PlayerData`.
    static PlayerPower& Instance();

    struct PowerRankData;

    // Power
    int GetPlayerPower();
    int GetRoomPower();
    /// For a team of his that isn't the room's: the room's bonuses, but the badges and groups of friends of its own
    /// units.
    static void LendBonuses(FormationData& team);
    int GetRoleFormationPower(const FormationData& formation, int RoleLevel, bool ignoreHeroPower) const;
    // Same question as above with the formation given as text; this form has no switch for
    // ignoring the hero power.
    int GetFormationPower(const std::string& formationData, int RoleLevel) const;
    int GetPVPAIPower(const FormationData& formation, int RoleLevel, int abilityDataID, float abilityRate) const;
    int GetPVPAIPower(const std::string& formationData, int RoleLevel, int abilityDataID, float abilityRate) const;
    int GetFormationLevelPower() const;
    int GetTreasureSkillPower(const std::vector<int>& skillList) const;
    float GetAddReduceHurtPower(const FormationData& formation) const;

    // Attributes
    void RefreshPlayerFriendAttributeDic();
    static bool _UnitGroupActive(const DataUnitGroup& group);
    float GetAttrValueByAttrID(int typeID, int type) const;
    UnitAttributeDic GetFriendAttribute(const FormationData& formation) const;
    Dict<int, int> GetStarAttribute() const;
    void UpdateAbility(bool isActor, int typeId, std::vector<int> abilityArr);
    void RefreshAbilityTotalAttr();
    // Hands out a reference to the member, not a copy: a caller that keeps it sees later changes
    // of the totals, and must not outlive this object.
    const UnitAttributeDic& GetAbilityLevelAttribute() const { return abilityLevelTotalDic; }
    AttributeDic GetAbilityLinkAttributes() const;
    AttributeDic GetShowMagicAttributeDic(const PropInfo& propInfo) const;
    AttributeDic GetPropAttribute() const;

    // Awards of the power rankings that wait to be taken
    bool HasAnyOneAward() const;
    bool HasAnyOneStarPowerAward() const;
    bool HasAnyOnePropPowerAward() const;
    bool HasAnyOneWeaponPowerAward() const;
    bool HasAnyOneBeastPowerAward() const;

    int lastPower = 0, BookPower = 0, OldBookPower = 0, StarPower = 0, PropPower = 0, WeaponPower = 0, BeastPower = 0,
        BeastCount = 0, CheckFirstRankCombinedService = 0;
    UnitAttributeDic friendAttributeDic, abilityLinkTotalDic, abilityLevelTotalDic;
    std::vector<int> BookAwardList, StarPowerRankAward, PropPowerRankAward, WeaponPowerRankAward, BeastPowerRankAward,
        actorAbilityFlagList, boardAbilityFlagList;
    // PowerRankData is incomplete at this point, which the pointers allow.
    std::vector<Ptr<PowerRankData>> BookPowerRankList, StarPowerRankList, PropPowerRankList, WeaponPowerRankList,
        BeastPowerRankList;
    Dict<int, std::vector<int>> actorAbilityDic, boardAbilityDic;

protected:
    // Protected and not virtual: nobody can delete the object through a PlayerPower pointer, so
    // its lifetime belongs to a derived class.
    ~PlayerPower() = default;
};
