#pragma once

#include "base/Ref.h"
#include "core/EventParam.h"

#include <string>
#include <vector>

/// A player who is recommended, was found by a search, or asks for friendship.
struct RoleInfo {
    int id = 0;
    int sex = 0;
    std::string icon, name;
    int level = 0;
    int score = 0; // ranked
    int score_Camp = 0; // power
};

/// `EID_GetRecommendFriend`.
struct Event_GetNewRecommendFriend : EventParam {
    static constexpr int kRecommended = 1, kFound = 2;

    int ret = 0;
    std::vector<Ptr<RoleInfo>> list;
};
