/*
 * Defines the messages of everyday guild life: buildings, tasks, item wishes with their gifts and
 * thanks, skills, and the bone markets of friends and members. Each Apply copies its reply into
 * MyGuild, PlayerGuild or the manager concerned and then sends an event that makes the screens
 * read it again. Buildings and tasks arrive as JSON in full and are afterwards corrected one entry
 * at a time by smaller replies. The gift lists are cleared and rebuilt with every reply. Bone
 * market data is different: it updates whichever known people it concerns and adds nobody.
 */
#include "families/GuildActivityMessages.h"
#include "base/Json.h"
#include "core/events/Guild.h"
#include "core/events/Shops.h"
#include "core/events/Social.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/guild/GuildSkillManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/shops/BonemarketManager.h"
#include "features/social/FriendSystemManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"

#include <nlohmann/json.hpp>

namespace {

using GiveRecords = std::vector<Ptr<PlayerGuild::GuildGiveData>>;

/// `valueOf` each entry of a reply's JSON list, by its id. Throws for a text that isn't one, before anything is stored.
Dict<int, int> ValuesOfJsonList(const ActionResult& reply, int (*valueOf)(const nlohmann::json&))
{
    Dict<int, int> values;
    // A document without "list" counts as an empty list. `value` returns a copy, so the loop
    // doesn't depend on the parsed document, which is gone once this line has been evaluated.
    for (const auto& entry :
        ReadJson<nlohmann::json>(reply.Get<std::string>("json")).value("list", nlohmann::json::array())) {
        // An entry without an id is filed under 0, and if an id comes twice, the later entry wins.
        values.Set(entry.value("id", 0), valueOf(entry));
    }
    return values;
}

/// A user has one record in a list; a second one changes it.
PlayerGuild::GuildGiveData& GiveRecordFor(GiveRecords& list, const ActionResult& record)
{
    auto kept = MyGuild::RecordOf(list, record.Get<int>("userid"));
    if (!kept) {
        kept = list.emplace_back(MakePtr<PlayerGuild::GuildGiveData>());
    }
    kept->userid = record.Get<int>("userid");
    kept->time = record.Get<DateTime>("time");
    return *kept;
}

// --- buildings and tasks

struct Action2207 final : Message<Action2207, 2207> {
    static constexpr Field Request[] = { { "guild_id", Int32 } };
    static constexpr Field Reply[] = { { "json", String }, { "hammers", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::Get();
        guild->dic_buildTimes_daily
            = ValuesOfJsonList(reply, [](const nlohmann::json& build) { return build.value("time", 0); });
        guild->buildHummerCount = reply.Get<int>("hammers");
        // Derived from the dictionary just stored, so it has to come after it: times of {1: 0, 2:
        // 3} make it true, and an empty list makes it false.
        guild->PlayerBuildGuildToday
            = std::ranges::any_of(guild->dic_buildTimes_daily, [](const auto& entry) { return entry.value > 0; });
        SendEvent(EID_GuildBuildDataUpdated);
    }
};

struct Action2208 final : Message<Action2208, 2208> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "id", Int32 }, { "times", Int32 }, { "hammers", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::Get();
        // Changes one building and leaves the others, unlike action 2207, which replaces them all.
        guild->dic_buildTimes_daily.Set(reply.Get<int>("id"), reply.Get<int>("times"));
        guild->buildHummerCount = reply.Get<int>("hammers");
        // Can only switch the flag on. If another building was used earlier today, 0 times for
        // this one must not erase that; action 2207 works the flag out afresh.
        guild->PlayerBuildGuildToday |= reply.Get<int>("times") > 0;
        SendEvent(EID_GuildBuildDataUpdated);
    }
};

