/*
 * Handles the messages about the player's own guild, the ranking of guilds and the guild's boss. A
 * struct ties a message number to the fields of its request and reply, and where the reply
 * matters, its Apply copies the values into state shared through PlayerGuild and MyGuild, then
 * often sends an event so that screens redraw. Action2158 creates and drops the guild's record,
 * while the others fill in parts of it. A boss fight runs through Action2169 for its standing,
 * Action2171 to begin and Action2170 to settle. AddGuildMessages at the end hands the types to the
 * factory.
 */
#include "families/GuildMessages.h"
#include "app/GuildScenes.h"
#include "battle/flow/GameManager.h"
#include "core/events/Guild.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerUnits.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/versus/SettlementRecords.h"
#include "net/ListState.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/FightReport.h"
#include "net/requests/GuildRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "ui/framework/OpenScreen.h"
#include "util/battle/BattleStart.h"
#include "util/text/ServerText.h"

namespace {

// Shared by the requests that name nothing but a guild, so a field added here would go out with
// Action2165, Action2167, Action2169 and Action2172 alike.
constexpr Wire::Field kOfGuild[] = { { "guild_id", Wire::Int32 } };

/// The guild's settings. They also tell that the player has joined one or, with id 0, has none any more.
struct Action2158 final : Message<Action2158, 2158> {
    static constexpr Field Request[]
        = { { "guild_id", Int32 }, { "guild_name", String }, { "madel_id", Int32 }, { "guild_notice", String },
              { "min_apply_grade", Int32 }, { "auto_approve_apply", Int32 }, { "position_name_str", String } };
    // The server answers with the same fields that the player sends, so one table serves both ways
    // and a change to Request also changes what is read from the reply.
    static constexpr Fields Reply = Request;

    void Apply(const ActionResult& reply) override
    {
        // This is a reference to the shared pointer and not a copy, so both the new record and the
        // nullptr assigned below reach PlayerGuild itself.
        Ptr<PlayerGuild::GuildData>& guild = PlayerGuild::Instance().myGuildData;
        if (!guild) {
            guild = MakePtr<PlayerGuild::GuildData>();
            QoDataAnalyticsManager::Instance().OnEventNew(1, "4,1");
        }
        // The reply brings no level, so a new record gets at least 1 until Action2159 delivers the
        // real one. A level of 7 that is already known stays 7.
        guild->level = std::max(guild->level, 1);
        // Has to be read before the next line overwrites the id, because afterwards nothing tells
        // whether the player was in a guild until now.
        const bool wasMember = guild->id > 0;
        guild->id = reply.Get<int>("guild_id");
        guild->name = reply.Get<std::string>("guild_name");
        guild->medalID = reply.Get<int>("madel_id");
        guild->notice = reply.Get<std::string>("guild_notice");
        guild->minApplyGrade = reply.Get<int>("min_apply_grade");
        guild->AutoApproveApply = reply.Get<int>("auto_approve_apply");
        // The names come as one text, so "a,b,c" becomes three entries, and their order is kept.
        guild->positionNameList = Text::Split(reply.Get<std::string>("position_name_str"), ",");
        // Without a valid id the whole record goes, including the fields just filled in. The
        // reference is null from here on, so nothing below may read through it. The player's
        // applications are cleared only if he had a guild before; one who never had any keeps
        // those still pending.
        if (guild->id < 1) {
            guild = nullptr;
            if (wasMember) {
                PlayerGuild::Instance().RoleApplyGuildList.clear();
            }
            // Guild battle state is given up for any reply without a guild, whether or not there
            // was one before.
            GVGManager::Instance().Release();
            GuildWarManager::Instance().ForgetGuild();
        }
        // Sent after joining, changing and leaving alike, so a listener has to expect that
        // myGuildData is null.
        SendEvent(EID_GuildInfoChanged);
    }
};

/// The guild has grown.
struct Action2159 final : Message<Action2159, 2159> {
    static constexpr Field Reply[] = { { "exp", Int32 }, { "level", Int32 }, { "power", Int32 }, { "update", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Growth may be told before the settings are, so the record is made here if need be, and
        // Action2158 then fills in the same one.
        const auto guild = MyGuild::GetOrMake();
        guild->exp = reply.Get<int>("exp");
        guild->level = std::max(reply.Get<int>("level"), 1); // one that was just founded may have none yet
        guild->power = reply.Get<int>("power");
        SendEvent(EID_GuildInfoChanged);
    }
};

// Applies to a guild and passes the outcome on. The event carries the guild's id, so a screen that
// lists several guilds can tell which row the answer belongs to.
struct Action2160 final : Message<Action2160, 2160> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "bSyncMsg", Int32 } };
    static constexpr Field Reply[] = { { "guild_str", String }, { "applied", Int32 }, { "guild_id", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // An empty text means that there is no news and leaves the known applications alone. A
        // text such as "12,15" replaces them with those two ids.
        if (const auto applied = reply.Get<std::string>("guild_str"); !applied.empty()) {
            PlayerGuild::Instance().RoleApplyGuildList = Text::Split(applied, ",");
        }
        auto outcome = MakePtr<EventGuildApply>();
        // Any count above 0 is a success. The event is also sent on failure, so listeners have to
        // check this flag.
        outcome->bSucced = reply.Get<int>("applied") > 0;
        outcome->guildid = reply.Get<int>("guild_id");
        SendEvent(EID_GuildApplyBack, outcome);
    }
};

