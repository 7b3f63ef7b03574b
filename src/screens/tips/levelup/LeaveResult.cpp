/*
 * Calls `way` directly, or after a level-up once CurrentLevel has caught up with Level.
 */
#include "screens/tips/levelup/LeaveResult.h"

#include "core/player/PlayerLevel.h"
#include "util/Progress.h"

Routine LeaveResult(Callback<> way)
{
    if (Util::CheckLevelup()) {
        do {
            co_await NextFrame();
        } while (PlayerLevel::Instance().CurrentLevel < PlayerLevel::Instance().Level);
    }
    way();
}