struct Action2209 final : Message<Action2209, 2209> {
    static constexpr Field Request[] = { { "index", Int32 } };
    static constexpr Field Reply[] = { { "hammers", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only the hammers are in this reply; the times of the buildings are left alone.
        MyGuild::Get()->buildHummerCount = reply.Get<int>("hammers");
        SendEvent(EID_GuildBuildDataUpdated);
    }
};

struct Action2212 final : Message<Action2212, 2212> {
    static constexpr Field Request[] = { { "guild_id", Int32 } };
    static constexpr Field Reply[] = { { "json", String } };
    void Apply(const ActionResult& reply) override
    {
        MyGuild::Get()->dic_taskprogress_daily = ValuesOfJsonList(reply, [](const nlohmann::json& task) {
            // One number holds both states: an opened chest is stored as kChestOpened in place of
            // the progress, so progress 5 with "is_open_today" 1 no longer shows the 5. Readers
            // must test for that value before taking the number as progress.
            return task.value("is_open_today", 0) != 0 ? MyGuild::kChestOpened : task.value("progress", 0);
        });
        SendEvent(EID_GuildTaskDataUpdated);
    }
};

struct Action2213 final : Message<Action2213, 2213> {
    static constexpr Field Request[] = { { "taskID", Int32 } };
    // The reply has the same layout as the request, so the task is known from the answer itself.
    static constexpr Fields Reply = Request;
    void Apply(const ActionResult& reply) override
    {
        const auto guild = MyGuild::Get();
        // Only a task that is already known is marked. For an unknown id no entry is added, but
        // the event is sent all the same.
        if (const Maybe<int> progress = guild->dic_taskprogress_daily.Find(reply.Get<int>("taskID"))) {
            *progress = MyGuild::kChestOpened;
        }
        SendEvent(EID_GuildTaskDataUpdated);
    }
};

// --- wishes

/// Today's wishes; with an item, the player makes his.
struct Action2301 final : Message<Action2301, 2301> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "item_id", Int32 } };
    static constexpr Field Entry[]
        = { { "userid", Int32 }, { "itemid", Int32 }, { "count", Int32 }, { "time", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        PlayerGuild::Instance().GuildGiveList.clear();
        for (const ActionResult& record : reply.GetList()) {
            // Every record gets an entry of its own here; wishes are not merged by user as the two
            // gift lists below are.
            auto& wish = *PlayerGuild::Instance().GuildGiveList.emplace_back(MakePtr<PlayerGuild::GuildGiveData>());
            wish.userid = record.Get<int>("userid");
            wish.itemID = record.Get<int>("itemid");
            wish.curGiftCounts = record.Get<int>("count");
            wish.time = record.Get<DateTime>("time");
        }
        SendEvent(EID_GuildPrayListUpdated);
    }
};

