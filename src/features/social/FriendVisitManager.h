#pragma once

#include "base/DateTime.h"
#include "features/social/ActorTempData.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/Forward.h"

#include <string>
#include <vector>

struct PetPassivityInfo;

/// A friend's yard.
struct FriendInteractionInfo {
    int userId = 0;
    int beHelpCount = 0;
    Ptr<PlayerDisplayInfo> personInfo;
    std::vector<ActorTempData> actorList;
    std::vector<Ptr<PetPassivityInfo>> passivityList;
    std::vector<int> decorationList;
};

/// What somebody did in the player's yard.
struct FriendVisitLogInfo {
    static constexpr int kTookHair = 1, kMetWish = 2;

    int userId = 0;
    std::string name;
    int visitType = 0;
    std::string valueStr; // the number of hairs, or "item,animal"
    DateTime visitTime;

    bool operator==(const FriendVisitLogInfo&) const = default;
};

struct PetHealthLogInfo {
    int actorId = 0;
    int healthState = 0, subType = 0;
    DateTime changeTime;
};

/// Visits to a friend's yard.
class FriendVisitManager {
public:
    static void AddPetHealthLog(const std::vector<ActionResult>& entries);
    static Maybe<const ActorTempData> GetActorTypeData(int typeId);
    static bool IshaveHeroType(int typeId);
    static void RemovePassivity(int actorId);

    static inline std::vector<Ptr<FriendVisitLogInfo>> visitLogInfoList;
    static inline std::vector<Ptr<PetHealthLogInfo>> petHealthLogList;
    static inline std::vector<int> stealFrinedList; // user ids
    static inline int helpFrinedCount = 0;
    static inline int frientPassivityItemId = 0, frientPassivityCount = 0; // the reward of the last help
    static inline bool isVisitingFriend = false;
    static inline Ptr<FriendInteractionInfo> friendInteractionInfo; // the yard that is visited
    static inline std::string returnMainPanelName; // whom the player has just left
    static inline bool isHaveNewVisitLog = false;
};
