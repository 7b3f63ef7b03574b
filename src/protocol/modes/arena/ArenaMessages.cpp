/*
 * Takes the server's replies about the arena tournaments and turns them into state that screens
 * can read. Each message lists its wire fields in tables, and where it has an Apply, that reads
 * the decoded reply by the same names. Nearly all results land in the one ArenaBattleManager,
 * keyed by dataType or split into a same and an other part. Where an event is sent, it goes out
 * after the data is stored, so a listener can read the manager at once. AddArenaMessages hands the
 * messages to the factory.
 */
#include "families/ArenaMessages.h"

#include "battle/flow/GameManager.h"
#include "core/events/Modes.h"
#include "core/events/Versus.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/versus/SettlementRecords.h"
#include "net/requests/ChallengeRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIFactory.h"

namespace {

ArenaBattleManager& Arena() { return ArenaBattleManager::Instance(); }

// Wraps the reply's dataType as an event parameter, so that listeners can tell which tournament
// has changed. It fits replies whose table has a dataType field.
Ptr<EventParam> TypeOf(const ActionResult& reply)
{
    auto param = MakePtr<EventArenaTypeParam>();
    param->dataType = reply.Get<int>("dataType");
    return param;
}

// Calls read once for each record of the named list and returns the results in the reply's order.
// An empty list gives an empty vector, which callers then store, so old entries vanish.
template <class F> auto Each(const ActionResult& reply, std::string_view list, F read)
{
    // The operand of decltype isn't evaluated: the reply only lends its type, which is also that
    // of the list's records.
    std::vector<decltype(read(reply))> all;
    std::ranges::transform(reply.GetList(list), std::back_inserter(all), read);
    return all;
}

// Goes with kIdRecord: the name read here must be the one in that table.
int IdOf(const ActionResult& record) { return record.Get<int>("id"); }

// The same part is at index 0 and the other part at index 1. Whoever indexes turnList,
// battleFlagList or joinBattleList depends on that order.
std::array<int, 2> BothOf(const ActionResult& reply) { return { reply.Get<int>("same"), reply.Get<int>("other") }; }

// The record of lists that hold nothing but ids: likes, seen announcements and ready players.
constexpr Wire::Field kIdRecord[] = { { "id", Wire::Int32 } };

/// Sign-up.
struct Action2689 final : Message<Action2689, 2689> { };

/// Stops a search.
struct Action2690 final : Message<Action2690, 2690> {
    static constexpr Field Request[] = { { "matchState", Int32 } };
};

/// The groups (type 1) or the knockout (2).
struct Action2691 final : Message<Action2691, 2691> {
    static constexpr Field Request[] = { { "type", Int32 }, { "dataType", Int32 } };
    static constexpr Field Contestant[] = { { "userId", Int32 }, { "serverId", Int32 }, { "name", String },
        { "score", Int32 }, { "group", Int32 }, { "subId", Int32 }, { "power", Int32 }, { "roleId", Int32 },
        { "guildName", String }, { "startPower", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "dataType", Int32 }, { "players", List, Contestant } };
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("type"), dataType = reply.Get<int>("dataType");
        // Checked before anything is cleared, so a reply with another type leaves both
        // dictionaries as they were and sends no event.
        if (type != 1 && type != 2) {
            Log::Error("A tournament has no stage {0}", type);
            return;
        }
        // A reference, not a copy: the clearing and filling below must reach the manager's own
        // dictionary.
        ArenaBattleManager::BattleDic& stage
            = type == 1 ? Arena().GetGroupBattleDic(dataType) : Arena().GetArenaBattleDic(dataType);
        // The reply replaces the stage. Without this, push_back would add the same players again
        // at each refresh.
        stage.Clear();
        for (const ActionResult& each : reply.GetList("players")) {
            const auto number = [&](std::string_view name) { return each.Get<int>(name); };
            // Sorts the players into lists by group, in the reply's order: groups 3, 3 and 5 give
            // two players under 3 and one under 5. The values go in by position, so they must
            // follow the order of the struct's members; two swapped ints would still compile.
            stage[number("group")].push_back({ number("userId"), number("serverId"), each.Get<std::string>("name"),
                number("score"), number("group"), number("subId"), number("power"), number("roleId"),
                each.Get<std::string>("guildName"), number("startPower") });
        }
        SendEvent(EID_ArenaBattleUpdate, TypeOf(reply));
    }
};

