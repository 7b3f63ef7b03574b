/*
 * Judges each wish mission from three sides: the player's task record, the unlock of its mode, and
 * the hour of the day. `Notice` combines them over the whole table. Nothing is kept here, so an
 * answer can change merely because time passes.
 */
#include "features/shops/stores/WishMissions.h"

#include "core/player/PlayerEvents.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/WishTables.h"
#include "util/Time.h"
#include "util/Witness.h"

// A mission without a record gets a default one, so callers needn't test for null.
PlayerEvents::TaskData WishMissions::TaskOf(const DataWishMission& mission)
{
    const auto task = PlayerEvents::Instance().wishShopTaskDic.Get(static_cast<int>(mission.ID));
    return task ? *task : PlayerEvents::TaskData();
}

bool WishMissions::bMissionUnlocked(const DataWishMission& mission)
{
    constexpr int kToThursday = 3;
    const DateTime now = Util::GetCurrentDateTime(), today = Util::GetLogicRefreshTime(now);
    // The arena bypasses the level table: either the day lies before the join time, or Thursday of
    // its week has come.
    if (mission.Unlock == UnLockType::Arena) {
        return now >= LimitShopItemAdapter::GetMonday(today).AddDays(kToThursday)
            || today < ArenaBattleManager::Instance().GetTimeByType(ArenaStepType::Join, true);
    }
    // A GVG mission needs both its first match time to have passed and the table's unlock; the
    // other modes need the table alone.
    return (mission.Unlock != UnLockType::GVG || now > GVGManager::Instance().GetFirstMatchTime())
        && TableUnlockLevel::Instance().IsUnLock(mission.Unlock);
}

bool WishMissions::bMissionOpen(const DataWishMission& mission)
{
    struct Hours {
        int function, from, until;
    };
    // `from` is included and `until` is not: 18 to 21 holds at 20:59 and ends at 21:00.
    constexpr Hours kHours[]
        = { { UnLockType::WorldBoss, 18, 21 }, { UnLockType::GVG, 10, 22 }, { UnLockType::Arena, 6, 22 } };
    const auto hours = std::ranges::find(kHours, mission.Unlock, &Hours::function);
    const int hour = Util::GetCurrentDateTime().Hour();
    return hours == std::end(kHours) || (hour >= hours->from && hour < hours->until);
}

bool WishMissions::Notice()
{
    return Witness::Any(TableWishMission::Instance().Values(), [](const DataWishMission& mission) {
        const int state = TaskOf(mission).State;
        // A claim counts outside the mode's hours too; only unfinished work needs the mode to be
        // open.
        return bMissionUnlocked(mission) && (state == Claimable || (state == UnderWay && bMissionOpen(mission)));
    });
}
