#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "core/player/AttributeDic.h"
#include "features/BeastInfo.h"

#include <vector>

/// The player's beasts.
class BeastManager : public PlayerManager<BeastManager> {
public:
    AttributeDic GetBeastAttrDic(); // in battle and on watch
    Dict<int, Ptr<BeastInfo>> GetBeastSkillDic();
    int GetBeastPower(int power);
    bool ShowBeastRedPoint();
    /// What a beast does to animals, to boards and knots, and to ropes; it grows with its side's strongest animal.
    std::array<float, 3> GetBattleParam(int typeId, int level, bool isLeft);

    std::vector<Ptr<BeastInfo>> beastInfoList; // owned
    int lotteryScore = 0;
};
