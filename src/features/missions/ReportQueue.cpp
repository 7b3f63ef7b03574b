/*
 * Collects progress reports and sends them as one batch once a second has passed without a new
 * one. `Add` restarts the wait, `Update` counts it down, and `Send` empties the list into a
 * request whose guard stays in `_underWay` while it is busy. A batch that gets no answer returns
 * to the list.
 */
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
    // What can't go out stays in the list, and as the wait is over, `Update` tries again each
    // frame.
    if (_requestList.empty() || !CanReport()) {
        return;
    }
    std::erase_if(_underWay, [](const auto& request) { return !request->Busy(); });
    RequestGuard& request = *_underWay.emplace_back(std::make_unique<RequestGuard>());
    const std::vector<RequestInfo> reports = std::exchange(_requestList, {});
    const auto sendAgain = [this, reports, sent = Clock::UnscaledNow()] {
        // A failure within the timeout on a line that isn't silent is a refusal and drops the
        // batch. Otherwise it goes back in front, so that older reports stay ahead of newer ones.
        const bool isRefused = !Net::Instance().IsSilent() && Clock::UnscaledNow() - sent < SocketConnect::TimeOut;
        if (!isRefused) {
            _requestList.insert(_requestList.begin(), reports.begin(), reports.end());
        }
    };
    request.Send([&] { _request(reports); }, sendAgain);
}

void SendMissionReports()
{
    AchievementManager::Instance().SendReports();
    ActorMissionManager::Instance().SendReports();
    NewbeeDayManager::Instance().SendReports();
}
