#pragma once

/// Recorded battles.
class UI_Replays {
public:
    static void ResetReplayRequests();
};
