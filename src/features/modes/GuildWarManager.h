#pragma once

#include "core/Manager.h"

/// The weekly war between two guilds.
class GuildWarManager : public SystemBasis<GuildWarManager> {
public:
    bool TakesPartInGuildWar();
    bool RefreshGuildWarNotice(); // there is something to do in it
    void CheckAndSendNewFormation();

    int battleId = 0;
    bool isWinOrLose = false;
};
