#include "features/missions/ReportQueue.h"

#include "engine/object/Clock.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/ActorMissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "settings/GameConfige.h"

#include <utility>

float MissionFrameTime() { return Clock::Delta() / GameConfige::GameTimeScalRate; }

bool CanReport() { return !Net::NoNetWorkWaitingPlayer && !LoginWatch::Instance().Awaits(LoginWatch::kTakeUpSession); }

void ReportQueue::Add(RequestInfo report)
{
    constexpr float kQuiet = 1; // seconds
    _requestList.push_back(report);
    _timer = kQuiet;
}

void ReportQueue::Update()
{
    if (_timer > 0) {
        _timer -= MissionFrameTime();
    }
    if (_timer <= 0) {
        Send();
    }
}

void ReportQueue::Send()
{
    if (!_requestList.empty() && CanReport()) {
        _request(std::exchange(_requestList, {}));
    }
}

void SendMissionReports()
{
    AchievementManager::Instance().SendReports();
    ActorMissionManager::Instance().SendReports();
    NewbeeDayManager::Instance().SendReports();
}
