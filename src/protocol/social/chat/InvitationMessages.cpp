/*
 * Handles what passes between two clients before a friendly battle: the invitation, its
 * withdrawal, the question whether somebody is free, and the units both sides will fight with. The
 * flags in a 2013 reply decide whether this client waits for an answer, asks its player, or shares
 * a challenge in a chat channel. The type and key of the last invitation are kept in PlayerSocial,
 * while panels are opened and closed purely through events. 2430 and 2431 are a pair: the asked
 * client answers the first, and the asking client reads the second.
 */
#include "families/InvitationMessages.h"
#include "core/events/Social.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PracticeRecords.h"
#include "core/player/TalkRecords.h"
#include "features/room/TeamNews.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/SocialEvents.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "settings/GameType.h"
#include "tables/modes/RescueTables.h"
#include "util/Jumps.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/room/FormationRules.h"
#include "util/text/Language.h"

namespace {

// Gives the name of the mode for the invitation's text. An arcade invitation takes the name of
// today's mode. Without one it falls through to the last line and is called friendly, like other
// types besides Duel and FairBattle.
std::string InvitationMode(GameType type)
{
    constexpr int kFriendly = 20332, kFair = 20333, kDuel = 20334;
    if (const auto today = type == GameType::Arcade_Invite ? Util::GetTodayGameType() : nullptr) {
        return Util::GetLanguageStr(today->name_id);
    }
    return Util::GetLanguageStr(type == GameType::Duel ? kDuel : type == GameType::FairBattle ? kFair : kFriendly);
}

/// An invitation to fight: the player's own, to one other or to a channel, or that of another player.
struct Action2013 final : Message<Action2013, 2013> {
    static constexpr Field Request[] = { { "id", Int32 }, { "battle_type", Int32 }, { "isFriendInvate", Int32 } };
    static constexpr Field Reply[] = { { "id", Int32 }, { "name", String }, { "battle_key", String },
        { "battle_type", Int32 }, { "timeDate", Int64 }, { "is_call_back", Int32 }, { "is_world_invite", Int32 } };

    // The cases are tested in this order because they overlap: a call back may carry an id as
    // well, and must not be taken for somebody else's invitation. A reply with neither a call back
    // nor a positive id changes nothing.
    void Apply(const ActionResult& reply) override
    {
        constexpr int64_t kWindow = 10; // seconds
        // Takes off the time already spent since the stamp in the reply. A stamp 4 seconds old
        // leaves 6 seconds and one 25 seconds old leaves 0. The lower bound matters when the
        // clocks differ: a negative wait would otherwise give more than the full 10 seconds.
        const int64_t waited = std::clamp<int64_t>(Util::GetDeltaTime(reply.Get<int64_t>("timeDate")), 0, kWindow);
        const auto left = static_cast<int>(kWindow - waited);
        if (reply.Get<int>("is_call_back") > 0) {
            AwaitAnswer(reply, left);
        } else if (reply.Get<int>("id") > 0 && reply.Get<int>("is_world_invite") < 1) {
            AskPlayer(reply, left);
        } else if (reply.Get<int>("id") > 0) {
            const int type = reply.Get<int>("battle_type");
            TalkGroup::isGuildTalkMode = WorldTalkGroupType::Wolrd;
            // The challenge travels as one text whose parts stand in a fixed order: player 42 with
            // key "k" and type 3 sends "42;k;3;0".
            NetManager::SendChallenge(ChatManager::Instance().SharingChannel(),
                Format("{0};{1};{2};0", PlayerProfile::Instance().ID, reply.Get<std::string>("battle_key"), type),
                type);
        }
    }

    // Called before the remaining time is looked at, so type and key are replaced even by an
    // invitation that has already run out.
    static void Remember(const ActionResult& reply)
    {
        PlayerSocial::Instance().LastInviteBattleType = reply.Get<int>("battle_type");
        PlayerSocial::Instance().LastInviteBattleKey = reply.Get<std::string>("battle_key");
    }

    static void AwaitAnswer(const ActionResult& reply, int seconds)
    {
        Remember(reply);
        // Set on the inviting side; AskPlayer leaves the previous value in place.
        PlayerSocial::Instance().LastInviteRoleID = reply.Get<int>("id");
        if (seconds > 0) {
            auto param = MakePtr<EventTimeParam>();
            param->time = seconds;
            SendEvent(EID_OpenWaitOthersInvitePanel, param);
        }
    }

