#pragma once

struct UserToken;

/// Hears which parts of the pass a reply has changed. The whole reply is applied by then.
class IUserTokenListener {
public:
    void Compare(const UserToken& before, const UserToken& now);

protected:
    ~IUserTokenListener() = default;

    virtual void OnTokenLevelChange() { }
    /// Also when only the mark of the next level has moved.
    virtual void OnTokenExpChange() { }
    /// This week's experience, or its cap.
    virtual void OnWeeklyExpChange() { }
    virtual void OnTypeChange() { }
    virtual void OnEndTimeChange() { }
    virtual void OnTokenRewardsChange() { }
    virtual void OnNormalWeeklyExpFinishedChange() { }
    virtual void OnUpgradeWeeklyExpFinishedChange() { }
    virtual void OnDailyObjectsChange() { }
    virtual void OnWeeklyMissionFinished() { }
    virtual void OnUltimateMissionFinished() { }
};
