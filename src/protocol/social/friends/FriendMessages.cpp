/*
 * Turns the server's replies about friends, applications, recommended players and recent contacts
 * into changes of the player's singletons, then usually raises an event. Apply reads the decoded
 * reply by the names in the action's field tables, so a renamed field must change in both places.
 * The waiting applications are one shared list: Action2011 shrinks it, Action2075 extends it and
 * Action2087 rebuilds it, with NoteApplicant guarding what enters. Stores are changed before the
 * event goes out, so that a listener finds the new state.
 */
#include "families/FriendMessages.h"
#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/NoticeSystem.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/friends/RoleInfo.h"
#include "net/requests/FriendRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Boxes.h"
#include "util/text/StrangerText.h"

namespace {

using FriendData = PlayerSocial::FriendData;

// Action2010 and Action2011 embed this wish list and FriendFrom reads it, so the names have to
// agree in all three.
constexpr Wire::Field kFriendsWish[] = { { "passivityId", Wire::Int32 }, { "passivityTypeId", Wire::Int32 } };

/// What the list and a new friend's reply have in common.
Ptr<FriendData> FriendFrom(const ActionResult& record)
{
    // Wins, losses and the fighting flag are left to the callers, because they differ between
    // replies: win_time in Action2010 is win_total in Action2011. Action2195 passes records
    // without ratio, boneCount or Children, so this relies on reads of undeclared fields being
    // accepted.
    auto data = MakePtr<FriendData>();
    data->id = record.Get<int>("id");
    data->name = record.Get<std::string>("name");
    data->online = record.Get<bool>("b_online");
    data->ChampionshipGradeID = record.Get<int>("ChampionshipGradeID");
    data->score = record.Get<int>("score");
    data->LastOnlineTimeData = record.Get<int64_t>("lastOnlineTime");
    data->level = record.Get<int>("level");
    data->score_Camp = record.Get<int>("score_camp");
    data->boneRatio = record.Get<float>("ratio");
    data->boneSurplusCount = record.Get<int>("boneCount");
    for (const ActionResult& wish : record.GetList("Children")) {
        data->petPassivityList.push_back(MakePtr<PetPassivityInfo>(
            PetPassivityInfo { wish.Get<int>("passivityId"), wish.Get<int>("passivityTypeId"), {} }));
    }
    return data;
}

// The prefix covers just the fields that Action2084 names differently: "role_" reads the id from
// "role_id", while level, score and score_camp stay plain. Values go in by position, so their
// order matters.
Ptr<RoleInfo> RoleFrom(const ActionResult& record, const std::string& prefix = {})
{
    return MakePtr<RoleInfo>(RoleInfo { record.Get<int>(prefix + "id"), record.Get<int>(prefix + "sex"),
        record.Get<std::string>(prefix + "icon"), record.Get<std::string>(prefix + "name"), record.Get<int>("level"),
        record.Get<int>("score"), record.Get<int>("score_camp") });
}

bool HasApplied(int id)
{
    return std::ranges::any_of(
        PlayerSocial::Instance()._requestAddFriendList, [id](const auto& each) { return each->id == id; });
}

// Keeps out the player himself and repeated ids: with 7 waiting, another record of 7 changes
// nothing. It raises neither dot nor event, so Action2087 can feed in a whole list and announce it
// once.
void NoteApplicant(const ActionResult& record)
{
    if (const int id = record.Get<int>("id"); id != PlayerProfile::Instance().ID && !HasApplied(id)) {
        PlayerSocial::Instance()._requestAddFriendList.push_back(RoleFrom(record));
    }
}

// Works out the dot from the list as it stands, so it has to run after the list was changed.
void ShowApplicationsDot()
{
    NoticeSystem::NoticeSystemManager::Instance().Nodify(
        NoticeSystem::NoticeType::Root_Friend_Apply, !PlayerSocial::Instance()._requestAddFriendList.empty());
}

/// All friends.
struct Action2010 final : Message<Action2010, 2010> {
    static constexpr Field Friend[] = { { "id", Int32 }, { "name", String }, { "win_time", Int32 },
        { "lose_time", Int32 }, { "b_online", Bool }, { "b_isFighting", Bool }, { "ChampionshipGradeID", Int32 },
        { "score", Int32 }, { "lastOnlineTime", Int64 }, { "level", Int32 }, { "score_camp", Int32 },
        { "ratio", Float }, { "boneCount", Int32 }, { "Children", List, kFriendsWish } };
    static constexpr Field Reply[] = { { "Children_1", List, Friend } };

