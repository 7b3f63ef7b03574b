#pragma once

#include "ui/kit/View.h"

struct PVBossOnlinePlayerInfo {
    int UserId = 0;
    std::string PlayerName, ClubName;
    int Clothes = 0, titleId = 0;
};

/// A group of players who stand around the world boss. Its children are <BossFighter>s, the hindmost first.
class UI_PvBoss_onlinePlayers final : public Component {
public:
    /// Empties the places, and draws the order in which they are taken.
    void CreatePlayers();
    /// Those for whom there is no place are left out.
    void ShowPlayers(const std::vector<PVBossOnlinePlayerInfo>& infos, bool isLeft) const;
    /// On any <BossFighter>.
    static void ShowPlayer(View figure, const PVBossOnlinePlayerInfo& info, bool isLeft);

private:
    std::vector<View> _Players;
};