/// His fights in the audition (type 1), or all of the groups (2) or the knockout (3).
struct Action2692 final : Message<Action2692, 2692> {
    static constexpr Field Request[] = { { "type", Int32 }, { "dataType", Int32 } };
    // The fields of the two sides differ just in the prefix win or lose, which SideOf relies on to
    // read both with the same code.
    static constexpr Field Fight[] = { { "group", Int32 }, { "winUserId", Int32 }, { "winServerId", Int32 },
        { "winName", String }, { "winPower", Int32 }, { "winLeadId", Int32 }, { "winFormation", String },
        { "loseUserId", Int32 }, { "loseServerId", Int32 }, { "loseName", String }, { "losePower", Int32 },
        { "loseLeadId", Int32 }, { "loseFormation", String }, { "watchTimes", Int32 }, { "battleKey", String },
        { "winRoomPower", Int32 }, { "winPropPower", Int32 }, { "winTreasurePower", Int32 }, { "winBeastPower", Int32 },
        { "winBadgePower", Int32 }, { "loseRoomPower", Int32 }, { "losePropPower", Int32 },
        { "loseTreasurePower", Int32 }, { "loseBeastPower", Int32 }, { "loseBadgePower", Int32 } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "dataType", Int32 }, { "fights", List, Fight } };

    // Puts the prefix before each field's name, so side "win" reads "winUserId", "winServerId" and
    // so on. A field renamed in the table for one side alone would no longer be found here.
    static ArenaLogInfo::Side SideOf(const ActionResult& fight, const std::string& side)
    {
        // Takes a const char* because that can be joined to the std::string with a plain +.
        const auto number = [&](const char* name) { return fight.Get<int>(side + name); };
        // The formation arrives as a string and is parsed here once, so the log keeps the result.
        // The inner braces fill a nested record with the five partial powers.
        return { number("UserId"), number("ServerId"), fight.Get<std::string>(side + "Name"), number("Power"),
            number("LeadId"), ArenaBattleManager::GetFormationData(fight.Get<std::string>(side + "Formation")),
            { number("RoomPower"), number("PropPower"), number("TreasurePower"), number("BeastPower"),
                number("BadgePower") } };
    }
    // The winner's side comes before the loser's; both have the same type, so swapping them would
    // go unnoticed by the compiler.
    static ArenaLogInfo LogOf(const ActionResult& fight)
    {
        return { fight.Get<int>("group"), SideOf(fight, "win"), SideOf(fight, "lose"), fight.Get<int>("watchTimes"),
            fight.Get<std::string>("battleKey") };
    }
    void Apply(const ActionResult& reply) override
    {
        const int type = reply.Get<int>("type"), dataType = reply.Get<int>("dataType");
        // Parsed before the type is looked at, since all three kinds share the record. For an
        // unknown type the result is simply dropped.
        std::vector<ArenaLogInfo> fights = Each(reply, "fights", LogOf);
        if (type == 1) {
            // The audition keeps one flat list per dataType, while the other two kinds are split
            // by group below.
            Arena().auditionLogDic[dataType] = std::move(fights);
        } else if (type == 2 || type == 3) {
            ArenaBattleManager::LogDic& logs
                = type == 2 ? Arena().GetGroupLogDic(dataType) : Arena().GetArenaLogDic(dataType);
            // Emptied first, as the loop only appends. A group that has no fight in the new reply
            // thus loses its old ones.
            logs.Clear();
            for (const ArenaLogInfo& fight : fights) {
                logs[fight.group].push_back(fight);
            }
        } else {
            Log::Error("A tournament has no fights of kind {0}", type);
            // Leaves before the event, since nothing was stored.
            return;
        }
        SendEvent(EID_ArenaLogUpdate, TypeOf(reply));
    }
};

/// Places a guess (type 1) or takes what the right ones pay (2).
struct Action2693 final : Message<Action2693, 2693> {
    static constexpr Field Request[]
        = { { "dataType", Int32 }, { "type", Int32 }, { "group", Int32 }, { "guess", Int32 } };
    static constexpr Field Guess[] = { { "group", Int32 }, { "guess", Int32 }, { "isGet", Int32 } };
    static constexpr Field Reply[] = { { "same", List, Guess }, { "other", List, Guess } };
    void Apply(const ActionResult& reply) override
    {
        const auto guess = [](const ActionResult& each) {
            // The number isGet becomes a flag: 0 is false, 1 or more is true.
            return ArenaGuessInfo { each.Get<int>("group"), each.Get<int>("guess"), each.Get<int>("isGet") > 0 };
        };
        // The reply has no dataType and brings the guesses of both tournaments, so both lists are
        // replaced whichever one the request was about. That is also why the event goes without a
        // parameter.
        Arena().guessDic[SameBattle] = Each(reply, "same", guess);
        Arena().guessDic[OtherBattle] = Each(reply, "other", guess);
        SendEvent(EID_ArenaGuessUpdate);
    }
};

