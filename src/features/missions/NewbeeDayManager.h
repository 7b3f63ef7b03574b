#pragma once

#include "core/PlayerManager.h"
#include "features/missions/ReportQueue.h"
#include "net/requests/MissionRequests.h"

#include <string_view>

class DataNewbeeDayMission;

/// One without a row belongs to no day, is never finished and is worth nothing.
struct NewbeeDayMissionInfo {
    Maybe<const DataNewbeeDayMission> NewbeeDayMission() const;
    int Target() const;
    bool Finished() const { return NewbeeDayMission() && step >= Target(); }

    int missionId = 0;
    int step = 0;
    bool isGet = false;
};

/// The goals of a newcomer's first days, and the extra awards that their scores earn.
class NewbeeDayManager : public PlayerManager<NewbeeDayManager> {
public:
    static constexpr int kAnyType = -1;

    /// 1 on the day on which the role was made.
    int GetDayFromCreateTime() const;
    int GetSelectIndex() const { return GetDayFromCreateTime() - 1; }

    Maybe<const NewbeeDayMissionInfo> GetMissionInfoById(int missionId) const;
    int NewbeeDayStep(int missionId) const; // 0 for one that wasn't begun
    Maybe<const NewbeeDayMissionInfo> GetDesInfo() const; // the mission that is nearest to its end
    std::vector<NewbeeDayMissionInfo> GetInfoListByDay(int day, int type) const;
    bool GetDayCanGetAward(int day) const { return GetDayCanGetAwardByType(day, kAnyType); }
    bool GetDayCanGetAwardByType(int day, int type) const;
    void GetDayAwardList(int day, int type, int& hasGetCount, int& max) const;

    int GetCurrentAchieveCount() const; // the score of what is finished
    int GetMissionGetCount() const; // … of what is taken
    bool GetMissionCanGetAward() const { return GetMissionGetCount() < GetCurrentAchieveCount(); }

    /// An empty text changes nothing.
    void UpdateExtraData(std::string_view text);
    bool IsExtraTaken(size_t index) const { return index < extraList.size() && extraList[index] > 0; }
    int GetExtraGetCount() const;
    bool GetExtraCanGetAward() const;

    void RequestNewbeeDayMissionUpdate(int missionId, int step, int param1, int param2)
    {
        _reports.Add({ missionId, step, param1, param2 });
    }
    void Update() override { _reports.Update(); }
    void SendReports() { _reports.Send(); }

    std::vector<NewbeeDayMissionInfo> missionList;
    std::vector<int> extraList;

private:
    ReportQueue _reports { NetManager::RequestNewbeeDayUpdate };
};
