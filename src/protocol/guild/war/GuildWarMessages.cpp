/*
 * Handles the messages of the guild war, from enrolling to the award. The state lives in
 * GuildWarManager: Action2510 moves the phase on and clears or shifts the lists, Action2501 fills
 * in the guilds with their members, and the smaller messages then change single members found by
 * user id. A member who is not known yet is skipped, so details that arrive before their guild are
 * lost until Action2501 brings it. A fight begins with Action2520 and is settled by Action2525,
 * while Action2504 tells of fights through the log.
 */
#include "families/GuildWarMessages.h"
#include "battle/flow/GameManager.h"
#include "core/events/Guild.h"
#include "features/guild/GuildWarManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/ListedIds.h"
#include "protocol/Message.h"
#include "settings/GameConfige.h"
#include "ui/framework/OpenScreen.h"
#include "util/battle/BattleStart.h"

namespace {

GuildWarManager& GuildWar() { return GuildWarManager::Instance(); }

// A list record with a single id, used for both the lovers of a member and the guilds of a group;
// ListedIds turns such a list into plain ids.
constexpr Wire::Field kWarId[] = { { "id", Wire::Int32 } };

/// One guild in one war. Despite its name, "IsLastData" marks the running war.
struct Action2501 final : Message<Action2501, 2501> {
    static constexpr Field Request[] = { { "guildId", Int32 }, { "isLastWeek", Int32 } };
    // Lovers is a list within each member of the list Members, so the records nest two deep.
    static constexpr Field MemberInfo[] = { { "UserID", Int32 }, { "RoleName", String }, { "Level", Int32 },
        { "FootholdPoint", Int32 }, { "BattleHp", Int32 }, { "FightCount", Int32 }, { "BattleID", Int32 },
        { "SupplyTeamStatus", Int16 }, { "SupplyTeamAliveTime", Int64 }, { "HonorScore", Int32 },
        { "CEOnBegin", Int32 }, { "CEOnEndOfPreparing", Int32 }, { "Formation", String }, { "Enrolled", Bool },
        { "Lovers", PlainList, kWarId }, { "LikeCount", Int32 }, { "VideoID", Int32 } };
    static constexpr Field Reply[] = { { "GuildID", Int32 }, { "Name", String }, { "OwnerID", Int32 },
        { "Level", Int32 }, { "MedalID", Int32 }, { "IsLastData", Bool }, { "Members", PlainList, MemberInfo } };