/// The winners of a type's last tournament.
struct Action2695 final : Message<Action2695, 2695> {
    static constexpr Field Request[] = { { "dataType", Int32 } };
    static constexpr Field Winner[] = { { "rank", Int32 }, { "userId", Int32 }, { "serverId", Int32 },
        { "name", String }, { "power", Int32 }, { "roleId", Int32 }, { "titleId", Int32 }, { "likes", Int32 } };
    static constexpr Field Reply[] = { { "dataType", Int32 }, { "winners", List, Winner } };
    void Apply(const ActionResult& reply) override
    {
        // Replaces the whole list, likes included. These totals are what Action2698 later raises
        // by one for a new like, without asking for the ranking again.
        Arena().arenaRankDic[reply.Get<int>("dataType")] = Each(reply, "winners", [](const ActionResult& each) {
            const auto number = [&](std::string_view name) { return each.Get<int>(name); };
            return ArenaRankInfo { number("rank"), number("userId"), number("serverId"), each.Get<std::string>("name"),
                number("power"), number("roleId"), number("titleId"), number("likes") };
        });
        SendEvent(EID_ArenaRankUpdate, TypeOf(reply));
    }
};

/// The servers that meet in his zone.
struct Action2696 final : Message<Action2696, 2696> {
    static constexpr Field Server[] = { { "name", String } };
    static constexpr Field Reply[] = { { "servers", List, Server } };
    void Apply(const ActionResult& reply) override
    {
        // Each server is a record with a single field, which is unwrapped here into a plain list
        // of names.
        Arena().otherServerNameList
            = Each(reply, "servers", [](const ActionResult& each) { return each.Get<std::string>("name"); });
        SendEvent(EID_ArenaServerGroup);
    }
};

/// Push: which tournament runs.
struct Action2697 final : Message<Action2697, 2697> {
    static constexpr Field Reply[] = { { "serverId", Int32 }, { "curBattleType", Int32 }, { "unlockOther", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        Arena().serverId = reply.Get<int>("serverId");
        // Action6007 uses this value to choose what it asks for, so it has to be current before
        // the tournament moves on.
        Arena().curBattleType = reply.Get<int>("curBattleType");
        Arena().unlockOther = reply.Get<int>("unlockOther") > 0;
        SendEvent(EID_ArenaTypeUpdate);
    }
};

/// Likes a winner. The reply lists all whom he has liked.
struct Action2698 final : Message<Action2698, 2698> {
    static constexpr Field Request[] = { { "dataType", Int32 }, { "userId", Int32 } };
    static constexpr Field Reply[] = { { "same", List, kIdRecord }, { "other", List, kIdRecord } };