/// The applicants, after a decision on one of them or without any.
struct Action2161 final : Message<Action2161, 2161> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "apply_user_id", Int32 }, { "is_allowed", Int32 } };
    static constexpr Field Entry[]
        = { { "user_id", Int32 }, { "grade", Int32 }, { "user_name", String }, { "score", Int32 }, { "level", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // Both lists are rebuilt from the same records in the same order, so entry n of one
        // belongs to entry n of the other, and a reply without records empties both. Action2167
        // replaces only the ids, after which the two may differ.
        const auto guild = MyGuild::GetOrMake();
        guild->guildApplyerDetailsList.clear();
        guild->guildApplyList.clear();
        for (const ActionResult& record : reply.GetList()) {
            guild->guildApplyerDetailsList.push_back(
                MakePtr<PlayerGuild::ApplyerData>(PlayerGuild::ApplyerData { .UserID = record.Get<int>("user_id"),
                    .Grade = record.Get<int>("grade"),
                    .ScoreNormal = record.Get<int>("score"),
                    .UserName = record.Get<std::string>("user_name"),
                    .Level = record.Get<int>("level") }));
            // Kept as text, like the entries that Action2167 gets by splitting its reply.
            guild->guildApplyList.push_back(ToText(record.Get<int>("user_id")));
        }
        SendEvent(EID_GuildDetailApplyListUpdated);
    }
};

// Sets a member's position. No reply is read, so the local members keep their old PositionLevel
// until Action2165 fetches the list again.
struct Action2162 final : Message<Action2162, 2162> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "user_id", Int32 }, { "pos_level", Int32 } };
};

// Names both the user who acts and the user acted upon. Nothing changes locally here; the list of
// members is only renewed by Action2165.
struct Action2163 final : Message<Action2163, 2163> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "executor_id", Int32 }, { "user_id", Int32 } };
};

// Carries a guild's name alone. No reply is read, so sending it does not touch PlayerGuild by
// itself.
struct Action2164 final : Message<Action2164, 2164> {
    static constexpr Field Request[] = { { "guild_name", String } };
};

