#pragma once

#include "features/social/PlayerDisplayInfo.h"
#include "protocol/Forward.h"
#include "screens/home/ActorTempData.h"

#include <string>
#include <vector>

struct PetPassivityInfo;

/// A friend's yard.
struct FriendInteractionInfo {
    Ptr<PlayerDisplayInfo> personInfo;
    std::vector<ActorTempData> actorList;
    std::vector<Ptr<PetPassivityInfo>> passivityList;
    std::vector<int> decorationList;
};

/// Visits to a friend's yard.
class FriendVisitManager {
public:
    static void AddPetHealthLog(const std::vector<ActionResult>& entries);
    static Maybe<const ActorTempData> GetActorTypeData(int typeId);
    static bool IshaveHeroType(int typeId);

    static inline std::vector<Ptr<struct FriendVisitLogInfo>> visitLogInfoList;
    static inline std::vector<Ptr<struct PetHealthLogInfo>> petHealthLogList;
    static inline std::vector<int> stealFrinedList; // user ids
    static inline int helpFrinedCount = 0;
    static inline bool isVisitingFriend = false;
    static inline Ptr<FriendInteractionInfo> friendInteractionInfo; // the yard that is visited
    static inline std::string returnMainPanelName; // whom the player has just left
    static inline bool isHaveNewVisitLog = false;
};
