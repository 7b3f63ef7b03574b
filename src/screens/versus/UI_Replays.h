#pragma once

/// Recorded battles.
class UI_Replays {
public:
    static inline float lastRequestTime = 0; // seconds since the start
};
