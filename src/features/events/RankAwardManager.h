#pragma once

#include "core/Manager.h"

#include <optional>
#include <string>

/// Who leads the rankings, and what they get for it.
class RankAwardManager : public SystemBasis<RankAwardManager> {
public:
    struct FirstOfRank {
        int userId = 0;
        std::string name; // of the player, or of the guild
        int guildIcon = 0;
    };

    bool IsRequestFirstPlayerInfo();
    std::optional<FirstOfRank> GetFirstOfRank(int rankKey);
};
