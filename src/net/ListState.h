#pragma once

// What requests and replies note for the screens of long lists, which ask again only after a while.

struct RankListState {
    static inline double last_request_topplayers = 0; // in seconds since the start
    static inline int curGuildRankType = 1; // 1 by power, 2 by the boss
};

struct ReplayListState {
    static inline float lastRequestTime = -3600; // of the shared ones, in seconds since the start
};
