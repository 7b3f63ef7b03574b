#pragma once

#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <vector>

class DataMissionMain;
class DataMissionNew;

/// A daily mission. One without a row is never finished.
struct MissionInfo {
    Maybe<const DataMissionNew> MissionData() const;
    bool Finished() const;

    int missionId = 0;
    int step = 0;
    bool isGetAward = false;
};

struct MainMissionInfo {
    Maybe<const DataMissionMain> MissionData() const;
    int Target() const;
    bool Finished() const { return MissionData() && step >= Target(); }

    int missionId = 0;
    int step = 0;
    bool isGetAward = false;
};

/// The missions of the day with their chests, and the main missions, as the server has last told them.
class MissionManager : public PlayerManager<MissionManager> {
public:
    static constexpr int kReport = 1, kClaim = 2; // what a request about a daily mission wants

    /// Tells the server of `step` more of a `MissionType`; `param` is -1 when the deed has none.
    void UpdateDailyMission(int type, int step, int param);
    /// Opens the screen where such a mission is done.
    void MissionJumpByType(int type, int param);

    std::vector<MissionInfo> GetMissionListByType(int type) const;
    Maybe<const MissionInfo> GetMissionInfo(int missionId) const;
    int GetHaveGetCount() const;
    bool IsCanGetMissoinAward() const;
    bool IsCanGetMissoinAwardById(int missionId) const;
    bool IsCanGetMainMissionAward() const;

    /// Only missions whose award is taken count.
    int GetCurrentLiveness() const;
    bool IsGetedLivenessById(int livenessId) const;
    bool IsCanGetLivenessById(int livenessId) const;
    bool IsCanGetLivenessAward() const;

    std::vector<int> livenessList; // the chests that are taken
    std::vector<MissionInfo> missionList;
    std::vector<MainMissionInfo> mainMissionList;
};
