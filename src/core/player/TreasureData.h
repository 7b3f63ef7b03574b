#pragma once

#include "core/Manager.h"
#include "core/player/FormationData.h"

#include <string_view>

/// The treasures and treasure skills that the player's role carries, and the attributes that treasures grant.
class TreasureData : public Singleton<TreasureData> {
public:
    using Treasures = Dict<int, Ptr<Treasure>>;

    Treasures TreasureDic; // by type id
    Dict<int, int> SkillDic; // skill id → level

    void Release();
    /// Treasure skills don't act in friendly, balloon, fair and daily battles.
    bool TreasureSkillInBattle() const;
    /// "id,level;…" replaces all skills.
    /// Whether that changes anything.
    bool UpdateSkill(std::string_view skillStr);
    int GetMySkillLevel(int skillID) const;
    /// A copy, or nothing when the player doesn't own it.
    Ptr<Treasure> GetMyTreasureData(int typeID) const;
    std::vector<Ptr<Treasure>> GetOwnTreasureList() const { return GetActivetyTreasureList(TreasureDic); }
    std::vector<Ptr<Treasure>> GetActivetyTreasureList(const Treasures& dic) const;

    AttributeDic GetTreasureAttributeDic(const Treasure& treasure, bool bWithLvValue2) const;
    AttributeDic GetTreasureAttributeDic(const Treasures& treasureDic, bool bWithLvValue2) const;
    /// The badges' attributes, raised by the percentage attributes of the treasures.
    AttributeDic GetBadgeAttrDicByTreasure(const AttributeDic& badge, const std::vector<Ptr<Treasure>>& list) const;
};
