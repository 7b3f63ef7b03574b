/*
 * Turns what the player does with friends, battle invitations and the moments feed into numbered
 * requests to the server. Most functions only pack their arguments under the field names of that
 * request and hand it to `Request` or `RequestQuietly`, with the caller's callback where there is
 * one. Asking for a friend takes more: the friend limit is checked on the device, and a single ask
 * also passes a cooldown kept in `cd_dic` before `AskForFriendship` sends it. Words to the player
 * are shown at once, without waiting for an answer.
 */
#include "net/requests/FriendRequests.h"

#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/object/Clock.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"

namespace {

// Tells the player itself that the list is full, so callers just return. Reaching the limit
// already counts as full: with a limit of 50, the 50th entry in `server_friends` makes this true.
bool FriendsAreFull()
{
    if (PlayerSocial::Instance().server_friends.size() < static_cast<size_t>(GameDefines::MAX_FRIEND_COUNTS())) {
        return false;
    }
    FloatWord::text(Util::GetLanguageStr(20111));
    return true;
}

// Sends the ask and reports it to analytics in one step, for both forms of `RequestAddFriend`. It
// tests neither the friend limit nor the cooldown, so callers do that first.
void AskForFriendship(std::string_view id)
{
    RequestQuietly(2075, { { "target_role_id", id } });
    // `addFriendType` is used directly as the index, so the order must match its values: 3 is
    // reported as "聊天". A new value needs its entry here as well.
    static constexpr const char* kFrom[] = { "Null", "排位", "公会", "聊天", "好友", "红包", "结算" };
    const auto from = static_cast<size_t>(PlayerSocial::Instance().addFriendType);
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "friend_apply", { { "target_id", id }, { "apply_location", kFrom[from] } });
}

/// Whether this player may be asked again; the first time counts as asked.
bool PassFriendCooldown(Dict<std::string, float>& asked, std::string_view id)
{
    constexpr int kInterval = 30; // seconds
    const double now = Clock::UnscaledNow();
    const auto last = asked.Find(id);
    // The time is noted before anything is sent, so the cooldown runs even if `RequestAddFriend`
    // then stops at its number check.
    if (!last) {
        asked.Set(id, static_cast<float>(now));
        return true;
    }
    const int elapsed = ToInt(now - *last);
    // Exactly 30 seconds is enough. The old time stays in place here; `RequestAddFriend` writes
    // the new one when it sends.
    if (elapsed >= kInterval) {
        return true;
    }
    // With the last ask at 100 and the clock at 112, `elapsed` is 12 and the word names 18
    // seconds. `elapsed` is below 30 here, so the number shown is at least 1.
    FloatWord::text(Format(Util::GetLanguageStr(10124), kInterval - elapsed));
    return false;
}

}

// Friends

void NetManager::RequestFriendsList() { RequestQuietly(2010); }

void NetManager::RequestFriendDetail(int friendID, ActionCallback callback)
{
    Request(2076, { { "friend_id", friendID } }, std::move(callback));
}

void NetManager::RequestRecommendFriendList(std::string_view name) { RequestQuietly(2084, { { "name", name } }); }

void NetManager::RequestAddFriend(std::string_view id)
{
    const PlayerProfile& player = PlayerProfile::Instance();
    if (id == player.Name) {
        return;
    }
    if (id.empty()) {
        FloatWord::text(Util::GetLanguageStr(20126));
        return;
    }
    // The limit is tested first: with a full list the cooldown is not touched, so the id is not
    // marked as asked and only one word appears.
    if (FriendsAreFull() || !PassFriendCooldown(cd_dic, id)) {
        return;
    }
    FloatWord::text(Util::GetLanguageStr(20019));
    // Text that is no number counts as 1 and goes on, so "abc" is sent to the server, while "0" or
    // "-5" ends here.
    if (ParseNumber<int>(id).value_or(1) <= 0) {
        return;
    }
    // Renews the time of an id that was asked before. `PassFriendCooldown` stores it only for a
    // new id, so without this line every ask after the first 30 seconds would pass.
    cd_dic.Set(id, static_cast<float>(Clock::UnscaledNow()));
    AskForFriendship(id);
}

// Returns false only when the friend list is full. The limit is tested once for the whole list,
// not for each id. The cooldown is neither read nor set, so an ask from here does not hold back a
// later single one. An empty list sends nothing but still returns true.
bool NetManager::RequestAddFriend(const std::vector<std::string>& idList)
{
    if (FriendsAreFull()) {
        return false;
    }
    FloatWord::text(Util::GetLanguageStr(20019));
    for (const std::string& id : idList) {
        AskForFriendship(id);
    }
    return true;
}

