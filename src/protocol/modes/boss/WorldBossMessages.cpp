/*
 * Handles the messages of the world boss: rankings, the leader, goals and their awards, and the
 * player's own counts. Rankings and his own score go to WorldBossData, the rest of what is kept
 * goes to PlayerEvents, and an event follows once the data is in place. The own score has two
 * sources, the ranking of the players and his own entry, and the later reply wins. Messages
 * without an Apply only describe their fields or carry none. AddWorldBossMessages makes all of
 * them known to the factory.
 */
#include "families/WorldBossMessages.h"

#include "battle/flow/Event_Account.h"
#include "core/events/Modes.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "features/modes/boss/WorldBossData.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

namespace {

// One row of the players' ranking and also the whole reply of Action4028, so a change here affects
// both. Columns that nobody reads must stay, because the values are decoded in the order of the
// table.
constexpr Wire::Field kBossFighter[] = { { "UserID", Wire::Int32 }, { "Score", Wire::Int32 }, { "Name", Wire::String },
    { "GuildID", Wire::Int32 }, { "GuildName", Wire::String }, { "GuildMedalID", Wire::Int32 },
    { "BestScore", Wire::Int32 }, { "Times", Wire::Int32 }, { "BuyTimes", Wire::Int32 }, { "ServerId", Wire::Int32 } };

/// The end of a fight.
struct Action4017 final : Message<Action4017, 4017> {
    static constexpr Field Request[] = { { "score", Int32 }, { "sweep", Int32 } };
};

/// The ranking of the players.
struct Action4018 final : Message<Action4018, 4018> {
    // Nothing reads the first number, but it precedes the list on the wire and has to be consumed.
    static constexpr Field Reply[] = { { "unused", Int32 }, { "list", PlainList, kBossFighter } };
    void Apply(const ActionResult& reply) override
    {
        auto& ranking = WorldBossData::Instance().PersonRankList;
        // The reply is the full ranking, so the old rows go first; the loop below only appends.
        ranking.clear();
        for (const ActionResult& row : reply.GetList("list")) {
            // Takes five of the ten columns. They are matched by position, so their order must be
            // that of the ranking's struct.
            ranking.push_back({ row.Get<int>("UserID"), row.Get<int>("Score"), row.Get<std::string>("Name"),
                row.Get<int>("BestScore"), row.Get<int>("ServerId") });
        }
        // Asked after the list is filled, because the place is used as an index into the new rows.
        // A value of 0 or less means there is no row to read, and the score stays as it was.
        if (const int own = WorldBossData::Instance().OwnRank(); own > 0) {
            // Places count from 1 and the vector from 0: place 3 reads row 2. The subtraction is
            // done on the int before the cast, and the test above keeps it from going below 0.
            WorldBossData::Instance().ownScore = ranking[static_cast<size_t>(own - 1)].Score;
        }
        SendEvent(EID_UpdateWorldPvBossPersonRank);
    }
};

/// The ranking of the guilds.
struct Action4019 final : Message<Action4019, 4019> {
    static constexpr Field Guild[] = { { "GuildID", Int32 }, { "Score", Int32 }, { "Name", String },
        { "GuildMedalID", Int32 }, { "ServerId", Int32 } };
    static constexpr Field Reply[] = { { "unused", Int32 }, { "list", PlainList, Guild } };
    void Apply(const ActionResult& reply) override
    {
        auto& ranking = WorldBossData::Instance().ClubRankList;
        // Replaced as a whole, like the players' ranking, but no own score is taken from it.
        ranking.clear();
        for (const ActionResult& row : reply.GetList("list")) {
            ranking.push_back({ row.Get<int>("GuildID"), row.Get<int>("Score"), row.Get<std::string>("Name"),
                row.Get<int>("GuildMedalID"), row.Get<int>("ServerId") });
        }
        SendEvent(EID_UpdateWorldPvBossClubRank);
    }
};

/// What a fight has brought.
struct Action4020 final : Message<Action4020, 4020> {
    static constexpr Field Reply[]
        = { { "sumDamage", Int32 }, { "rank", Int32 }, { "award", String }, { "bNewRecord", Bool } };
    void Apply(const ActionResult& reply) override
    {
        // The result isn't stored anywhere; it lives in this record, which goes out with the
        // event.
        const auto account = MakePtr<Event_Account>();
        // The reply has no field for a verdict, so a fight against this boss is set as won
        // whatever the damage.
        account->win = true;
        account->sumDamage = reply.Get<int>("sumDamage");
        account->rank = reply.Get<int>("rank");
        account->award = reply.Get<std::string>("award");
        account->bNewRecord = reply.Get<bool>("bNewRecord");
        SendEvent(EID_WorldBossAccount, account);
    }
};

/// Who leads.
struct Action4021 final : Message<Action4021, 4021> {
    // The start time and the unused number are decoded for the sake of the order, but Apply
    // doesn't pass them on.
    static constexpr Field Reply[] = { { "startTime", Int64 }, { "duration", Int32 }, { "score", Int32 },
        { "leader", Int32 }, { "leaderName", String }, { "guildID", Int32 }, { "guildName", String },
        { "unused", Int32 }, { "currentClothesId", Int32 }, { "currentTitleId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Changes the existing record in place instead of making a new one, so FirstData must
        // already point to one when the reply arrives.
        PlayerEvents::WorldPvBossFirst& first = *PlayerEvents::Instance().FirstData;
        first.duration = reply.Get<int>("duration");
        first.Score = reply.Get<int>("score");
        first.leader = reply.Get<int>("leader");
        first.leaderName = reply.Get<std::string>("leaderName");
        first.GuildId = reply.Get<int>("guildID");
        first.ClubName = reply.Get<std::string>("guildName");
        first.currentClothesId = reply.Get<int>("currentClothesId");
        first.currentTitleId = reply.Get<int>("currentTitleId");
        SendEvent(EID_UpdateWorldFirstData);
    }
};

/// The goals that leaders have reached.
struct Action4023 final : Message<Action4023, 4023> {
    // The last name is spelled the same way where Apply reads it; the two have to be changed
    // together. The guild's fields are decoded but not kept.
    static constexpr Field Record[]
        = { { "ID", Int32 }, { "DevilBattleID", Int32 }, { "LeaderID", Int32 }, { "LeaderName", String },
              { "GuildID", Int32 }, { "GuildName", String }, { "GuildMedalID", Int32 }, { "FinishiedTime", Int64 } };
    static constexpr Field Reply[] = { { "list", PlainList, Record } };
    void Apply(const ActionResult& reply) override
    {
        // Built aside and moved in at the end, so the stored list is exchanged in one step and
        // never half filled.
        std::vector<Ptr<DevilLeaderRecord>> records;
        for (const ActionResult& row : reply.GetList("list")) {
            // The time arrives as a 64-bit number and is turned into a date here, so readers of
            // the record needn't convert it.
            records.push_back(MakePtr<DevilLeaderRecord>(
                DevilLeaderRecord { row.Get<int>("ID"), row.Get<int>("DevilBattleID"), row.Get<int>("LeaderID"),
                    row.Get<std::string>("LeaderName"), Util::Date(row.Get<int64_t>("FinishiedTime")) }));
        }
        PlayerEvents::Instance().WorldPvBossAwardList = std::move(records);
        SendEvent(EID_GetWorldPvBossAward);
    }
};

/// Asks for the pushes.
struct Action4024 final : Message<Action4024, 4024> { };

/// Takes the award of a goal.
struct Action4025 final : Message<Action4025, 4025> {
    static constexpr Field Request[] = { { "id", Int32 } };
};

/// The goals whose awards are taken.
struct Action4026 final : Message<Action4026, 4026> {
    static constexpr Field Reply[] = { { "list", String } };
    void Apply(const ActionResult& reply) override
    {
        // The ids come as one string, not as a list of records, and are split here. The result
        // replaces the old list, so the server has to send all the taken goals each time.
        PlayerEvents::Instance().WorldPvBossGetAwardList = ServerText::Numbers(reply.Get<std::string>("list"));
        SendEvent(EID_UpdateWorldPvBossAward);
    }
};

/// Buys a fight.
struct Action4027 final : Message<Action4027, 4027> { };

/// The player's own entry.
struct Action4028 final : Message<Action4028, 4028> {
    // The table stands for the reply itself here, not for the rows of a list, so Apply reads the
    // fields straight from the reply.
    static constexpr Fields Reply = kBossFighter;
    void Apply(const ActionResult& reply) override
    {
        // BuyTimes are the fights he has bought and Times go to the fight count; the names are
        // close, and both are ints, so mixing them up would compile.
        PlayerEvents::Instance().WorldPvBossBuyFightCount = reply.Get<int>("BuyTimes");
        PlayerEvents::Instance().WorldPvBossFightCount = reply.Get<int>("Times");
        PlayerEvents::Instance().WorldPvBossHighHurt = reply.Get<int>("BestScore");
        // Action4018 sets this too, from his row in the ranking. This entry also covers a player
        // who has no place there.
        WorldBossData::Instance().ownScore = reply.Get<int>("Score");
        SendEvent(EID_RefreshMyWorldPvBossData);
    }
};

/// Spends a fight.
struct Action4029 final : Message<Action4029, 4029> { };

// Declares just the form of the reply; it stores nothing and sends no event of its own.
struct Action4030 final : Message<Action4030, 4030> {
    static constexpr Field Reply[] = { { "result", Int32 } };
};

/// The damage so far, after each attack.
struct Action4031 final : Message<Action4031, 4031> {
    static constexpr Field Request[] = { { "score", Int32 } };
};

/// Who stands around the boss.
struct Action5040 final : Message<Action5040, 5040> {
    static constexpr Field Person[] = { { "UserId", Int32 }, { "PlayerName", String }, { "ClubName", String },
        { "clothesId", Int32 }, { "titleId", Int32 }, { "serverId", Int32 } };
    // Describes the rows without an Apply, so this message leaves no trace in WorldBossData or
    // PlayerEvents.
    static constexpr Field Reply[] = { { "arr", PlainList, Person } };
};

/// The servers that share a boss.
struct Action5079 final : Message<Action5079, 5079> {
    static constexpr Field Server[] = { { "ServerName", String } };
    static constexpr Field Reply[] = { { "arr", PlainList, Server } };
};

}

// Types missing from this list stay unknown to the factory, as nothing outside this unnamed
// namespace can name them.
void AddWorldBossMessages(ActionFactory& all)
{
    all.Add<Action4017, Action4018, Action4019, Action4020, Action4021, Action4023, Action4024, Action4025, Action4026,
        Action4027, Action4028, Action4029, Action4030, Action4031, Action5040, Action5079>();
}
