/*
 * Covers what happens around a duel before it starts: the search for an opponent, invitations, the
 * formations that the server keeps, and the players seen walking in the play modes. Replies are
 * mostly written straight into the player singletons, and where a screen has to follow, an event
 * is raised afterwards. Several messages only send, or leave their reply to the base class. The
 * saving of formations is the delicate part: Action2003 remembers what it sent so that a late
 * reply can't overwrite newer changes.
 */
#include "families/MatchingMessages.h"
#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/events/Versus.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "engine/object/Node.h"
#include "features/NewModePlayerInfo.h"
#include "features/room/TeamNews.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/MatchingRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/room/FormationJson.h"
#include "util/text/ServerText.h"

namespace {

// Looking for an opponent

struct Action2001 final : Message<Action2001, 2001> {
    static constexpr Field Request[]
        = { { "battle_type", Int32 }, { "formatoin_power", Int32 }, { "isRevenge", Int32 }, { "total_points", Int32 } };
    // The text isn't read in this struct. An opponent that has been found is announced by
    // Action1001.
    static constexpr Field Reply[] = { { "match_result", String } };
};
struct Action2002 final : Message<Action2002, 2002> {
    static constexpr Field Request[] = { { "cancel_match", Int32 } };
    static constexpr Field Reply[] = { { "b_cancel_success", Bool } };
    // The flag is cleared whichever way b_cancel_success went, because it marks a cancellation
    // under way and not its outcome.
    void Apply(const ActionResult&) override { NetManager::isCancelling = false; }
};
struct Action2014 final : Message<Action2014, 2014> {
    static constexpr Field Request[] = { { "b_accept", Int32 }, { "battle_key", String }, { "battle_type", Int32 } };
    // The panel closes for an acceptance and a refusal alike, since b_accept is not looked at
    // again.
    void Apply(const ActionResult&) override { SendEvent(EID_CloseWaitOthersInvitePanel); }
};
struct Action2142 final : Message<Action2142, 2142> { };
struct Action3002 final : Message<Action3002, 3002> {
    static constexpr Field Request[] = { { "battle_type", Int32 } };
};

struct Action2105 final : Message<Action2105, 2105> {
    static constexpr Field Request[] = { { "add_count", Int32 } };
    static constexpr Field Reply[] = { { "counts", Int32 }, { "last_time", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        // The server's count replaces the local one, so nothing is added here: if 2 were asked for
        // and the reply says 5, the counter is 5. Action1005 writes the same counter after a
        // battle.
        PlayerScores::Instance().TodayOtherModeBattleCounts = reply.Get<int>("counts");
        PlayerScores::Instance().LastOthermodeAddTime = reply.Get<int64_t>("last_time");
    }
};

/// The newcomers' robots that the player has met.
struct Action2795 final : Message<Action2795, 2795> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reply[] = { { "newbeeRobotFormationUsed", String } };
    void Apply(const ActionResult& reply) override
    {
        // The whole list is replaced, so the text has to name all the robots met so far and not
        // just the latest.
        PlayerBattle::Instance().NewbeeRobotFormationUsedList
            = ServerText::Numbers(reply.Get<std::string>("newbeeRobotFormationUsed"));
    }
};

// The server's copy of the formations

struct Action2003 final : Message<Action2003, 2003> {
    static constexpr Field Request[] = { { "formation_info_str1", String }, { "formation_info_str2", String },
        { "formation_info_str3", String }, { "formation_id", Int32 }, { "power", Int32 }, { "propPower", Int32 },
        { "treasurePower", Int32 }, { "beastPower", Int32 }, { "badgePower", Int32 }, { "roomPower", Int32 },
        { "bookPower", Int32 }, { "leadPower", Int32 }, { "bestAnimalId", Int32 }, { "bestAnimalPower", Int32 },
        { "bestTreasureId", Int32 }, { "bestTreasurePower", Int32 } };
    static constexpr Field Reply[] = { { "formation_info_str1", String }, { "formation_info_str2", String },
        { "formation_info_str3", String }, { "formation_id", Int32 }, { "maxPower", Int32 } };
    // There are three ways through. An empty first text confirms what this object sent. Full texts
    // that are out of date tell TeamNews what the server holds and update the highest power, but
    // leave the player's formations alone. Full texts that are still current go to
    // ReceiveRoleFormation.
    void Apply(const ActionResult& reply) override
    {
        // He has gone on with them since, or it comes so late that the next save's object takes it.
        const bool isOld = Net::Instance().AppliesPush() || _saved != TeamNews::Now();
        const auto first = reply.Get<std::string>("formation_info_str1");
        if (first.empty()) { // no more than a word that they are saved
            TeamNews::Instance().Confirm(_saved);
            return;
        }
        // Say the player saved A and has since changed to B when the reply with A arrives.
        // TeamNews learns that the server holds A, and B stays in place on the device. The texts
        // come from the reply and not from _saved, which for a push or an overtaken save may
        // describe something else.
        if (isOld) {
            TeamNews::Instance().Confirm({ first, reply.Get<std::string>("formation_info_str2"),
                reply.Get<std::string>("formation_info_str3"), ToText(reply.Get<int>("formation_id")) });
            PlayerUnits::Instance().PlayerHighestPower = reply.Get<int>("maxPower");
            return;
        }
        NetManager::ReceiveRoleFormation(first, reply.Get<std::string>("formation_info_str2"),
            reply.Get<std::string>("formation_info_str3"), reply.Get<int>("formation_id"), reply.Get<int>("maxPower"));
    }
    // The teams are noted before they are sent, as the reply may be no more than a confirmation
    // without texts. The formation number is turned into text in the same way as in Apply, so that
    // both describe a save in the same form.
    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        _saved = { actionParam.Get<std::string>("formation_info_str1"),
            actionParam.Get<std::string>("formation_info_str2"), actionParam.Get<std::string>("formation_info_str3"),
            ToText(actionParam.Get<int>("formation_id")) };
        Message::SendParameter(writer, actionParam);
    }

private:
    // Holds the three formation texts and then the number of the chosen formation, in the order
    // that TeamNews::Teams expects.
    TeamNews::Teams _saved;
};