    // Turns one record into a member. The order is that of the fields in GuildWarMemberInfo, as
    // designated initialisers require, so a new field goes in at its declared place.
    static GuildWarMemberInfo MemberOf(const ActionResult& record)
    {
        return { .userId = record.Get<int>("UserID"),
            .userName = record.Get<std::string>("RoleName"),
            .userLevel = record.Get<int>("Level"),
            .blood = record.Get<int>("BattleHp"),
            .fightNum = record.Get<int>("FightCount"),
            .warId = record.Get<int>("BattleID"),
            .repairState = record.Get<GuildMemberSupplyTeamStatus>("SupplyTeamStatus"),
            .repairStartTime = TimeSpan(record.Get<int64_t>("SupplyTeamAliveTime")),
            .honor = record.Get<int>("HonorScore"),
            .beginPower = record.Get<int>("CEOnBegin"),
            .endPower = record.Get<int>("CEOnEndOfPreparing"),
            .formationStr = record.Get<std::string>("Formation"),
            .enrolled = record.Get<bool>("Enrolled"),
            .lovers = ListedIds(record.GetList("Lovers")),
            .likeCount = record.Get<int>("LikeCount"),
            .videoID = record.Get<int>("VideoID") };
    }
    void Apply(const ActionResult& reply) override
    {
        // A GuildID of 0 means that there is no such guild. Nothing is stored then, but the event
        // below still goes out, so that a waiting screen gets its answer.
        if (reply.Get<int>("GuildID") > 0) {
            const auto guild = MakePtr<GuildWarInfo>(GuildWarInfo { .guildId = reply.Get<int>("GuildID"),
                .guildName = reply.Get<std::string>("Name"),
                .ownId = reply.Get<int>("OwnerID"),
                .guildLevel = reply.Get<int>("Level"),
                .guildMedalId = reply.Get<int>("MedalID") });
            std::ranges::transform(reply.GetList("Members"), std::back_inserter(guild->MemberList), MemberOf);
            // The flag is turned round: Store gets true for a war that is over and false for the
            // running one.
            GuildWar().Store(guild, !reply.Get<bool>("IsLastData"));
        }
        // The choice follows the manager's isLastOrNow and not the reply's own flag.
        SendEvent(GuildWar().isLastOrNow ? EID_GuildWarInfoBackNow : EID_GuildWarInfoBack);
    }
};

/// A member of the last war has been liked.
struct Action2502 final : Message<Action2502, 2502> {
    static constexpr Field Reply[] = { { "liked", Int32 }, { "liker", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only a pair that the manager accepts is added, and only then is the event sent. The true
        // in the next line looks the member up in the last war instead of the running one.
        if (GuildWar().GetIsAddLikeList(reply.Get<int>("liked"), reply.Get<int>("liker"))) {
            GuildWar().GetMemberInfo(reply.Get<int>("liked"), true)->lovers.push_back(reply.Get<int>("liker"));
            SendEvent(EID_GuildWarLiker);
        }
    }
};

/// A member has enrolled.
struct Action2503 final : Message<Action2503, 2503> {
    static constexpr Field Request[] = { { "formation", String }, { "power", Int32 } };
    static constexpr Field Reply[] = { { "userId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        if (const auto member = GuildWar().GetMemberInfo(reply.Get<int>("userId"))) {
            member->enrolled = true;
        }
        // Sent even if the member is not known here, unlike the event of Action2507.
        SendEvent(EID_GuildWarJoin);
    }
};

/// Fights of the war, with what each has left of the defender and brought the attacker.
struct Action2504 final : Message<Action2504, 2504> {
    static constexpr Field Entry[] = { { "battleID", Int32 }, { "time", Int64 }, { "attackUserId", Int32 },
        { "attackHonorScore", Int32 }, { "type", Int16 }, { "defendUserId", Int32 }, { "battleHp", Int32 },
        { "defendHonorScore", Int32 }, { "isSupportTeam", Bool } };
    static constexpr Field Reply[] = { { "Children_1", PlainList, Entry } };