    void Apply(const ActionResult& reply) override
    {
        // The friends aren't emptied first, so this loop drops nobody whom the reply leaves out;
        // removal goes through Action2012.
        for (const ActionResult& record : reply.GetList()) {
            const Ptr<FriendData> data = FriendFrom(record);
            data->win = record.Get<int>("win_time");
            data->lose = record.Get<int>("lose_time");
            data->fighting = record.Get<bool>("b_isFighting");
            PlayerSocial::Instance().UpdateFriend(data);
        }
        // The built-in friend comes from the client, not from the reply. The event follows once,
        // after the last friend is in.
        PlayerSocial::Instance().UpdateFriend(FriendSystemManager::BuiltInFriend());
        SendEvent(EID_UpdateFriends);
    }
};

/// A friendship is made. An application counts as answered only now, so one that fails keeps waiting.
struct Action2011 final : Message<Action2011, 2011> {
    static constexpr Field Request[] = { { "role_id", Int32 } };
    static constexpr Field Reply[]
        = { { "id", Int32 }, { "name", String }, { "b_online", Bool }, { "win_total", Int32 }, { "lose_total", Int32 },
              { "is_invated", Int32 }, { "grade_id", Int32 }, { "score", Int32 }, { "b_isFighting", Int32 },
              { "ChampionshipGradeID", Int32 }, { "lastOnlineTime", Int64 }, { "level", Int32 },
              { "score_camp", Int32 }, { "ratio", Float }, { "boneCount", Int32 }, { "Children", List, kFriendsWish } };

    void Apply(const ActionResult& reply) override
    {
        constexpr int kHasAgreed = 20007;
        // Outdate runs before the id is checked, so even a reply without a usable friend triggers
        // it.
        CricleOfFriends::Instance().Outdate();
        const Ptr<FriendData> data = FriendFrom(reply);
        // An id of zero or less names no friend. Leaving here keeps friends and applicants as they
        // were and sends no event.
        if (data->id <= 0) {
            return;
        }
        data->win = reply.Get<int>("win_total");
        data->lose = reply.Get<int>("lose_total");
        data->fighting = reply.Get<int>("b_isFighting") > 0;
        if (reply.Get<int>("is_invated") == 1) {
            Kit::Say(Kit::Words(kHasAgreed, Defused(data->name)));
        }
        // The same friendship may be reported again; choosing by IsFriend turns a repeat into an
        // update instead of a second entry.
        PlayerSocial::Instance().IsFriend(data->id) ? PlayerSocial::Instance().UpdateFriend(data)
                                                    : PlayerSocial::Instance().AddFriend(data);
        auto& applicants = PlayerSocial::Instance()._requestAddFriendList;
        // erase_if returns how many entries went, so the request is sent just when an application
        // was waiting: with 4 and 9 listed and friend 9 made, 4 stays and "9" is sent.
        if (std::erase_if(applicants, [&](const auto& each) { return each->id == data->id; }) > 0) {
            NetManager::RequestUpdateAddFriendList(ToText(data->id));
        }
        SendEvent(EID_UpdateFriends);
    }
};

/// A friendship ends.
struct Action2012 final : Message<Action2012, 2012> {
    static constexpr Field Request[] = { { "role_id", Int32 } };
    static constexpr Field Reply[] = { { "role_id", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // The id comes from the reply, so nothing has to be remembered from the request. The event
        // goes last, when the friend is gone.
        PlayerSocial::Instance().DeleteFriend(reply.Get<int>("role_id"));
        CricleOfFriends::Instance().Outdate();
        SendEvent(EID_UpdateFriends);
    }
};

// Popularity is added. The request carries the amount, while the reply's value replaces the stored
// one, so nothing is summed here.
struct Action2058 final : Message<Action2058, 2058> {
    static constexpr Field Request[] = { { "add_popularity", Int32 } };
    static constexpr Field Reply[] = { { "popularity", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // Zero or less counts as no news: the stored popularity stays and no event is sent.
        if (const int popularity = reply.Get<int>("popularity"); popularity > 0) {
            PlayerScores::Instance().Popularity = popularity;
            SendEvent(EID_PopularityChanged);
        }
    }
};

/// A reward for invitations is taken.
struct Action2071 final : Message<Action2071, 2071> {
    static constexpr Field Request[] = { { "reward_idx", Int32 } };
    static constexpr Field Reply[] = { { "reward_byte", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        PlayerProfile::Instance().InvateRewardIdxByte = reply.Get<int>("reward_byte");
        SendEvent(EID_InvitePlayerCountsChanged);
    }
};

/// The player applies for friendship; pushed, somebody applies to him.
struct Action2075 final : Message<Action2075, 2075> {
    static constexpr Field Request[] = { { "target_role_id", String } };
    static constexpr Field Reply[] = { { "isAgree", Int32 }, { "id", Int32 }, { "sex", Int32 }, { "score_camp", Int32 },
        { "score", Int32 }, { "level", Int32 }, { "icon", String }, { "name", String } };

