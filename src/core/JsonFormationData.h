#pragma once

#include "core/GoodData.h"

#include <string>
#include <string_view>

/// The records of a formation's JSON text, which the server stores and stage templates hold. Members carry the names of
/// the fields, in this order. A text or list that was never set is written as null.

struct JsonActorData {
    int PosID = 0;
    std::string KeyID;
    int TypeID = 0;
    int Level = 0;
    int Star = 0;
    GoodList equipList;
};

struct JsonBoardData : JsonActorData { };

struct JsonEquipData {
    int bOwnActor = 0; // 0 when the animal at the place wears it, 1 when the board does
    int PosID = 0;
    int UID = 0;
    int itemID = 0;
    int strongLevel = 0;
    int breakLevel = 0;
    std::string baseproperty;
    std::string gem;

    /// "id,value;" for each property.
    static std::string GetPropertyListToString(const std::vector<PropertyData>& properties);
    /// Throws when a piece isn't two numbers.
    static std::vector<PropertyData> GetStringToProperList(std::string_view text);
    static std::string GetGemListToString(const std::vector<int>& gems);
    static std::vector<int> GetStringToGemList(std::string_view text);
};

struct JsonBeastData {
    int TypeID = 0, Level = 0, Star = 0, SubId = 0;
};

struct JsonTreasureData {
    int TypeID = 0, Count = 0, Level = 0, Star = 0, StarProgress = 0;
};

struct JsonFormationData {
    int formationID = 0;
    int formationValue1 = 0, formationValue2 = 0, formationValue3 = 0;
    std::vector<JsonBoardData> boardList;
    std::vector<JsonActorData> actorList;
    std::vector<JsonEquipData> equipList;
    std::vector<int> attributeIDList, attributeValueList;
    std::string friendAttributeDicStr, abilityUnitLevelDicStr;
    std::string propAttributeDicStr, soulAttributeDicStr, guildSkillAttributeDicStr;
    std::string starAttributeDicStr, leadAttributeDicStr, treasureAttriDicStr;
    std::vector<int> treasureSkillList;
    std::string beastAttributeDicStr;
    std::vector<JsonBeastData> beastList;
    std::string badgeAttributeDicStr;
    std::vector<JsonTreasureData> treasureList;
    std::string gradeAttributeDicStr, abilityLinkDicStr;
};