    static void AskPlayer(const ActionResult& reply, int seconds)
    {
        constexpr int kInvites = 20331;
        Remember(reply);
        // Sent even when no time is left. The panel alone depends on the seconds, so listeners
        // learn of late invitations too.
        SendEvent(EID_GetFriendInvite);
        if (seconds > 0) {
            auto param = MakePtr<EventOpenInvitePanel>();
            param->time = seconds;
            param->type = reply.Get<int>("battle_type");
            // Needs param->type, which therefore has to be filled in before this line.
            param->content = Format(Util::GetLanguageStr(kInvites), reply.Get<std::string>("name"),
                InvitationMode(static_cast<GameType>(param->type)));
            SendEvent(EID_OpenWaitInvitePanel, param);
        }
    }
};

/// Before a friendly battle: the units of both players, from which each client draws its formation.
struct Action2110 final : Message<Action2110, 2110> {
    static constexpr Field Unit[] = { { "user_id", Int32 }, { "type_id", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Unit }, { "Children_2", List, Unit } };

    // Both pools must be filled before the formation is drawn, or the draw would work with the
    // units of an earlier battle.
    void Apply(const ActionResult& reply) override
    {
        Fill(PlayerUnits::Instance()._actorListPriticeMode, reply.GetList("Children_1"));
        Fill(PlayerUnits::Instance()._boardListPriticeMode, reply.GetList("Children_2"));
        Util::RandomPlayerFormationWithinPraticeMode();
        SendEvent(EID_CloseWaitOthersInvitePanel); // it was a yes, however long the other one draws
    }

    // Rebuilds one pool from the reply. The pools live in PlayerUnits and outlast a battle, so
    // without the clearing the units would pile up from one battle to the next. An empty list
    // leaves an empty pool.
    static void Fill(std::vector<Ptr<pratice_animal_board_entity>>& pool, const ActionResult::List& units)
    {
        pool.clear();
        for (const ActionResult& unit : units) {
            pool.push_back(MakePtr<pratice_animal_board_entity>());
            pool.back()->belonedUserID = unit.Get<int>("user_id");
            pool.back()->typeID = unit.Get<int>("type_id");
        }
    }
};

/// An invitation is withdrawn.
struct Action2097 final : Message<Action2097, 2097> {
    static constexpr Field Request[] = { { "battle_key", String }, { "other_id", Int32 }, { "b_pay_back", Int32 } };
    static constexpr Field Reply[] = { { "b_cancel", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // Closes the panel that AskPlayer had opened on the invited side. The inviter's waiting
        // panel has an event of its own, which 2110 sends. Without a positive b_cancel the panel
        // stays.
        if (reply.Get<int>("b_cancel") > 0) {
            SendEvent(EID_CloseWaitInvitePanel);
        }
    }
};

/// Somebody asks whether a player is free to fight; that player's client answers.
struct Action2430 final : Message<Action2430, 2430> {
    static constexpr Field Request[] = { { "InviteId", Int32 }, { "BeInvitedId", Int32 } };
    static constexpr Field Reply[] = { { "inviteId", Int32 }, { "beInvitedId", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // A question meant for another player is dropped without an answer.
        if (reply.Get<int>("beInvitedId") == PlayerProfile::Instance().ID) {
            // A client that does not know its team news yet also counts as busy, not just one in a
            // battle.
            const bool isBusy = Util::IsFighting() || !TeamNews::Instance().AreKnown();
            NetManager::RequestBeInvitedResponse(reply.Get<int>("inviteId"), PlayerProfile::Instance().ID, isBusy);
        }
    }
};

/// That answer.
struct Action2431 final : Message<Action2431, 2431> {
    static constexpr Field Request[] = { { "InviteId", Int32 }, { "BeInvitedId", Int32 }, { "isFighting", Int32 } };
    static constexpr Field Reply[] = { { "inviteId", Int32 }, { "beInvitedId", Int32 }, { "isFighting", Int32 } };

    void Apply(const ActionResult& reply) override
    {
        // The mirror of the test in 2430: here the id of the asker has to be the player's own, and
        // other answers are ignored.
        if (reply.Get<int>("inviteId") == PlayerProfile::Instance().ID) {
            auto param = MakePtr<EventBeInvitedResponse>();
            param->inviteId = PlayerProfile::Instance().ID;
            param->beInvitedId = reply.Get<int>("beInvitedId");
            // The number becomes a plain yes or no. The value comes from isBusy on the other side,
            // so it can also be set while no battle is running.
            param->isFighting = reply.Get<int>("isFighting") > 0;
            SendEvent(EID_BeInvitedResponse, param);
        }
    }
};

}

void AddInvitationMessages(ActionFactory& factory)
{
    factory.Add<Action2013, Action2097, Action2110, Action2430, Action2431>();
}
