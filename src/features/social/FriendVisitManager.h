#pragma once

#include "protocol/Forward.h"

#include <optional>
#include <string>
#include <vector>

struct PetPassivityInfo;

/// Visits to a friend's yard.
class FriendVisitManager {
public:
    struct Visited {
        std::string role_name, role_icon, grade_cup_icon;
        int head_frame_id = 0, top_rank = 0;
        int role_level = 1;
        int64_t role_exp = 0;
        int vipLevel = 0;
        std::vector<Ptr<PetPassivityInfo>> petPassivityList {};
    };

    static std::optional<Visited> GetVisited(); // nothing at home
    static std::string TakeReturnMainPanelName(); // whom the player has just left; once
    static void LeaveFriend();
    static void AddPetHealthLog(const std::vector<ActionResult>& entries);

    static inline std::vector<Ptr<struct FriendVisitLogInfo>> visitLogInfoList;
    static inline std::vector<Ptr<struct PetHealthLogInfo>> petHealthLogList;
    static inline std::vector<int> stealFrinedList; // user ids
    static inline int helpFrinedCount = 0;
    static inline bool isVisitingFriend = false;
    static inline Ptr<struct FriendInteractionInfo> friendInteractionInfo; // the yard that is visited
};
