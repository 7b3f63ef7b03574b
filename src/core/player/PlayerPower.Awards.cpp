/*
 * Tells whether an award is waiting in each of the power events. The public methods differ only in
 * the event type, the value and the list of taken awards that they hand to `HasAward`, which looks
 * up the running event and its awards. Nothing is marked as taken here.
 */
#include "core/player/PlayerPower.h"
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
    const auto awards = TableBookPowerAward::Instance().getDataByTypeId(event->TypeId, event->Group);
    // With a value of 500, awards at 300 and 600 and the first already taken, the answer is false:
    // the other isn't reached yet.
    return std::any_of(awards.begin(), awards.end(), [&](const DataBookPowerAward* award) {
        return award->UnlockValue <= value
            && std::find(taken.begin(), taken.end(), static_cast<int>(award->Id)) == taken.end();
    });
}

}

bool PlayerPower::HasAnyOneAward() const { return HasAward(EEventType::BookPower, BookPower, BookAwardList); }
bool PlayerPower::HasAnyOneStarPowerAward() const
{
    return HasAward(EEventType::StarPower, StarPower, StarPowerRankAward);
}
bool PlayerPower::HasAnyOnePropPowerAward() const
{
    return HasAward(EEventType::PropPower, PropPower, PropPowerRankAward);
}
bool PlayerPower::HasAnyOneWeaponPowerAward() const
{
    return HasAward(EEventType::WeaponPower, WeaponPower, WeaponPowerRankAward);
}
/// This event counts beasts, not their power.
bool PlayerPower::HasAnyOneBeastPowerAward() const
{
    return HasAward(EEventType::BeastPower, BeastCount, BeastPowerRankAward);
}
