/*
 * Decides whether an emotion is unlocked, for the player from his own managers or for somebody
 * else from values passed in. The first number of UnlockArr picks the condition, and the second is
 * the least value for conditions that need one.
 */
#include "features/social/chat/Emotions.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/events/HubAwards.h"
#include "features/home/NoticeTerms.h"
#include "tables/social/TalkTables.h"

namespace Util {

bool IsEmotionUnlock(int id)
{
    const auto emotion = TableEmotion::Instance()[static_cast<uint32_t>(id)];
    // An UnlockArr of 1 and 30 asks for an AchieveLevel of at least 30; without a second number
    // the value is 0.
    const int value = emotion && emotion->UnlockArr.size() > 1 ? emotion->UnlockArr[1] : 0;
    switch (emotion && !emotion->UnlockArr.empty() ? emotion->UnlockArr[0] : -1) {
    case 0:
        return true;
    case 1:
        return PlayerLevel::Instance().AchieveLevel() >= value;
    case 2:
        return HubAwards::OwnsThreeCards();
    case 3:
        return PlayerVip::Instance().VIPLevelNew >= value;
    case 4:
        return PlayerScores::Instance().Group() >= value;
    default:
        return false;
    }
}

bool IsEmotionUnlock(int id, int playerGrade, int playerAcheveLevel)
{
    const auto emotion = TableEmotion::Instance()[static_cast<uint32_t>(id)];
    if (!emotion || emotion->UnlockArr.empty()) {
        return false;
    }
    const int value = emotion->UnlockArr.size() > 1 ? emotion->UnlockArr[1] : 0;
    const int kind = emotion->UnlockArr[0];
    // Kinds 2 and 3 can't be judged from the two values given, so they count as locked.
    return kind == 0 || (kind == 1 && playerAcheveLevel >= value) || (kind == 4 && playerGrade >= value);
}

}