    void Apply(const ActionResult& reply) override
    {
        // isAgree tells two messages apart in one reply: 1 brings an applicant, 2 a refusal. Other
        // values pass without effect.
        constexpr int kApplicant = 1, kRefused = 2, kRefusedText = 10123;
        const int kind = reply.Get<int>("isAgree");
        // NoteApplicant would skip the player's own id as well, but testing it here also spares
        // the dot and the event. A repeated applicant still gets both.
        if (kind == kApplicant && reply.Get<int>("id") != PlayerProfile::Instance().ID) {
            NoteApplicant(reply);
            ShowApplicationsDot();
            SendEvent(EID_RequestAddFriendListChanged);
        } else if (kind == kRefused) {
            Kit::Say(Kit::Words(kRefusedText));
        }
    }
};

/// More about one friend.
struct Action2076 final : Message<Action2076, 2076> {
    static constexpr Field Request[] = { { "friend_id", Int32 } };
    static constexpr Field Reply[]
        = { { "friend_id", Int32 }, { "score_normal", Int32 }, { "score_wizzle", Int32 }, { "score_prop", Int32 },
              { "score_sniper", Int32 }, { "popularity", Int32 }, { "icon", String }, { "topplayer_rank", Int32 },
              { "friend_win", Int32 }, { "friend_lose", Int32 }, { "friend_head_id", Int32 }, { "sum_win", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // Filled from this reply alone, so name, level and online state are not set. It is no full
        // friend and goes to UdpateFriendDetail instead of UpdateFriend.
        FriendData data;
        data.id = reply.Get<int>("friend_id");
        data.score = reply.Get<int>("score_normal");
        data.score_wizzle = reply.Get<int>("score_wizzle");
        data.score_prop = reply.Get<int>("score_prop");
        data.score_sniper = reply.Get<int>("score_sniper");
        data.Popularity = reply.Get<int>("popularity");
        data.Icon = reply.Get<std::string>("icon");
        data.top_player_rank = reply.Get<int>("topplayer_rank");
        data.win = reply.Get<int>("friend_win");
        data.lose = reply.Get<int>("friend_lose");
        data.headframeID = reply.Get<int>("friend_head_id");
        data.win_total = reply.Get<int>("sum_win");
        PlayerSocial::Instance().UdpateFriendDetail(data);
    }
};

/// Players are recommended, or searched by name or id.
struct Action2084 final : Message<Action2084, 2084> {
    static constexpr Field Request[] = { { "name", String } };
    static constexpr Field Role[] = { { "role_id", Int32 }, { "role_sex", Int32 }, { "role_icon", String },
        { "role_name", String }, { "score_camp", Int32 }, { "score", Int32 }, { "level", Int32 } };
    static constexpr Field Reply[] = { { "ret", Int32 }, { "Children_1", List, Role } };

