#pragma once

#include "core/Manager.h"
#include "net/Forward.h"
#include "net/RequestGuard.h"

/// Tells the server of a stage that was won. A result whose answer never comes may have counted or not: it stays on the
/// device until the server's own list of stages tells, and goes out once more if it didn't.
class StageReport : public Singleton<StageReport> {
public:
    void Send(int stage, int score, int exp, int money, ActionCallback done);
    /// For when the player is at home, or on a new line.
    void SendLost();

private:
    void SendKept(ActionCallback done);

    RequestGuard _request;
};