/// The members.
struct Action2165 final : Message<Action2165, 2165> {
    static constexpr Fields Request = kOfGuild;
    // MemberOf looks the values up by these names, so a spelling such as "postion_level" must stay
    // the same in both places.
    static constexpr Field Entry[] = { { "user_id", Int32 }, { "grade", Int32 }, { "user_name", String },
        { "score", Int32 }, { "postion_level", Int32 }, { "formationPower", Int32 }, { "contribution", Int32 },
        { "bOnline", Int32 }, { "lastOnlineTimedate", Int64 }, { "donate_point", Int32 }, { "task_point", Int32 },
        { "boneRatio", Float }, { "boneCount", Int32 }, { "level", Int32 }, { "todayContribution", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };

    // Turns one record into a member. Designated initialisers must follow the order in which
    // GuildMemberData declares its fields, which is why they do not follow Entry; a new field has
    // to be put in at its declared place.
    static PlayerGuild::GuildMemberData MemberOf(const ActionResult& record)
    {
        return { .UserID = record.Get<int>("user_id"),
            .PositionLevel = record.Get<int>("postion_level"),
            .contribution = record.Get<int>("contribution"),
            .Grade = record.Get<int>("grade"),
            .formationPower = record.Get<int>("formationPower"),
            .bOnline = record.Get<int>("bOnline"),
            .lastOnlineTimeDate = record.Get<int64_t>("lastOnlineTimedate"),
            .UserName = record.Get<std::string>("user_name"),
            .ScoreNormal = record.Get<int>("score"),
            .donatePoint = record.Get<int>("donate_point"),
            .taskPoint = record.Get<int>("task_point"),
            .boneRatio = record.Get<float>("boneRatio"),
            .boneSurplusCount = record.Get<int>("boneCount"),
            .Level = record.Get<int>("level"),
            .todayContribution = record.Get<int>("todayContribution") };
    }
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::GetOrMake();
        // The list is replaced and not merged, so members who have left disappear. New records are
        // made each time, and a pointer taken from the old list is no longer updated.
        guild->members.clear();
        for (const ActionResult& record : reply.GetList()) {
            guild->members.push_back(MakePtr<PlayerGuild::GuildMemberData>(MemberOf(record)));
        }
        SendEvent(EID_GuildInfoChanged);
    }
};

/// Members or applicants have changed; the guild's screen fetches them.
struct Action2166 final : Message<Action2166, 2166> {
    static constexpr Field Reply[] = { { "need_refresh_detail", Int32 }, { "need_refresh_apply_list", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The flags only gather here: if one is already set and the reply says 0, true | false
        // leaves it set. So a later message cannot cancel a fetch that is still due, and whoever
        // fetches has to reset the flag.
        PlayerGuild::Instance().NeedRefreshGuildInfo |= reply.Get<int>("need_refresh_detail") > 0;
        PlayerGuild::Instance().NeedRefreshApplyList |= reply.Get<int>("need_refresh_apply_list") > 0;
    }
};

/// The ids of the applicants.
struct Action2167 final : Message<Action2167, 2167> {
    static constexpr Fields Request = kOfGuild;
    static constexpr Field Reply[] = { { "guild_apply_str", String } };
    void Apply(const ActionResult& reply) override
    {
        // Replaces the ids but not guildApplyerDetailsList, and sends an event of its own, so that
        // listeners can tell this short form from the full one of Action2161.
        MyGuild::GetOrMake()->guildApplyList = Text::Split(reply.Get<std::string>("guild_apply_str"), ",", true);
        SendEvent(EID_GuildSimpleApplyListUpdated);
    }
};

/// The ranking of guilds.
struct Action2168 final : Message<Action2168, 2168> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Entry[]
        = { { "guild_id", Int32 }, { "guild_name", String }, { "guild_notice", String }, { "level", Int32 },
              { "medal_id", Int32 }, { "memberCount", Int32 }, { "extraMember", Int32 }, { "power", Int32 },
              { "bossStageId", Int32 }, { "hpRest", Float }, { "topDays", Int32 }, { "ownerName", String } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // The type comes back with the reply, so the stored one matches the entries shown and not
        // merely the last request.
        RankListState::curGuildRankType = reply.Get<int>("type");
        // Without this a shorter ranking would keep the tail of the one before: after 50 guilds, a
        // reply with 20 would leave places 21 to 50 standing.
        PlayerGuild::Instance().guildRankDic.Clear();
        // The records carry no place of their own; it follows from their order. The first gets 1,
        // and the same number serves as key and as index.
        for (int place = 0; const ActionResult& record : reply.GetList()) {
            ++place;
            PlayerGuild::Instance().guildRankDic[place]
                = MakePtr<PlayerGuild::GuildListData>(PlayerGuild::GuildListData { .index = place,
                    .id = record.Get<int>("guild_id"),
                    .name = record.Get<std::string>("guild_name"),
                    .level = record.Get<int>("level"),
                    .memeberCount = record.Get<int>("memberCount"),
                    .notice = record.Get<std::string>("guild_notice"),
                    .MedalID = record.Get<int>("medal_id"),
                    .power = record.Get<int>("power"),
                    .bossStageID = record.Get<int>("bossStageId"),
                    .bossHPRest = record.Get<float>("hpRest"),
                    .extraMemeberCount = record.Get<int>("extraMember"),
                    .ownerName = record.Get<std::string>("ownerName"),
                    .topDays = record.Get<int>("topDays") });
        }
        SendEvent(EID_GuildListChanged);
    }
};

