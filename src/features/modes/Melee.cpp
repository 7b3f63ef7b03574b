/*
 * Tells whether the one-key win is on offer: one of four unlocks is enough, but battles must be
 * left today.
 */
#include "features/modes/Melee.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerVip.h"
#include "features/role/LeadManager.h"
#include "settings/ModeSettings.h"

bool Melee::OneKeyWaits()
{
    const Ints& needs = GameDefines::arcadeOneKeyUnlockArr;
    // A missing level becomes 0 and so asks nothing, while a missing vip becomes 0 and closes that
    // way below.
    const int level = needs.empty() ? 0 : needs[0], vip = needs.size() > 1 ? needs[1] : 0;
    const bool available = LeadManager::Instance().onekeyUnload || PlayerLevel::Instance().Level >= level
        || (vip > 0 && PlayerVip::Instance().VIPLevelNew >= vip) || PlayerDaily::Instance().TodayArcadeWinTimes >= 1;
    return available && PlayerScores::Instance().TodayOtherModeBattleCounts > 0;
}