// With a full list nothing is sent, and the player has the word from `FriendsAreFull`.
void NetManager::AddFriend(int id)
{
    if (!FriendsAreFull()) {
        RequestQuietly(2011, { { "role_id", id } });
    }
}

// `isAgree` is fixed at 1, so this can only agree. The ids go out as the one string the caller has
// put together, and the friend limit is not tested here.
void NetManager::RequestUpdateAddFriendList(std::string_view idList)
{
    RequestQuietly(2087, { { "id", idList }, { "isAgree", 1 } });
}

void NetManager::RequestDeleteFriend(int id)
{
    // This friend can't be deleted: the player gets a word and the server is not asked.
    if (id == GameDefines::NPC_FRIEND_ID) {
        FloatWord::text(Util::GetLanguageStr(20291));
        return;
    }
    Request(2012, { { "role_id", id } });
}

void NetManager::RequestGiveFreeMoney(std::string_view targetRoleIDStr)
{
    Request(2104, { { "target_role_id", targetRoleIDStr } });
}

void NetManager::RequestWatchOtherPlayerInfo(int id, std::string_view name, int type)
{
    RequestQuietly(2082, { { "role_id", id }, { "role_name", name }, { "show_type", type } });
}

// Friendly battles and the invitation event

void NetManager::RequestInvateIntoFight(int id, GameType battleType, bool isFriendInvate, bool isWorldBattle)
{
    // `isWorldBattle` only picks the word; it is not a field of the request.
    FloatWord::text(Util::GetLanguageStr(isWorldBattle ? 530288 : 20021));
    RequestQuietly(2013, { { "id", id }, { "battle_type", battleType }, { "isFriendInvate", isFriendInvate } });
}

void NetManager::RequestCancelInviteFight(std::string_view battleKey, int otherId, int bPayBack)
{
    Request(2097, { { "battle_key", battleKey }, { "other_id", otherId }, { "b_pay_back", bPayBack } });
}

void NetManager::RequestAskBeInvitedState(int inviteId, int beInvitedId)
{
    Request(2430, { { "InviteId", inviteId }, { "BeInvitedId", beInvitedId } });
}

void NetManager::RequestBeInvitedResponse(int inviteId, int beInvitedId, int isFighting)
{
    Request(2431, { { "InviteId", inviteId }, { "BeInvitedId", beInvitedId }, { "isFighting", isFighting } });
}

void NetManager::RequestGetInvateReward(int idx) { Request(2071, { { "reward_idx", idx } }); }

void NetManager::GetInvateLollipop(std::string_view id, std::string_view passport, ActionCallback callback)
{
    Request(2085, { { "str_id", id }, { "str_passport", passport } }, std::move(callback));
}

// Visits, thanks, popularity and praise

void NetManager::RequestFriendInteractionInfo(int userId, std::string_view name)
{
    Request(2421, { { "userId", userId }, { "userName", name } });
}

void NetManager::RequestStealHair(int userId) { Request(2422, { { "userId", userId } }); }

// The callback goes through `ForReply` here, while the other requests of this file pass theirs on
// as it is.
void NetManager::RequestFriendPassivity(int userId, int actorID, int itemId, ActionCallback callback)
{
    Request(
        2423, { { "userId", userId }, { "actorID", actorID }, { "itemId", itemId } }, ForReply(std::move(callback)));
}

void NetManager::RequestBeThanked(int userId, uint64_t time)
{
    Request(2405, { { "beThanked_userId", userId }, { "beThanked_time", time } });
}

void NetManager::RequestAddPopularity(int nAdd) { Request(2058, { { "add_popularity", nAdd } }); }

void NetManager::AddPraise(int userId) { Request(5024, { { "RoleId", userId } }); }

void NetManager::SendToOtherPraise(int userId, std::string_view content)
{
    Request(5022, { { "RoleId", userId }, { "content", content } });
}

// Moments feed

void NetManager::ReuqestRefreshFriendDynamic(int handle, int len, ActionCallback callback)
{
    // `len` goes out as `start`.
    Request(5001, { { "handle", handle }, { "start", len } }, std::move(callback));
}

void NetManager::RequestSendFriendDy(
    std::string_view content, const std::vector<std::string>& pictures, ActionCallback callback)
{
    ActionParam param { { "content", content } };
    int count = 0;
    // Empty entries are skipped without using up a number, so the names have no gaps: "a", "", "b"
    // become `picture_0` = a and `picture_1` = b, with a `picture_count` of 2. That is why the
    // count is set only after the loop.
    for (const std::string& picture : pictures) {
        if (!picture.empty()) {
            param.Set("picture_" + std::to_string(count++), picture);
        }
    }
    param.Set("picture_count", count);
    Request(5002, param, std::move(callback));
}