/// How the guild's boss stands.
struct Action2169 final : Message<Action2169, 2169> {
    static constexpr Fields Request = kOfGuild;
    static constexpr Field Reply[] = { { "boss_id", Int32 }, { "boss_hp", Float }, { "damage_Str", String },
        { "todayBossStageBattleTimes", Int32 }, { "todayBossBattleReplayTimes", Int32 }, { "maxBossDamage", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::GetOrMake();
        guild->BossDamageDic.Clear();
        // Each entry holds three numbers, of which the first is the key and the other two are the
        // value.
        for (const std::vector<int>& entry : ServerText::Entries(reply.Get<std::string>("damage_Str"), 3)) {
            // The first entry for a key wins. Of (7, 100, 2) and (7, 50, 1) only the first is
            // kept, so key 7 holds 100 and 2.
            if (!guild->BossDamageDic.Contains(entry[0])) {
                guild->BossDamageDic[entry[0]] = { entry[1], entry[2] };
            }
        }
        // Report in Action2170 reads this stage, so it should be up to date before a fight is
        // settled. Unlike the other replies about the guild's record, this one sends no event.
        guild->CurBossStageID = reply.Get<int>("boss_id");
        guild->CurBossHp = reply.Get<float>("boss_hp");
        guild->todayBossStageBattleCounts = reply.Get<int>("todayBossStageBattleTimes");
        guild->todayBossStageBattleReplayCounts = reply.Get<int>("todayBossBattleReplayTimes");
        guild->maxBossDamage = reply.Get<int>("maxBossDamage");
    }
};

/// Settles an attack on the boss, fought or swept.
struct Action2170 final : Message<Action2170, 2170> {
    static constexpr Field Request[]
        = { { "guild_id", Int32 }, { "sum_damage", Int32 }, { "mvpActorId", Int32 }, { "bOneKey", Int32 } };
    static constexpr Field Reply[] = { { "rmbdiamondAward", Int32 }, { "guildcoinAward", Int32 },
        { "moneyAward", Int32 }, { "contributionAward", Int32 }, { "extraAwardStr", String }, { "sumdamage", Int32 },
        { "oneKey", Int32 } };

