#pragma once

#include "core/player/AttributeDic.h"
#include "core/player/UnitData.h"

struct BeastInfo;

struct Treasure {
    int typeID = 0;
    int count = 0;
    int level = 0; // 0 until it is activated
    int star = 0;
    int starProgress = 0; // ten-thousandths of the way to the next star
    int power = 0;
};

/// One tree: animals and boards at numbered places, with the bonuses that its power and its battles count.
struct FormationData {
    int formationID = 0;
    int formationValue1 = 0, formationValue2 = 0, formationValue3 = 0;
    Dict<int, Ptr<NewActorData>> actorsDic; // by place, like the boards
    Dict<int, Ptr<NewBoardData>> boardsDic;

    Dict<int, int> otherAttributeDic;
    UnitAttributeDic friendAttributeDic;
    UnitAttributeDic abilityUnitLevelDic;
    AttributeDic propAttributeDic;
    Dict<int, int> soulAttributeDic;
    AttributeDic guildSkillAttributeDic;
    Dict<int, int> starAttributeDic;
    AttributeDic leadAttributeDic;
    AttributeDic treasureDic;
    std::vector<int> treasureSkillList;
    std::vector<Ptr<Treasure>> treasureActiveList;
    AttributeDic beastDic;
    Dict<int, Ptr<BeastInfo>> beastSkillDic; // by the beast's sub id in battle
    AttributeDic badgeDic;
    AttributeDic badgeShowDic; // the badges' attributes as the treasures raise them
    AttributeDic gradeDic;
    AttributeDic abilityLinkDic;
};
