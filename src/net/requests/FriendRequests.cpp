#include "net/requests/FriendRequests.h"

#include "net/requests/Request.h"

// Friends

void FriendRequests::RequestFriendsList() { Request(2010); }

void FriendRequests::RequestFriendDetail(int friendID, ActionCallback callback)
{
    Request(2076, { { "friend_id", friendID } }, std::move(callback));
}

void FriendRequests::RequestRecommendFriendList(std::string_view name) { RequestQuietly(2084, { { "name", name } }); }

void FriendRequests::RequestAddFriend(std::string_view id) { RequestQuietly(2075, { { "target_role_id", id } }); }

void FriendRequests::AddFriend(int id) { RequestQuietly(2011, { { "role_id", id } }); }

void FriendRequests::RequestUpdateAddFriendList(std::string_view idList)
{
    RequestQuietly(2087, { { "id", idList }, { "isAgree", 1 } });
}

void FriendRequests::RequestDeleteFriend(int id) { Request(2012, { { "role_id", id } }); }

void FriendRequests::RequestGiveFreeMoney(std::string_view targetRoleIDStr)
{
    Request(2104, { { "target_role_id", targetRoleIDStr } });
}

void FriendRequests::RequestWatchOtherPlayerInfo(int id, std::string_view name, int type)
{
    RequestQuietly(2082, { { "role_id", id }, { "role_name", name }, { "show_type", type } });
}

// Friendly battles and the invitation event

void FriendRequests::RequestCancelInviteFight(std::string_view battleKey, int otherId, int bPayBack)
{
    Request(2097, { { "battle_key", battleKey }, { "other_id", otherId }, { "b_pay_back", bPayBack } });
}

void FriendRequests::RequestAskBeInvitedState(int inviteId, int beInvitedId)
{
    Request(2430, { { "InviteId", inviteId }, { "BeInvitedId", beInvitedId } });
}

void FriendRequests::RequestBeInvitedResponse(int inviteId, int beInvitedId, int isFighting)
{
    Request(2431, { { "InviteId", inviteId }, { "BeInvitedId", beInvitedId }, { "isFighting", isFighting } });
}

void FriendRequests::RequestGetInvateReward(int idx) { Request(2071, { { "reward_idx", idx } }); }

void FriendRequests::GetInvateLollipop(std::string_view id, std::string_view passport, ActionCallback callback)
{
    Request(2085, { { "str_id", id }, { "str_passport", passport } }, std::move(callback));
}

// Visits, thanks, popularity and praise

void FriendRequests::RequestFriendInteractionInfo(int userId, std::string_view name)
{
    Request(2421, { { "userId", userId }, { "userName", name } });
}

void FriendRequests::RequestStealHair(int userId) { Request(2422, { { "userId", userId } }); }

void FriendRequests::RequestFriendPassivity(int userId, int actorID, int itemId, ActionCallback callback)
{
    Request(2423, { { "userId", userId }, { "actorID", actorID }, { "itemId", itemId } }, std::move(callback));
}

void FriendRequests::RequestBeThanked(int userId, uint64_t time)
{
    Request(2405, { { "beThanked_userId", userId }, { "beThanked_time", time } });
}

void FriendRequests::RequestAddPopularity(int nAdd) { Request(2058, { { "add_popularity", nAdd } }); }

void FriendRequests::AddPraise(int userId) { Request(5024, { { "RoleId", userId } }); }

void FriendRequests::SendToOtherPraise(int userId, std::string_view content)
{
    Request(5022, { { "RoleId", userId }, { "content", content } });
}

// Moments feed

void FriendRequests::ReuqestRefreshFriendDynamic(int handle, int len, ActionCallback callback)
{
    Request(5001, { { "handle", handle }, { "start", len } }, std::move(callback));
}

void FriendRequests::RequestDeleteFriendDy(int id, ActionCallback callback)
{
    Request(5003, { { "id", id } }, std::move(callback));
}

void FriendRequests::RequestGiveALike(int isAddOrDelete, int friendStateId, int userId, ActionCallback callback)
{
    Request(5006, { { "handle", isAddOrDelete }, { "FriendStateID", friendStateId }, { "userId", userId } },
        std::move(callback));
}

void FriendRequests::SendObserverInfo(int friendStateID, int userID, std::string_view content, ActionCallback callback)
{
    Request(5009, { { "FriendStateID", friendStateID }, { "userId", userID }, { "content", content } },
        std::move(callback));
}

void FriendRequests::SendSubscriberInfo(int friendStateID, int userID, std::string_view content, int observerId,
    int observerUserId, int replyId, int replyUserId, ActionCallback callback)
{
    Request(5011,
        { { "FriendStateID", friendStateID }, { "userId", userID }, { "content", content },
            { "observerId", observerId }, { "observerUserId", observerUserId }, { "replyId", replyId },
            { "replyUserId", replyUserId } },
        std::move(callback));
}

void FriendRequests::DeleteObserverInfo(
    int friendStateID, int userId, int observerId, int observerUserId, ActionCallback callback)
{
    Request(5013,
        { { "FriendStateID", friendStateID }, { "userId", userId }, { "observerId", observerId },
            { "observerUserId", observerUserId } },
        std::move(callback));
}

void FriendRequests::DeleteSubscriberInfo(int friendStateID, int userId, int observerId, int observerUserId,
    int subscriberId, int subscriberUserId, ActionCallback callback)
{
    Request(5014,
        { { "FriendStateID", friendStateID }, { "userId", userId }, { "observerId", observerId },
            { "observerUserId", observerUserId }, { "subscriberId", subscriberId },
            { "subscriberUserId", subscriberUserId } },
        std::move(callback));
}

void FriendRequests::SyncFriendInfoRead(int userid, ActionCallback callback)
{
    Request(5015, { { "userId", userid } }, std::move(callback));
}
