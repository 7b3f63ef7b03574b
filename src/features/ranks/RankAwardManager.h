#pragma once

#include "core/PlayerManager.h"

#include <optional>
#include <string>

struct FirstRankPlayerInfo {
    int userId = 0;
    int value = 0; // below 1: nobody leads
    std::string name {}, guildName {};
    int guildIcon = 0;
};

/// Who leads the rankings, and what they get for it.
class RankAwardManager : public PlayerManager<RankAwardManager> {
public:
    bool IsShowRed();
    bool IsRequestFirstPlayerInfo();
    void UpdateFirstPlayerInfo(std::string_view text);

    Dict<int, FirstRankPlayerInfo> firstRankPlayerInfoDic; // by ranking
};
