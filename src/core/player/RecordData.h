#pragma once

#include "core/player/PlayerBattle.h"

/// One battle against another player: who fought, how it ended and what replays it.
struct PlayerBattle::RecordData {
    int battle_type = 0;
    std::string battle_name;
    std::string battle_key; // empty when the record can't be used
    std::string left_role_name, right_role_name;
    int left_userid = 0, right_userid = 0;
    int nleft_score = 0, nright_score = 0;
    int bLeftWin = 0; // 1 or 0
    std::string left_icon, right_icon;
    std::string left_guildName, right_guildName;
    int left_guildIcon = 0, right_guildIcon = 0;
    int left_head_id = 1000, right_head_id = 1000;
    int left_total_rank = 0, right_total_rank = 0;
    int left_formation_power = 0, right_formation_power = 0;
    std::string str_replayData;
    std::string left_animals, right_animals;
    int64_t battleTime = 0; // ticks of the server's clock
    int watchTimes = 0;
    int aiAbilityID = 0;
    float aiAbilityRate = 0, aiAttackCOE = 0;
    std::string left_animalInfo, right_animalInfo;
    std::string left_hitReport, right_hitReport;

    /// Writes the record to the device, where the last five battles stay.
    void SaveToPlayerPrefab() const;
    /// Reads what was saved in a slot. A damaged one leaves `battle_key` empty.
    void InitLocal(int slot);
};