/// What the player has given today.
struct Action2302 final : Message<Action2302, 2302> {
    static constexpr Field Request[] = { { "guild_id", Int32 }, { "target_role_id", Int32 } };
    static constexpr Field Entry[] = { { "userid", Int32 }, { "count", Int32 }, { "time", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        PlayerGuild::Instance().PlayerGiveList.clear();
        for (const ActionResult& record : reply.GetList()) {
            // The count is set, not added: two records for user 7 with counts 1 and 3 leave one
            // record with 3.
            GiveRecordFor(PlayerGuild::Instance().PlayerGiveList, record).giveCounts = record.Get<int>("count");
        }
        SendEvent(EID_GuildPrayListUpdated);
    }
};

/// What he has been given today.
struct Action2303 final : Message<Action2303, 2303> {
    static constexpr Field Request[]
        = { { "guild_id", Int32 }, { "target_role_id", Int32 }, { "thank_or_ignoreshow", Int32 } };
    static constexpr Field Entry[] = { { "userid", Int32 }, { "time", Ticks }, { "bThank", Int32 },
        { "ignoreShow", Int32 }, { "giveCount", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // The list must be emptied before the loop, or GiveRecordFor would find yesterday's
        // records and keep users who are no longer in the reply.
        PlayerGuild::Instance().PlayerGiftList.clear();
        for (const ActionResult& record : reply.GetList()) {
            auto& gift = GiveRecordFor(PlayerGuild::Instance().PlayerGiftList, record);
            // The server sends its flags as numbers, and anything above 0 is true.
            gift.bThank = record.Get<int>("bThank") > 0;
            gift.bIgnoreShow = record.Get<int>("ignoreShow") > 0;
            gift.giveCounts = record.Get<int>("giveCount");
        }
        SendEvent(EID_GuildPrayListUpdated);
    }
};

/// The thanks that he has had for his gifts; the request takes the return gift of one.
struct Action2405 final : Message<Action2405, 2405> {
    static constexpr Field Request[] = { { "beThanked_userId", Int32 }, { "beThanked_time", Int64 } };
    static constexpr Field Entry[]
        = { { "userId", Int32 }, { "itemId", Int32 }, { "isGet", Int32 }, { "time", Ticks } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        constexpr size_t kMost = 200; // several times a guild's members: each sender may cost a request
        PlayerGuild::Instance().PlayerBeThankedList.clear();
        // Keeps the first 200 in the order of the reply and drops the rest; a shorter list is
        // taken whole.
        for (const ActionResult& record : reply.GetList() | std::views::take(kMost)) {
            PlayerGuild::Instance().PlayerBeThankedList.push_back(
                MakePtr<PlayerGuild::GuildGiveData>(PlayerGuild::GuildGiveData { .userid = record.Get<int>("userId"),
                    .itemID = record.Get<int>("itemId"),
                    .time = record.Get<DateTime>("time"),
                    .bGet = record.Get<int>("isGet") > 0 }));
        }
        // Called once the list is complete, and before the event, so that the chat is rebuilt from
        // the new thanks when listeners look at it.
        FriendSystemManager::Instance().RefreshThankGiftChat();
        SendEvent(EID_GetNewPrivateTalk);
    }
};

// --- skills

struct Action2602 final : Message<Action2602, 2602> {
    static constexpr Field Request[] = { { "skillId", Int32 }, { "studyType", Int32 } };
    static constexpr Field Reply[] = { { "multiple", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // The multiple is not stored anywhere here; it lives only in the event, so whoever wants
        // it has to be listening.
        auto study = MakePtr<EventStudyMultiple>();
        study->multiple = reply.Get<int>("multiple");
        SendEvent(EID_UpdateGuildSkillStudyMultiple, study);
    }
};

struct Action2603 final : Message<Action2603, 2603> {
    static constexpr Field Reply[]
        = { { "diamondStudyCount", Int32 }, { "moneyStudyCount", Int32 }, { "lastRecoverTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        GuildSkillManager& skills = GuildSkillManager::Instance();
        skills.diamondStudyCount = reply.Get<int>("diamondStudyCount");
        skills.moneyStudyCount = reply.Get<int>("moneyStudyCount");
        skills.lastRecoverTime = reply.Get<DateTime>("lastRecoverTime");
        SendEvent(EID_UpdateGuildSkill);
    }
};

struct Action2604 final : Message<Action2604, 2604> {
    static constexpr Field Entry[] = { { "skillId", Int32 }, { "skillPropress", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        GuildSkillManager& skills = GuildSkillManager::Instance();
        // The reply brings the whole list, so the old skills go before the new ones are added.
        skills.skillInfoList.clear();
        for (const ActionResult& record : reply.GetList()) {
            skills.skillInfoList.push_back({ record.Get<int>("skillId"), record.Get<int>("skillPropress") });
        }
        // Both updates wait until the list is full, the skills before their attributes, and the
        // event comes last so that nobody reads a half-updated state.
        skills.UpdateSkillInfoDic();
        skills.UpdateSkillAttributeDic();
        SendEvent(EID_UpdateGuildSkill);
    }
};

/// The bone markets of friends and members have changed.
struct Action2478 final : Message<Action2478, 2478> {
    static constexpr Field Entry[] = { { "userId", Int32 }, { "ratio", Float }, { "surplus", Float } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        bool inMarket = false;
        for (const ActionResult& record : reply.GetList()) {
            // Generic because friends, members and market entries are reached through different
            // types. A null changes nothing and returns false, so callers can pass on a failed
            // search as it is.
            const auto update = [&](const auto& who) {
                if (who) {
                    who->boneRatio = record.Get<float>("ratio");
                    who->boneSurplusCount = ToInt(record.Get<float>("surplus"));
                }
                return static_cast<bool>(who);
            };
            const int id = record.Get<int>("userId");
            // The same user can be a friend, a member and in the market at once, and each place
            // has its own copy, so all three are updated.
            for (const auto& each : PlayerSocial::Instance().server_friends) {
                update(each->id == id ? each : nullptr);
            }
            update(MyGuild::Member(id));
            // `|=` always calls update. Written with `||` after inMarket, the call would be
            // skipped for every record after the first hit, leaving those entries old.
            inMarket |= update(BonemarketManager::Instance().GetFriendInfo(id));
        }
        // Friends and members are updated silently; the event is only for the market's own list,
        // and one is enough for the whole reply.
        if (inMarket) {
            SendEvent(EID_BoneFriendGuildUpdate);
        }
    }
};

}

void AddGuildActivityMessages(ActionFactory& all)
{
    // The only place where these structs can be registered, since their namespace has no name; a
    // new action belongs in this list.
    all.Add<Action2207, Action2208, Action2209, Action2212, Action2213, Action2301, Action2302, Action2303, Action2405,
        Action2602, Action2603, Action2604, Action2478>();
}
