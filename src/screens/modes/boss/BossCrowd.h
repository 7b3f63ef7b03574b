#pragma once

#include "ui/kit/View.h"

struct PVBossOnlinePlayerInfo {
    int UserId = 0;
    std::string PlayerName, ClubName;
    int Clothes = 0, titleId = 0;
};

/// The players who stand around the world boss.
namespace BossCrowd {

/// The children of `group` are <BossFighter>s, the hindmost first. Who stands where is drawn; those without a place are
/// left out.
void ShowPlayers(View group, const std::vector<PVBossOnlinePlayerInfo>& infos, bool isLeft);
void ShowPlayer(View figure, const PVBossOnlinePlayerInfo& info, bool isLeft);

}
