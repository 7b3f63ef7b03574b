#include "features/modes/Melee.h"

#include "core/player/PlayerData.h"
#include "features/role/LeadManager.h"
#include "settings/ModeSettings.h"

bool Melee::OneKeyWaits()
{
    const PlayerData& me = PlayerData::Instance();
    const Ints& needs = GameDefines::arcadeOneKeyUnlockArr;
    const int level = needs.empty() ? 0 : needs[0], vip = needs.size() > 1 ? needs[1] : 0;
    const bool available = LeadManager::Instance().onekeyUnload || me.Level >= level
        || (vip > 0 && me.VIPLevelNew >= vip) || me.TodayArcadeWinTimes >= 1;
    return available && me.TodayOtherModeBattleCounts > 0;
}