    // Takes one fight into the log and carries its outcome over to both members. The argument must
    // not refer to an entry of guildWarLogList, because the erasing below would move or destroy
    // it.
    static void Take(const GuildWarLogInfo& log)
    {
        // An incomplete record, without a fight or without one of its two sides, changes nothing
        // at all.
        if (log.battleID <= 0 || log.attackUserId == 0 || log.defendUserId == 0) {
            return;
        }
        // A fight that is told again replaces its earlier entry and moves to the end: with 5, 6
        // and 7 in the log, news of 6 leaves 5, 7, 6. Without this it would be listed twice.
        std::erase_if(GuildWar().guildWarLogList, [&](const auto& known) { return known.battleID == log.battleID; });
        GuildWar().guildWarLogList.push_back(log);
        // Lives and honour are totals and not differences, so taking the same fight twice does no
        // harm. Of several fights in one reply with the same defender, the last one decides his
        // lives.
        if (const auto defender = GuildWar().GetMemberInfo(log.defendUserId)) {
            defender->blood = log.battleHp;
        }
        if (const auto attacker = GuildWar().GetMemberInfo(log.attackUserId)) {
            attacker->honor = log.artHonorScore;
        }
    }
    void Apply(const ActionResult& reply) override
    {
        for (const ActionResult& record : reply.GetList()) {
            Take({ .time = record.Get<int64_t>("time"),
                .attackUserId = record.Get<int>("attackUserId"),
                .type = record.Get<GuildWarResultType>("type"),
                .defendUserId = record.Get<int>("defendUserId"),
                .isSupportTeam = record.Get<bool>("isSupportTeam"),
                .battleHp = record.Get<int>("battleHp"),
                .defHonorScore = record.Get<int>("defendHonorScore"),
                .artHonorScore = record.Get<int>("attackHonorScore"),
                .battleID = record.Get<int>("battleID") });
        }
        // Sent once after all records, not for each fight, and also for an empty list.
        SendEvent(EID_GuildWarLogBack);
    }
};

/// The guilds that fight each other.
struct Action2505 final : Message<Action2505, 2505> {
    static constexpr Field Reply[] = { { "GuildBattleID", Int32 }, { "GuildIDs", PlainList, kWarId } };
    void Apply(const ActionResult& reply) override
    {
        GuildWar().guildWarGroupList = ListedIds(reply.GetList("GuildIDs"));
        SendEvent(EID_GuildWarGroupBack);
    }
};

/// The award that waits.
struct Action2506 final : Message<Action2506, 2506> {
    static constexpr Field Reply[]
        = { { "GuildBattleJewels", Int32 }, { "GuildBattlePieceType", Int32 }, { "GuildBattlePieceCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The order is jewels, piece type, piece count; the initialiser is positional, so it has
        // to match the fields of guildWarGetAward.
        GuildWar().guildWarGetAward = { reply.Get<int>("GuildBattleJewels"), reply.Get<int>("GuildBattlePieceType"),
            reply.Get<int>("GuildBattlePieceCount") };
        SendEvent(EID_GuildWarReportRed);
    }
};

/// A member has changed his defence.
struct Action2507 final : Message<Action2507, 2507> {
    static constexpr Field Request[] = { { "formation", String }, { "power", Int32 }, { "updatePower", Int32 } };
    static constexpr Field Reply[] = { { "userId", Int32 }, { "beginPower", Int32 }, { "endPower", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The reply tells the new power but not the formation itself, which Action2655 fetches.
        // For an unknown member there is no event either.
        if (const auto member = GuildWar().GetMemberInfo(reply.Get<int>("userId"))) {
            member->endPower = reply.Get<int>("endPower");
            SendEvent(EID_GuildWarFormation);
        }
    }
};

/// The player likes a member.
struct Action2508 final : Message<Action2508, 2508> {
    static constexpr Field Request[] = { { "likerID", Int32 } };
    static constexpr Field Reply[] = { { "success", Bool }, { "likeCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        GuildWar().isSuccessLiker = reply.Get<bool>("success");
        // The count goes to the player's own record, and only if he is in the war; the success
        // flag is kept in any case.
        if (const auto me = GuildWar().Me()) {
            me->likeCount = reply.Get<int>("likeCount");
        }
    }
};

/// Claims the award.
struct Action2509 final : Message<Action2509, 2509> { };

/// The phase.
struct Action2510 final : Message<Action2510, 2510> {
    static constexpr Field Reply[] = { { "status", Int32 } };
    // Switches the phase and prepares the lists for it. With isChangeType set, the event is sent
    // even if the phase is the same, and the lists are left as they are.
    void Apply(const ActionResult& reply) override
    {
        using enum GuildWarManager::BattleStatus;
        GuildWarManager& war = GuildWar();
        // Stores the new phase and keeps the old one for the comparison in a single step.
        const auto before = std::exchange(war.battleType, reply.Get<GuildWarManager::BattleStatus>("status"));
        if (before == war.battleType && !war.isChangeType) {
            return; // it is told again after an absence
        }
        // Reads the flag and resets it, so it holds for one message only. Going from Enrolling to
        // Preparing with the flag unset empties both the guilds and the log; with the flag set,
        // both stay.
        if (!std::exchange(war.isChangeType, false)) {
            if (war.battleType == Enrolling) {
                // A new round begins, so the guilds of the war just ended become those of the last
                // one, and the current list starts empty.
                war.guildWarLastInfoList = std::exchange(war.guildWarInfoList, {});
            } else if (war.battleType == Preparing) {
                war.guildWarInfoList.clear();
            }
            // The log is emptied on entering either phase, so that each begins without older
            // fights.
            if (war.battleType == Preparing || war.battleType == Fighting) {
                war.guildWarLogList.clear();
            }
        }
        SendEvent(EID_GuildWarChangeType);
    }
};

/// The attacks that the player has left.
struct Action2511 final : Message<Action2511, 2511> {
    static constexpr Field Reply[] = { { "fightCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Without a told value the old number of attacks stays, instead of being overwritten by a
        // value that was not sent. The event follows in any case.
        if (const auto me = GuildWar().Me(); me && Told()) {
            me->fightNum = reply.Get<int>("fightCount");
        }
        SendEvent(EID_GuildWarFightCount);
    }
};

/// A member's lives.
struct Action2512 final : Message<Action2512, 2512> {
    static constexpr Field Reply[] = { { "userId", Int32 }, { "blood", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Sets the lives outright, the same field that a fight in Action2504 writes, so whichever
        // message comes last decides.
        if (const auto member = GuildWar().GetMemberInfo(reply.Get<int>("userId"))) {
            member->blood = reply.Get<int>("blood");
        }
        SendEvent(EID_GuildWarBlood);
    }
};

/// Begins a fight. The ids 1 and 2 are refusals.
struct Action2520 final : Message<Action2520, 2520> {
    static constexpr Field Request[] = { { "userID", Int32 }, { "isSupportTeam", Int32 } };
    static constexpr Field Reply[] = { { "battleId", Int32 } };
    // Refusals are stored like real ids, so whoever reads battleId has to rule out 1 and 2 before
    // starting a fight.
    void Apply(const ActionResult& reply) override { GuildWar().battleId = reply.Get<int>("battleId"); }
};

/// Settles it.
struct Action2525 final : Message<Action2525, 2525> {
    static constexpr Field Request[] = { { "win", Int32 }, { "battleID", Int32 } };
    static constexpr Field Reply[] = { { "Coins", Int32 }, { "Contribution", Int32 }, { "Bananas", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Positional like the waiting award: coins, contribution, bananas. It is stored before the
        // screen below opens, so that it is there to be read.
        GuildWar().guildWarGetTimelyAward
            = { reply.Get<int>("Coins"), reply.Get<int>("Contribution"), reply.Get<int>("Bananas") };
        // Whether the fight was won is taken from the client's own state, since the reply does not
        // repeat it. This is reported even if no screen opens.
        Util::TAPointEndGame(GameConfige::isWin, reply.Get<int>("Bananas"), 0, 0);
        const Maybe<GameManager> battle = GameManager::Instance();
        // The screen opens only while the finished guild battle is still loaded. A reply that
        // comes during the fight or after leaving it just keeps the award.
        if (battle && battle->IsOver() && GameConfige::_gameType == GameType::GuildBattle) { // a late one comes later
            OpenScreen(UIID_GuildBattleAccount);
        }
    }
};

// Sent and received by its number alone, without fields and without any effect on the manager.
struct Action2526 final : Message<Action2526, 2526> { };

/// A member's defence as it is now.
struct Action2655 final : Message<Action2655, 2655> {
    static constexpr Field Request[] = { { "userId", Int32 } };
    static constexpr Field Reply[] = { { "userId", Int32 }, { "formation", String } };
    void Apply(const ActionResult& reply) override
    {
        // The answer names the member again, so it reaches the right one even if the player has
        // since asked for another.
        if (const auto member = GuildWar().GetMemberInfo(reply.Get<int>("userId"))) {
            member->SetFormation(reply.Get<std::string>("formation"));
            SendEvent(EID_GuildWarFormationDetail);
        }
    }
};

}

void AddGuildWarMessages(ActionFactory& all)
{
    // The numbers have gaps, so the types are listed one by one, and a new message takes part only
    // once it is added here.
    all.Add<Action2501, Action2502, Action2503, Action2504, Action2505, Action2506, Action2507, Action2508, Action2509,
        Action2510, Action2511, Action2512, Action2520, Action2525, Action2526, Action2655>();
}