/// A new place for a formation begins as a copy of the first.
struct Action2029 final : Message<Action2029, 2029> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "formation_unlock_str", String } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<Ptr<FormationData>>& formations = PlayerUnits::Instance().playerFormationsList;
        // The number arrives as text and counts places from 1. With four places, 1 to 4 pass,
        // while 0 or 5 throws before anything has been changed.
        const int count = NumberOr(reply.Get<std::string>("formation_unlock_str"));
        if (count < 1 || count > std::ssize(formations)) {
            throw std::invalid_argument("no such place for a formation");
        }
        // Going through JSON makes a formation of its own. Copying just the pointer would let two
        // places share one object, and a change to one would show in the other.
        const Ptr<FormationData> copy = Util::GetJosnToFormationData(Util::GetFormationToJson(*formations[0]));
        // The copy still bears the number of the first formation and needs its own. For count 3
        // the ID becomes 3 and the copy goes to index 2.
        copy->formationID = count;
        formations[static_cast<size_t>(count - 1)] = copy;
        // Raised last, when the newly opened place already holds its formation.
        PlayerUnits::Instance().unlockMapCount = count;
    }
};

struct Action2098 final : Message<Action2098, 2098> {
    static constexpr Field Request[] = { { "battle_key", String }, { "FormationStr", String } };
};
struct Action2109 final : Message<Action2109, 2109> {
    static constexpr Field Request[] = { { "formation_id", Int32 }, { "formation_index", Int32 } };
    static constexpr Field Reply[] = { { "formation_str", String } };
};

struct Action2132 final : Message<Action2132, 2132> {
    static constexpr Field Request[] = { { "formation_str", String }, { "type", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "formation_str", String } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kArcade = 1, kPractice = 2;
        // The type in the reply picks the target, and an unknown type leaves both texts untouched.
        // The conditional yields the member itself, not a copy, which is why it can stand on the
        // left of the assignment.
        if (const int type = reply.Get<int>("type"); type == kArcade || type == kPractice) {
            (type == kArcade ? PlayerUnits::Instance().RandomFormationStr
                             : PlayerUnits::Instance().RandomFormationStrPratice)
                = reply.Get<std::string>("formation_str");
        }
    }
};

/// Who walks in the street of the play modes.
struct Action6009 final : Message<Action6009, 6009> {
    // This is the layout of one entry in the list below. endTime is declared as Ticks and read as
    // a DateTime.
    static constexpr Field Walker[] = { { "userId", Int32 }, { "name", String }, { "leadId", Int32 },
        { "titleId", Int32 }, { "endTime", Ticks }, { "walkTime", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Walker } };
    // The list is merged and not rebuilt, so that players who stay keep their object and the
    // moveTs node attached to it. If 4 and 7 are walking and the reply names 7 and 9, then 7 is
    // updated, 9 is added and 4 is removed.
    void Apply(const ActionResult& reply) override
    {
        std::vector<Ptr<NewModePlayerInfo>>& walkers = PlayerSocial::Instance().newModePlayerList;
        std::vector<int> present;
        for (const ActionResult& record : reply.GetList()) {
            const int id = present.emplace_back(record.Get<int>("userId"));
            const Ptr<NewModePlayerInfo> known = PlayerSocial::Instance().GetPlayerMoveInfo(id);
            // The reference is bound to the object behind the pointer and not to the vector's
            // slot, so it stays valid when the vector grows.
            NewModePlayerInfo& walker = known ? *known : *walkers.emplace_back(MakePtr<NewModePlayerInfo>());
            walker.userId = id;
            walker.name = record.Get<std::string>("name");
            walker.leadId = record.Get<int>("leadId");
            walker.titleId = record.Get<int>("titleId");
            walker.endTime = record.Get<DateTime>("endTime");
            walker.walkTime = record.Get<int>("walkTime");
        }
        // An empty reply removes everybody. The node is switched off before its walker is erased,
        // because afterwards the list no longer leads to it; a walker may also have no node yet.
        std::erase_if(walkers, [&](const Ptr<NewModePlayerInfo>& walker) {
            const bool gone = std::ranges::count(present, walker->userId) == 0;
            if (gone && walker->moveTs) {
                walker->moveTs->SetActive(false);
            }
            return gone;
        });
        // Sent after the removal, so that listeners don't meet players who have left.
        SendEvent(EID_NewModePlayer);
    }
};

}

// As in AddDuelMessages, a struct that is missing from this list can't be registered from
// elsewhere.
void AddMatchingMessages(ActionFactory& factory)
{
    factory.Add<Action2001, Action2002, Action2003, Action2014, Action2029, Action2098, Action2105, Action2109,
        Action2132, Action2142, Action2795, Action3002, Action6009>();
}
