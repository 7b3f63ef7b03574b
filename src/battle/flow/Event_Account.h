#pragma once

#include "core/EventParam.h"

#include <string>

/// `EID_Account` and the settlements of other modes: how a battle ended. Who sends it fills in what the mode has.
struct Event_Account : EventParam {
    int64_t sumExp = 0, addExp = 0; // before the battle, and gained
    int64_t sumMoney = 0, addMoney = 0;
    int extraAddMoney = 0, extraAddDiamond = 0;
    int score = 0; // ranked, after the battle
    int sumWin = 0, sumlose = 0;
    bool win = false;
    int gain_chest_idx = 0;
    int WinStreak = 0, otherModeWinStreak = 0;
    int game_type = 0; // a `GameType`
    int win_friends = 0, lose_friends = 0; // against this friend
    int stage_score = 0; // arcade: 1 to 4
    int today_relax_rank_win_count = 0;
    int score_changes = 0, is_super_rating = 0; // ranked
    int turns = 0, maxdamage = 0; // co-op boss
    std::string award; // "item id,count;…"
    int sumDamage = 0, rank = 0; // world boss
    bool bNewRecord = false;
};