    /// A like counts once the server has taken it.
    static void Update(int dataType, std::vector<int> liked)
    {
        // Needs a ranking to change and an earlier list to compare with. Without the earlier list
        // each id would look new: a first reply with three liked winners would raise all three.
        if (const auto winners = Arena().arenaRankDic.Find(dataType);
            winners && Arena().arenaLikeDic.Contains(dataType)) {
            for (ArenaRankInfo& winner : *winners) {
                // Adds a bool, so 1 or 0. With 7 stored and 7 and 9 in the new list, winner 7
                // keeps his likes and winner 9 goes from 4 to 5. An id that stands twice in the
                // list still adds 1.
                winner.likes += std::ranges::count(liked, winner.userId) > 0 && !Arena().Likes(dataType, winner.userId);
            }
        }
        // Stored after the loop, which needs Likes to answer from the earlier list. It is stored
        // even if no ranking has been loaded, to serve as the base next time.
        Arena().arenaLikeDic[dataType] = std::move(liked);
    }
    void Apply(const ActionResult& reply) override
    {
        // Each reply has both lists, so both are compared; the one in which nothing is new leaves
        // its ranking alone. The event waits until both are done.
        Update(SameBattle, Each(reply, "same", IdOf));
        Update(OtherBattle, Each(reply, "other", IdOf));
        SendEvent(EID_ArenaLikeUpdate);
    }
};

/// Push: the numbers of both seasons.
struct Action2699 final : Message<Action2699, 2699> {
    static constexpr Field Reply[] = { { "same", Int32 }, { "other", Int32 } };
    // Stored without an event, so nobody is told of the change from here.
    void Apply(const ActionResult& reply) override { Arena().turnList = BothOf(reply); }
};

/// A fight's result.
struct Action6001 final : Message<Action6001, 6001> {
    static constexpr Field Request[]
        = { { "group", Int32 }, { "winUserId", Int32 }, { "loseUserId", Int32 }, { "battleKey", String } };
    static constexpr Field Reply[] = { { "result", Int32 }, { "resultStr", String } };
    void Apply(const ActionResult& reply) override
    {
        // The highest result that is still shown: 98 passes the check below, 99 doesn't.
        constexpr int kLastResult = 98;
        auto account = MakePtr<Event_ArenaAccount>();
        account->win = reply.Get<int>("result") > 0;
        account->resultStr = reply.Get<std::string>("resultStr");
        const auto battle = GameManager::Instance();
        // If one of these holds, the reply is dropped whole: no timer is touched, no screen opened
        // and no event sent. The test for a battle also guards the access to it below.
        if (reply.Get<int>("result") > kLastResult || account->resultStr.empty() || !battle
            || GameConfige::_gameType != GameType::Arena) { // a late one comes elsewhere
            return;
        }
        battle->_forcePushAccountTimer = -1;
        // Opens the account screen unless it is already there, so it isn't pushed twice. This
        // comes before the event, because the screen must exist to receive the result.
        if (UIFactory& screens = UIFactory::Instance();
            !screens.GetUiPanel(UIID_Account)) { // it came before the verdict
            screens.PushGamePanel(UIID_Account);
        }
        SendEvent(EID_ArenaBattleResult, account);
    }
};

/// Push: the stages that aren't held.
struct Action6002 final : Message<Action6002, 6002> {
    static constexpr Field Reply[] = { { "same", Int32 }, { "other", Int32 } };
    // Kept in the order of BothOf, also without an event.
    void Apply(const ActionResult& reply) override { Arena().battleFlagList = BothOf(reply); }
};

/// Push: where he has signed up.
struct Action6003 final : Message<Action6003, 6003> {
    static constexpr Field Reply[] = { { "same", Int32 }, { "other", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        Arena().joinBattleList = BothOf(reply);
        SendEvent(EID_ArenaJoinUpdate);
    }
};

/// He has seen an announcement.
struct Action6004 final : Message<Action6004, 6004> {
    static constexpr Field Request[] = { { "flag", Int32 } };
    static constexpr Field Reply[] = { { "flags", List, kIdRecord } };
    void Apply(const ActionResult& reply) override
    {
        // Merges instead of replacing, so flags seen earlier stay. The test looks at the growing
        // list and so catches repeats within the reply too: 1, 2 and a reply of 2, 3, 3 give 1, 2,
        // 3.
        for (const int flag : Each(reply, "flags", IdOf)) {
            if (std::ranges::count(Arena().timeFlagList, flag) == 0) {
                Arena().timeFlagList.push_back(flag);
            }
        }
    }
};

/// Takes a box of the audition.
struct Action6005 final : Message<Action6005, 6005> {
    static constexpr Field Reply[]
        = { { "auditionScore", Int32 }, { "auditionFights", Int32 }, { "auditionGetCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The server's totals overwrite the old ones. Nothing is added up here, so a repeated
        // reply does no harm.
        Arena().auditionScore = reply.Get<int>("auditionScore");
        Arena().auditionFights = reply.Get<int>("auditionFights");
        Arena().auditionGetCount = reply.Get<int>("auditionGetCount");
        SendEvent(EID_ArenaAuditionAward);
    }
};

/// Who is ready in a match's room.
struct Action6006 final : Message<Action6006, 6006> {
    static constexpr Field Request[] = { { "readyState", Int32 }, { "leftUserId", Int32 }, { "rightUserId", Int32 } };
    static constexpr Field Reply[] = { { "ready", List, kIdRecord } };
    void Apply(const ActionResult& reply) override
    {
        // The list travels with the event alone and isn't kept in the manager. A listener that
        // subscribes later has to wait for the next one.
        auto room = MakePtr<EventArenaRoomParam>();
        room->list = Each(reply, "ready", IdOf);
        SendEvent(EID_ArenaReadyUpdate, room);
    }
};

/// Push: the tournament has moved on.
struct Action6007 final : Message<Action6007, 6007> {
    // The push has no fields and serves as a signal. It asks for the battle info of the running
    // type with 1 and with 2, and for the ranking of the other type; what is stored stays as it is
    // until the answers arrive.
    void Apply(const ActionResult&) override
    {
        NetManager::RequestArenaBattleInfo(1, Arena().curBattleType);
        NetManager::RequestArenaBattleInfo(2, Arena().curBattleType);
        NetManager::RequestArenaRank(Arena().OtherType());
    }
};

}

// The message types are in an unnamed namespace, so this list is the only way for the factory to
// learn of them. A new message has to be added here as well.
void AddArenaMessages(ActionFactory& all)
{
    all.Add<Action2689, Action2690, Action2691, Action2692, Action2693, Action2695, Action2696, Action2697, Action2698,
        Action2699, Action6001, Action6002, Action6003, Action6004, Action6005, Action6006, Action6007>();
}
