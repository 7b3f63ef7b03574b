/*
 * Tells whether the player has something to claim in one of five calendar events, and finds a mode
 * participant by user id. Each award query pairs an event type with one of the player's counters
 * and the list of award ids already taken; a shared helper compares them with the award rows of
 * the running event.
 */
#include "core/PlayerData.h"
#include "core/Neighbours.h"
#include "features/NewModePlayerInfo.h"
#include "tables/BookTables.h"
#include "tables/CalendarTables.h"

namespace {

// event types of the activity calendar
constexpr int kBookPower = 24;
constexpr int kPropPower = 61;
constexpr int kStarPower = 62;
constexpr int kWeaponPower = 63;
constexpr int kBeastPower = 67;

/// The event runs and has an award that `value` reaches and that wasn't taken yet.
bool HasAward(int eventType, int value, const std::vector<int>& taken)
{
    // The current event has to be found first: its TypeId and Group select the award rows.
    const auto event = Neighbours::GetCurData(eventType);
    if (!event) {
        return false;
    }
    const auto awards = Neighbours::getDataByTypeId(event->TypeId, event->Group);
    // The threshold is inclusive: at value 500, rows with UnlockValue 300 and 500 both count until
    // their Ids are in the taken list. Without rows the answer is false.
    return std::any_of(awards.begin(), awards.end(), [&](const DataBookPowerAward* award) {
        return award->UnlockValue <= value
            && std::find(taken.begin(), taken.end(), static_cast<int>(award->Id)) == taken.end();
    });
}

}

bool PlayerData::HasAnyOneAward() const { return HasAward(kBookPower, BookPower, BookAwardList); }
bool PlayerData::HasAnyOneStarPowerAward() const { return HasAward(kStarPower, StarPower, StarPowerRankAward); }
bool PlayerData::HasAnyOnePropPowerAward() const { return HasAward(kPropPower, PropPower, PropPowerRankAward); }
bool PlayerData::HasAnyOneWeaponPowerAward() const { return HasAward(kWeaponPower, WeaponPower, WeaponPowerRankAward); }
/// This event counts beasts, not their power.
bool PlayerData::HasAnyOneBeastPowerAward() const { return HasAward(kBeastPower, BeastCount, BeastPowerRankAward); }

Ptr<NewModePlayerInfo> PlayerData::GetPlayerMoveInfo(int userId) const
{
    for (const auto& info : newModePlayerList) {
        if (info->userId == userId) {
            return info;
        }
    }
    // An unknown user gives null, so callers must check.
    return nullptr;
}