    void Apply(const ActionResult& reply) override
    {
        const auto result = MakePtr<Event_GetNewRecommendFriend>();
        result->ret = reply.Get<int>("ret");
        for (const ActionResult& record : reply.GetList()) {
            result->list.push_back(RoleFrom(record, "role_"));
        }
        // A search without a match ends in a message that the name or ID doesn't exist, and no
        // event is sent. An empty recommendation isn't stopped here.
        if (result->ret == result->kFound && result->list.empty()) {
            Kit::Say(Kit::Words("名称或者ID不存在"));
            return;
        }
        // Recommendations alone are kept; search results live just in the event. The list is
        // copied, so the event still carries its entries.
        if (result->ret == result->kRecommended) {
            FriendSystemManager::Instance().recommendFriends = result->list;
        }
        SendEvent(EID_GetRecommendFriend, result);
    }
};

/// The player names who has invited him to the game.
struct Action2085 final : Message<Action2085, 2085> {
    static constexpr Field Request[] = { { "str_id", String }, { "str_passport", String } };
    static constexpr Field Reply[] = { { "invate_count", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        PlayerProfile::Instance().InvateOthersCounts = reply.Get<int>("invate_count");
    }
};

/// Applications are answered; the reply has those that still wait.
struct Action2087 final : Message<Action2087, 2087> {
    static constexpr Field Request[] = { { "isAgree", Int32 }, { "id", String } };
    static constexpr Field Role[] = { { "id", Int32 }, { "sex", Int32 }, { "icon", String }, { "name", String },
        { "score_camp", Int32 }, { "level", Int32 }, { "score", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Role } };

    void Apply(const ActionResult& reply) override
    {
        // Emptied first so that answered applications go: with 4, 5 and 9 stored and a reply of 5
        // and 9, only 5 and 9 remain. The dot needs the refilled list.
        PlayerSocial::Instance()._requestAddFriendList.clear();
        std::ranges::for_each(reply.GetList(), NoteApplicant);
        ShowApplicationsDot();
        SendEvent(EID_RequestAddFriendListChanged);
    }
};

/// The day's free gold goes to friends.
struct Action2104 final : Message<Action2104, 2104> {
    static constexpr Field Request[] = { { "target_role_id", String } };
    static constexpr Field Reply[] = { { "give_money_counts", String } };

    void Apply(const ActionResult& reply) override
    {
        PlayerSocial::Instance().TodayGavePlayerMoneyIDs = reply.Get<std::string>("give_money_counts");
        SendEvent(EID_TodayGiveFreeMoneyCountsChanged);
    }
};

/// A friend has come or gone.
struct Action2113 final : Message<Action2113, 2113> {
    static constexpr Field Reply[] = { { "is_online", Int32 }, { "name", String } };

    void Apply(const ActionResult& reply) override
    {
        constexpr int kHasCome = 20117;
        if (reply.Get<int>("is_online") > 0) {
            Kit::Say(Kit::Words(kHasCome, Defused(reply.Get<std::string>("name"))));
        }
        // The push has a name but no id, and friends are matched by id, so a new list is asked for
        // on coming and going alike.
        NetManager::RequestFriendsList();
    }
};

/// The recent contacts, the oldest first.
struct Action2195 final : Message<Action2195, 2195> {
    static constexpr Field Request[] = { { "userid", Int32 }, { "requestType", Int32 } };
    static constexpr Field Contact[] = { { "id", Int32 }, { "name", String }, { "b_online", Bool },
        { "b_isFighting", Bool }, { "score", Int32 }, { "level", Int32 }, { "power", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Contact } };

    void Apply(const ActionResult& reply) override
    {
        FriendSystemManager& manager = FriendSystemManager::Instance();
        manager.RecentMans.clear();
        for (const ActionResult& record : reply.GetList()) {
            const Ptr<FriendData> data = FriendFrom(record);
            data->fighting = record.Get<bool>("b_isFighting");
            // Contact has no score_camp; its power takes that place, and must be set after
            // FriendFrom has written the field.
            data->score_Camp = record.Get<int>("power");
            manager.RecentMans.push_back(data);
        }
        if (!manager.AddRecentManTemp(GameDefines::NPC_FRIEND_ID)) {
            manager.RecentMans.push_back(FriendSystemManager::BuiltInFriend());
        }
        // Reversing comes last so that it covers the built-in friend too: A, B with the friend
        // pushed behind them turns into friend, B, A.
        std::ranges::reverse(manager.RecentMans);
        SendEvent(EID_UpdateFriends);
        SendEvent(EID_RecentMainTalk);
    }
};

}

void AddFriendMessages(ActionFactory& all)
{
    // The actions sit in an unnamed namespace, so no other source file can register them: a new
    // one must join this list.
    all.Add<Action2010, Action2011, Action2012, Action2058, Action2071, Action2075, Action2076, Action2084, Action2085,
        Action2087, Action2104, Action2113, Action2195>();
}
