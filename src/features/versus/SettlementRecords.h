#pragma once

#include "core/EventParam.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <string>

/// `EID_ArenaBattleResult`.
struct Event_ArenaAccount : EventParam {
    bool win = false;
    std::string resultStr; // for the player to read
};

/// Opens `UIID_BossAccount`.
struct OpenBossAccountParamter : UIPanelOpenParamter {
    int rmbdiamondAward = 0, guildcoinAward = 0, moneyAward = 0, contributionAward = 0;
    std::string extraAwardStr;
    int sumDamage = 0;
};

/// Opens `UIID_DailyWins`.
struct OpenDailyWinsUIParamter : UIPanelOpenParamter {
    bool bInBattle = false; // the first gift that is due opens itself
};
