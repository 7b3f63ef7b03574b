#include "features/missions/ReportQueue.h"

#include "engine/object/Clock.h"
#include "features/missions/ActorMissionManager.h"
#include "net/requests/MissionRequests.h"
#include "settings/GameConfige.h"

#include <utility>

float MissionFrameTime() { return Clock::Delta() / GameConfige::GameTimeScalRate; }

void ReportQueue::Add(RequestInfo report)
{
    constexpr float kQuiet = 1; // seconds
    _requestList.push_back(report);
    _timer = kQuiet;
}

std::vector<RequestInfo> ReportQueue::TakeDue(float seconds)
{
    if (_timer > 0) {
        _timer -= seconds;
    }
    return _timer > 0 ? std::vector<RequestInfo>() : std::exchange(_requestList, {});
}

void ActorMissionManager::Update()
{
    if (const auto reports = _reports.TakeDue(); !reports.empty()) {
        NetManager::RequestActorMissionUpdate(reports);
    }
}
