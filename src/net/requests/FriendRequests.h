/*
 * Offers the friend, invitation and feed requests to the rest of the game as free functions in
 * `NetManager`, a namespace that `GiftRequests.h` adds to as well. A callback can be left out
 * wherever one is taken; the other functions give the caller no way to hear the answer from here.
 * The only state is `cd_dic`, which the single form of `RequestAddFriend` reads and writes to
 * space out repeated asks.
 */
#pragma once

#include "base/Dict.h"
#include "net/Forward.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Naming the underlying type lets the enum be passed by value here without its list of values.
enum class GameType : int;

/// Friends, visits, battle invitations and the moments feed.
namespace NetManager {

// Friends
void RequestFriendsList();
void RequestFriendDetail(int friendID, ActionCallback callback = {});
void RequestRecommendFriendList(std::string_view name);
// Asks for one id, at most once in 30 seconds for the same text.
void RequestAddFriend(std::string_view id);
bool RequestAddFriend(const std::vector<std::string>& idList);
void AddFriend(int id);
void RequestUpdateAddFriendList(std::string_view idList);
void RequestDeleteFriend(int id);
void RequestGiveFreeMoney(std::string_view targetRoleIDStr);
void RequestWatchOtherPlayerInfo(int id, std::string_view name, int type);

// Friendly battles and the invitation event
void RequestInvateIntoFight(int id, GameType battleType, bool isFriendInvate, bool isWorldBattle);
void RequestCancelInviteFight(std::string_view battleKey, int otherId, int bPayBack);
void RequestAskBeInvitedState(int inviteId, int beInvitedId);
void RequestBeInvitedResponse(int inviteId, int beInvitedId, int isFighting);
void RequestGetInvateReward(int idx);
void GetInvateLollipop(std::string_view id, std::string_view passport, ActionCallback callback = {});

// Visits, thanks, popularity and praise
void RequestFriendInteractionInfo(int userId, std::string_view name);
void RequestStealHair(int userId);
void RequestFriendPassivity(int userId, int actorID, int itemId, ActionCallback callback = {});
void RequestBeThanked(int userId, uint64_t time);
void RequestAddPopularity(int nAdd);
void AddPraise(int userId);
void SendToOtherPraise(int userId, std::string_view content);
inline void SendFeedBack(std::string_view) { }

// Moments feed
void ReuqestRefreshFriendDynamic(int handle, int len, ActionCallback callback = {});
void RequestSendFriendDy(
    std::string_view content, const std::vector<std::string>& pictures, ActionCallback callback = {});
void RequestDeleteFriendDy(int id, ActionCallback callback = {});
void RequestAttention(bool isAddOrDelete, int userId, int friendStateId, ActionCallback callback = {});
// Takes `friendStateId` before `userId`, while `RequestAttention` takes them the other way round.
// Its flag goes out unchanged.
void RequestGiveALike(int isAddOrDelete, int friendStateId, int userId, ActionCallback callback = {});
void RequestReport(int friendStateID, int userID, const std::vector<int>& tags, std::string_view content,
    ActionCallback callback = {});
void SendObserverInfo(int friendStateID, int userID, std::string_view content, ActionCallback callback = {});
void SendSubscriberInfo(int friendStateID, int userID, std::string_view content, int observerId, int observerUserId,
    int replyId, int replyUserId, ActionCallback callback = {});
void DeleteObserverInfo(
    int friendStateID, int userId, int observerId, int observerUserId, ActionCallback callback = {});
void DeleteSubscriberInfo(int friendStateID, int userId, int observerId, int observerUserId, int subscriberId,
    int subscriberUserId, ActionCallback callback = {});
void SyncFriendInfoRead(int userid, ActionCallback callback = {});
void CheckPictures(int userId, const std::vector<std::string>& arrUrl, ActionCallback callback = {});
void CheckPicture(int userId, std::string_view pictureUrl, ActionCallback callback = {});

// Being inline, it is one dictionary for all files that include this header. The keys are the id
// as text, so "7" and "07" are two entries. The functions here only add or overwrite entries.
inline Dict<std::string, float> cd_dic; // whom the player asked for friendship, and at which real time since the start

}