    // Reports the end of the fight to analytics, with the stage from the guild's record and the
    // pets and ropes from the battle's result texts. A fight against the boss is always reported
    // as not won. With a moneyAward of 500 and a contributionAward of 20, the award list reads
    // "金币500;公会经验20".
    static void Report(const OpenBossAccountParamter& result)
    {
        const auto texts = NetManager::GetBattleResultStr();
        QoDataAnalyticsManager::Instance().OnTAEvent("club_hunting_end",
            { { "club_id", MyGuild::Id() }, { "club_battle_type", "Stage_Boss" },
                { "club_boss_id", MyGuild::Get()->CurBossStageID },
                { "battle_array_id", PlayerUnits::Instance().playerSelectMapID }, { "pet_list", texts.animals },
                { "rope_list", texts.boards }, { "is_win", false }, { "pet_using_list", texts.animalused },
                { "get_award_list", Format("金币{0};公会经验{1}", result.moneyAward, result.contributionAward) } });
        Util::TAPointEndGame(false, result.moneyAward, 0, 0);
    }
    void Apply(const ActionResult& reply) override
    {
        // A swept attack had no battle, so it gets neither the account screen nor a report.
        if (reply.Get<int>("oneKey") > 0) {
            return;
        }
        auto result = MakePtr<OpenBossAccountParamter>();
        result->rmbdiamondAward = reply.Get<int>("rmbdiamondAward");
        result->guildcoinAward = reply.Get<int>("guildcoinAward");
        result->moneyAward = reply.Get<int>("moneyAward");
        result->contributionAward = reply.Get<int>("contributionAward");
        result->extraAwardStr = reply.Get<std::string>("extraAwardStr");
        result->sumDamage = reply.Get<int>("sumdamage");
        if (const Maybe<GameManager> battle = GameManager::Instance()) { // a late one comes at home
            battle->_forcePushAccountTimer = -1;
            OpenScreen(UIID_BossAccount, result);
        }
        // Outside the condition above, so that a settlement arriving after the battle is gone is
        // still reported, though no screen opens.
        Report(*result);
    }
};

/// Begins a fight against the boss, or leaves one to begin it anew.
struct Action2171 final : Message<Action2171, 2171> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "is_replay", Int32 } };
    static constexpr Field Reply[] = { { "isAllowed", Int32 }, { "todayReplayTimes", Int32 }, { "isReplay", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::Get();
        guild->todayBossStageBattleReplayCounts = reply.Get<int>("todayReplayTimes");
        if (reply.Get<int>("isAllowed") <= 0 || !MyGuild::Exists()) {
            return;
        }
        // A first fight sets the day's count to 1 and loads the battle. A replay puts the count
        // back to 0 and returns to the boss's screen, from where the player can start again, which
        // then comes through the first branch.
        if (reply.Get<int>("isReplay") < 1) {
            guild->todayBossStageBattleCounts = 1;
            QoDataAnalyticsManager::Instance().OnEventNew(1, "4,3");
            Util::LoadBossBattle();
        } else {
            guild->todayBossStageBattleCounts = 0;
            // 2170 is the settlement above. Its report is dropped before leaving, since the fight
            // given up for a replay is not to be settled.
            FightReport::Drop(2170);
            ReturnToGuildBoss();
        }
    }
};

/// The guild's money.
struct Action2172 final : Message<Action2172, 2172> {
    static constexpr Fields Request = kOfGuild;
    static constexpr Field Reply[] = { { "silver", Int32 }, { "coin", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Both amounts are absolute and replace the old ones. No event is sent, so a screen that
        // is already open does not learn of the change from here.
        MyGuild::GetOrMake()->silver = reply.Get<int>("silver");
        MyGuild::GetOrMake()->coin = reply.Get<int>("coin");
    }
};

}

// Makes the messages known to the factory. A new struct above has no effect until it is listed
// here as well.
void AddGuildMessages(ActionFactory& all)
{
    all.Add<Action2158, Action2159, Action2160, Action2161, Action2162, Action2163, Action2164, Action2165, Action2166,
        Action2167, Action2168, Action2169, Action2170, Action2171, Action2172>();
}
