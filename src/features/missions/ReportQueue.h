#pragma once

#include "features/RequestRecords.h"
#include "net/RequestGuard.h"

#include <memory>
#include <vector>

/// The seconds of this frame, however fast the player lets the game run.
float MissionFrameTime();

/// False while there is no session on the line: what is reported then is lost.
bool CanReport();

/// Gathers a burst of progress, so that it goes out as one request a second after its last report. What a line that has
/// broken or fallen silent leaves without an answer goes out again.
class ReportQueue {
public:
    using Request = void (*)(const std::vector<RequestInfo>&);

    explicit ReportQueue(Request request)
        : _request(request)
    {
    }
    void Add(RequestInfo report);
    /// Once a frame.
    void Update();
    /// At once, what has been gathered; what can't go out stays.
    void Send();

private:
    Request _request;
    std::vector<RequestInfo> _requestList;
    float _timer = -1;
    std::vector<std::unique_ptr<RequestGuard>> _underWay;
};

/// All that missions and achievements have gathered: the game may be ended at any moment.
void SendMissionReports();
