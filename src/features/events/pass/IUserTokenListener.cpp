/*
 * Compares two states of the pass group by group and calls the handler of each group that differs,
 * so one reply may call several, with the level first.
 */
#include "features/events/pass/IUserTokenListener.h"

#include "features/events/pass/UserToken.h"

void IUserTokenListener::Compare(const UserToken& before, const UserToken& now)
{
    // Takes pointers to members and is true if at least one of those fields differs.
    const auto changed = [&](auto... fields) { return ((before.*fields != now.*fields) || ...); };
    if (changed(&UserToken::TokenLevel)) {
        OnTokenLevelChange();
    }
    if (changed(&UserToken::TokenExp, &UserToken::TokenLevel)) {
        OnTokenExpChange();
    }
    if (changed(&UserToken::WeeklyExp, &UserToken::WeeklyMaxMissionExp)) {
        OnWeeklyExpChange();
    }
    if (changed(&UserToken::Type)) {
        OnTypeChange();
    }
    if (changed(&UserToken::EndTime)) {
        OnEndTimeChange();
    }
    if (changed(&UserToken::GainedTokenNormalReward, &UserToken::GainedTokenUpgradeReward)) {
        OnTokenRewardsChange();
    }
    if (changed(&UserToken::NormalWeeklyExpFinished)) {
        OnNormalWeeklyExpFinishedChange();
    }
    if (changed(&UserToken::UpgradeWeeklyExpFinished)) {
        OnUpgradeWeeklyExpFinishedChange();
    }
    if (changed(&UserToken::DailyObjects)) {
        OnDailyObjectsChange();
    }
    // Missions are compared whole, so a mere step in CurrentCount calls this handler too, without
    // a mission being finished.
    if (changed(&UserToken::WeeklyMissions)) {
        OnWeeklyMissionFinished();
    }
    if (changed(&UserToken::UltimateMissions)) {
        OnUltimateMissionFinished();
    }
}
