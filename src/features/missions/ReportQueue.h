#pragma once

#include "features/RequestRecords.h"

#include <vector>

/// The seconds of this frame, however fast the player lets the game run.
float MissionFrameTime();

/// Gathers a burst of progress, so that it goes out as one request a second after its last report.
class ReportQueue {
public:
    void Add(RequestInfo report);
    /// Once a frame. The reports in their order when it is time to send them, else none.
    std::vector<RequestInfo> TakeDue(float seconds = MissionFrameTime());

private:
    std::vector<RequestInfo> _requestList;
    float _timer = -1;
};
