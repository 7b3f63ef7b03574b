/*
 * Tells whether a power event has an award waiting, and finds a player in the new-mode list. The
 * five checks share one helper and differ in the event type, the value measured and the list of
 * taken awards. Nothing is remembered between calls.
 */
#include "core/player/PlayerData.h"
#include "features/NewModePlayerInfo.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"

namespace {

/// The event runs and has an award that `value` reaches and that wasn't taken yet.
bool HasAward(int eventType, int value, const std::vector<int>& taken)
{
    const auto event = TableMainActivity::Instance().GetCurData(eventType);
    if (!event) {
        return false;
    }
    // The awards depend on the type and group of the running event, so another group can have
    // other thresholds.
    const auto awards = TableBookPowerAward::Instance().getDataByTypeId(event->TypeId, event->Group);
    // The threshold is inclusive: a value of 500 reaches an award at 500. `taken` holds award ids,
    // not positions.
    return std::any_of(awards.begin(), awards.end(), [&](const DataBookPowerAward* award) {
        return award->UnlockValue <= value
            && std::find(taken.begin(), taken.end(), static_cast<int>(award->Id)) == taken.end();
    });
}

}

bool PlayerData::HasAnyOneAward() const { return HasAward(EEventType::BookPower, BookPower, BookAwardList); }
bool PlayerData::HasAnyOneStarPowerAward() const
{
    return HasAward(EEventType::StarPower, StarPower, StarPowerRankAward);
}
bool PlayerData::HasAnyOnePropPowerAward() const
{
    return HasAward(EEventType::PropPower, PropPower, PropPowerRankAward);
}
bool PlayerData::HasAnyOneWeaponPowerAward() const
{
    return HasAward(EEventType::WeaponPower, WeaponPower, WeaponPowerRankAward);
}
/// This event counts beasts, not their power.
bool PlayerData::HasAnyOneBeastPowerAward() const
{
    return HasAward(EEventType::BeastPower, BeastCount, BeastPowerRankAward);
}

Ptr<NewModePlayerInfo> PlayerData::GetPlayerMoveInfo(int userId) const
{
    // The first match wins, and the caller shares the record with the list.
    for (const auto& info : newModePlayerList) {
        if (info->userId == userId) {
            return info;
        }
    }
    return nullptr;
}