void NetManager::RequestDeleteFriendDy(int id, ActionCallback callback)
{
    Request(5003, { { "id", id } }, std::move(callback));
}

void NetManager::RequestAttention(bool isAddOrDelete, int userId, int friendStateId, ActionCallback callback)
{
    // The flag is turned round: true goes out as false. The field names also differ in spelling
    // from those in `RequestGiveALike`, and as they are plain strings the compiler won't notice a
    // mix-up.
    Request(5005, { { "handle", !isAddOrDelete }, { "UserId", userId }, { "FriendStateId", friendStateId } },
        std::move(callback));
}

void NetManager::RequestGiveALike(int isAddOrDelete, int friendStateId, int userId, ActionCallback callback)
{
    Request(5006, { { "handle", isAddOrDelete }, { "FriendStateID", friendStateId }, { "userId", userId } },
        std::move(callback));
}

// Tags are numbered from 0, with their number in `count`: tags 4 and 9 give `count` 2, `Tag0` 4
// and `Tag1` 9. Without tags, `count` is 0 and there is no `Tag` field.
void NetManager::RequestReport(
    int friendStateID, int userID, const std::vector<int>& tags, std::string_view content, ActionCallback callback)
{
    ActionParam param { { "FriendStateID", friendStateID }, { "userId", userID },
        { "count", static_cast<int>(tags.size()) } };
    for (size_t i = 0; i < tags.size(); ++i) {
        param.Set("Tag" + std::to_string(i), tags[i]);
    }
    param.Set("content", content);
    Request(5008, param, std::move(callback));
}

void NetManager::SendObserverInfo(int friendStateID, int userID, std::string_view content, ActionCallback callback)
{
    Request(5009, { { "FriendStateID", friendStateID }, { "userId", userID }, { "content", content } },
        std::move(callback));
}

// Six of the arguments are plain ints, so two swapped ones still compile; check a call against the
// field names below.
void NetManager::SendSubscriberInfo(int friendStateID, int userID, std::string_view content, int observerId,
    int observerUserId, int replyId, int replyUserId, ActionCallback callback)
{
    Request(5011,
        { { "FriendStateID", friendStateID }, { "userId", userID }, { "content", content },
            { "observerId", observerId }, { "observerUserId", observerUserId }, { "replyId", replyId },
            { "replyUserId", replyUserId } },
        std::move(callback));
}

void NetManager::DeleteObserverInfo(
    int friendStateID, int userId, int observerId, int observerUserId, ActionCallback callback)
{
    Request(5013,
        { { "FriendStateID", friendStateID }, { "userId", userId }, { "observerId", observerId },
            { "observerUserId", observerUserId } },
        std::move(callback));
}

// Sends what `DeleteObserverInfo` does, and the subscriber's pair of ids besides.
void NetManager::DeleteSubscriberInfo(int friendStateID, int userId, int observerId, int observerUserId,
    int subscriberId, int subscriberUserId, ActionCallback callback)
{
    Request(5014,
        { { "FriendStateID", friendStateID }, { "userId", userId }, { "observerId", observerId },
            { "observerUserId", observerUserId }, { "subscriberId", subscriberId },
            { "subscriberUserId", subscriberUserId } },
        std::move(callback));
}

void NetManager::SyncFriendInfoRead(int userid, ActionCallback callback)
{
    Request(5015, { { "userId", userid } }, std::move(callback));
}

// Unlike `RequestSendFriendDy`, this keeps empty entries: each address goes out under its own
// index, and `count` is the full size of the list.
void NetManager::CheckPictures(int userId, const std::vector<std::string>& arrUrl, ActionCallback callback)
{
    ActionParam param { { "count", static_cast<int>(arrUrl.size()) }, { "userId", userId } };
    for (size_t i = 0; i < arrUrl.size(); ++i) {
        param.Set("url_picture_" + std::to_string(i), arrUrl[i]);
    }
    Request(5016, param, std::move(callback));
}

// Sent as a list of one, so `count` is 1 and the address is `url_picture_0`. With an empty address
// nothing is sent and the callback is not called.
void NetManager::CheckPicture(int userId, std::string_view pictureUrl, ActionCallback callback)
{
    if (!pictureUrl.empty()) {
        CheckPictures(userId, { std::string(pictureUrl) }, std::move(callback));
    }
}
