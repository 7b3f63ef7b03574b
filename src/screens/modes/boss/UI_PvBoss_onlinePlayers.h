#pragma once

#include "ui/kit/View.h"

struct PVBossOnlinePlayerInfo {
    int UserId = 0;
    std::string PlayerName, ClubName;
    int Clothes = 0, titleId = 0;
};

/// A group of players who stand around the world boss: copies of its "PlayerPrefab" at its places "pos1", "pos2" and so
/// on.
class UI_PvBoss_onlinePlayers final : public Component {
public:
    /// Draws the place of each figure. None shows yet.
    void CreatePlayers();
    /// Those for whom there is no place are left out.
    void ShowPlayers(const std::vector<PVBossOnlinePlayerInfo>& infos, bool isLeft) const;
    /// On any <BossFighter>.
    static void ShowPlayer(View figure, const PVBossOnlinePlayerInfo& info, bool isLeft);

private:
    /// Who stands lower is drawn over those behind him.
    void RefreshDepth() const;

    std::vector<View> _Players; // kept from one opening to the next
};
