/*
 * Brings the player's missions, achievements and newcomer goals up to date from the server's
 * replies. Counters go to PlayerDaily and PlayerLevel, while the mission lists go to
 * MissionManager, NewbeeDayManager and AchievementManager. Lists arrive either as packed text,
 * which Action2417 splits itself, or as records, which MissionStates turns into the type that the
 * caller needs. In the Apply methods the state is stored before the event, because many of these
 * events carry nothing. The requests at the end have no Apply.
 */
#include "families/MissionMessages.h"
#include "base/Numbers.h"
#include "core/events/Missions.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionEvents.h"
#include "features/missions/MissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "tables/missions/MissionTables.h"
#include "util/text/ServerText.h"

namespace {

// The older list of missions

struct Action2041 final : Message<Action2041, 2041> {
    static constexpr Field Reply[]
        = { { "mission_ids", String }, { "mission_progress", String }, { "mission_states", String },
              { "addMissionTimes", Int32 }, { "mission_types", String }, { "refresh_times", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Only the two counters are used. The ids, progress, states and types are decoded as
        // strings but not stored here.
        PlayerDaily::Instance().TodayAddMissionTimes = reply.Get<int>("addMissionTimes");
        PlayerDaily::Instance().TodayRefreshMissionTimes = reply.Get<int>("refresh_times");
        SendEvent(EID_RefreshMissionUI);
    }
};

struct Action2042 final : Message<Action2042, 2042> {
    static constexpr Field Request[] = { { "mission_id", Int32 }, { "counts", Int32 } };
    static constexpr Field Reply[]
        = { { "mission_id", Int32 }, { "progress", Int32 }, { "stage", Int32 }, { "isSuccess", Int32 },
              { "today_add_mission_times", Int32 }, { "missionCountAwardCount", Int32 }, { "awardType", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Any other value than 1 leaves the counters as they are and sends no event, so the screen
        // isn't refreshed after a refusal.
        if (reply.Get<int>("isSuccess") == 1) {
            PlayerDaily::Instance().TodayAddMissionTimes = reply.Get<int>("today_add_mission_times");
            PlayerDaily::Instance().MissionAwardCount = reply.Get<int>("missionCountAwardCount");
            SendEvent(EID_RefreshMissionUI);
        }
    }
};

struct Action2080 final : Message<Action2080, 2080> {
    static constexpr Field Reply[] = { { "lastRefreshMissionTimeData", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().LastRefreshMissionTimeData = reply.Get<int64_t>("lastRefreshMissionTimeData");
        // Only raises a flag and sends no event, so the code that opens the screen has to look at
        // the flag itself.
        PlayerDaily::Instance().NeedOpenMissionUI = true;
    }
};

struct Action2086 final : Message<Action2086, 2086> {
    static constexpr Field Request[] = { { "id", Int32 } };
    static constexpr Field Reply[] = { { "id", Int32 } };
    // The id in the reply is not read. The event merely makes listeners show again what is already
    // stored.
    void Apply(const ActionResult&) override { SendEvent(EID_RefreshMissionUI); }
};

struct Action2139 final : Message<Action2139, 2139> {
    static constexpr Field Request[] = { { "_id", Int32 } };
    static constexpr Field Reply[] = { { "get_mission_award_count", Int32 }, { "get_mission_award_str", String } };
    void Apply(const ActionResult& reply) override
    {
        // The count and the text describe the same awards, so both are stored before the one event
        // that makes listeners read them.
        PlayerDaily::Instance().MissionAwardCount = reply.Get<int>("get_mission_award_count");
        PlayerDaily::Instance().MissionAwardStr = reply.Get<std::string>("get_mission_award_str");
        SendEvent(EID_RefreshMissionUI);
    }
};

struct Action2143 final : Message<Action2143, 2143> {
    static constexpr Field Request[] = { { "id", Int32 } };
};

struct Action2182 final : Message<Action2182, 2182> {
    static constexpr Field Request[] = { { "killCounts", Int32 } };
    static constexpr Field Reply[] = { { "killCounts", Int32 } };
    void Apply(const ActionResult&) override
    {
        constexpr int kAlwaysDone = 500;
        // The number in the reply is not used: whatever it says, the counter is set to the
        // constant.
        PlayerDaily::Instance().todayMissionKillAnimalCounts = kAlwaysDone;
        SendEvent(EID_RefreshMissionUI);
    }
};

/// Reports achievements' progress; a count of 0 claims the award.
struct Action2043 final : Message<Action2043, 2043> {
    static constexpr Field Record[] = { { "id", Int32 }, { "progress", Int32 }, { "isReward", Int32 } };
    // Ids and counts travel as two separate strings, so one request can report on several
    // achievements.
    static constexpr Field Request[] = { { "idStr", String }, { "countStr", String } };
    static constexpr Field Reply[]
        = { { "Children_1", List, Record }, { "finish_counts", Int32 }, { "achieve_icon_str", String } };
    void Apply(const ActionResult& reply) override
    {
        // One parameter serves the whole reply and has room for a single type, even if the records
        // belong to several.
        auto changed = MakePtr<EventParamAchievement>();
        for (const ActionResult& record : reply.GetList()) {
            const int id = record.Get<int>("id");
            // Runs before the table is consulted, so progress is passed on even for an id that has
            // no row there.
            AchievementManager::Instance().UpdateAchievement(
                id, record.Get<int>("progress"), record.Get<int>("isReward"));
            // While the type is still 0, a record's row may set it, so the first type other than 0
            // stays: rows of the types 0, 4 and 7 leave 4. The test of row comes first because an
            // id may have no row.
            if (const auto row = TableAchievement::Instance()[static_cast<uint32_t>(id)]; row && changed->type == 0) {
                changed->type = row->type;
            }
        }
        // Points and icons are stored even when no record came. In that case no event tells of
        // them, as the one below needs at least one record.
        PlayerLevel::Instance().AchievePoint = reply.Get<int>("finish_counts");
        PlayerLevel::Instance().AchieveIconStr = reply.Get<std::string>("achieve_icon_str");
        if (!reply.GetList().empty()) {
            SendEvent(EID_UpdateAchievements, changed);
        }
    }
};

// Daily and main missions

struct Action2417 final : Message<Action2417, 2417> {
    static constexpr Field Request[]
        = { { "missionType", Int32 }, { "missionId", Int32 }, { "step", Int32 }, { "extraParam", Int32 } };
    /// "step,taken;…": a mission's place in the text is its id.
    static constexpr Field Reply[] = { { "missionType", Int32 }, { "missions", String } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<MissionInfo>& missions = MissionManager::Instance().missionList;
        const auto text = reply.Get<std::string>("missions");
        // The text describes the full list, so the old one goes first. An empty text therefore
        // can't leave old missions behind.
        missions.clear();
        int id = 0;
        for (const auto& piece : Text::Split(text, ";")) {
            // Counted before the piece is checked, so a piece that can't be read still uses up its
            // id. "1,0;x;3,1" gives mission 1 at step 1, not taken, and mission 3 at step 3,
            // taken; 2 is left out.
            ++id;
            // The parts are views into piece, so they are valid only during this pass of the loop.
            // The numbers are parsed from them right away.
            const std::vector<std::string_view> parts = Text::SplitViews(piece, ',');
            // Guards parts[0] and parts[1] below. Parts after the second are ignored, so "4,1,9"
            // reads as step 4, taken.
            const bool isPair = parts.size() > 1;
            const auto step = isPair ? ParseNumber<int>(parts[0]) : std::nullopt;
            const auto taken = isPair ? ParseNumber<int>(parts[1]) : std::nullopt;
            // Both numbers must parse. If either fails, the mission is dropped as a whole, not
            // stored with half of its data.
            if (step && taken) {
                missions.push_back({ id, *step, *taken > 0 });
            }
        }
        // Passes the mission type on, so listeners can tell which kind the reply was about.
        SendEvent(EID_RefreshMissionUI, MakePtr<EventMissionParam>(reply.Get<int>("missionType")));
    }
};

struct Action2418 final : Message<Action2418, 2418> {
    static constexpr Field Request[] = { { "livenessId", Int32 }, { "isGuide", Int32 } };
    static constexpr Field Reply[] = { { "taken", String }, { "todayLevel", Int32 }, { "yesterdayLevel", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Stored ahead of the check on the level, so the claimed rewards are updated by both kinds
        // of reply.
        MissionManager::Instance().livenessList = ServerText::Numbers(reply.Get<std::string>("taken"));
        // A level below 1 means that the reply brings no levels: the known ones are kept and the
        // event goes out without a parameter. Otherwise both are stored and the event carries a 1.
        if (reply.Get<int>("todayLevel") < 1) {
            SendEvent(EID_RefreshLiveness);
            return;
        }
        PlayerLevel::Instance().TodayLevel = reply.Get<int>("todayLevel");
        PlayerLevel::Instance().YesterDayLevel = reply.Get<int>("yesterdayLevel");
        SendEvent(EID_RefreshLiveness, MakePtr<EventMissionParam>(1));
    }
};

constexpr Wire::Field kMissionState[]
    = { { "missionId", Wire::Int32 }, { "step", Wire::Int32 }, { "taken", Wire::Int32 } };

// Shared by the main missions and the newcomer's goals, which have the same wire layout but
// different types. Info must accept an id, a step and a bool in this order: the record 12, 3, 1
// becomes 12, 3, true.
template <class Info> std::vector<Info> MissionStates(const ActionResult& reply)
{
    // Builds a new list and leaves the caller's alone. The callers assign the result, so a reply
    // replaces the whole list and an empty one empties it.
    std::vector<Info> missions;
    for (const ActionResult& record : reply.GetList()) {
        missions.push_back({ record.Get<int>("missionId"), record.Get<int>("step"), record.Get<int>("taken") > 0 });
    }
    return missions;
}

struct Action2496 final : Message<Action2496, 2496> {
    static constexpr Field Reply[] = { { "Children_1", List, kMissionState } };
    void Apply(const ActionResult& reply) override
    {
        // The assignment drops missions that are missing from the reply, so the server has to send
        // the full list and not just changes.
        MissionManager::Instance().mainMissionList = MissionStates<MainMissionInfo>(reply);
        SendEvent(EID_MainMissionUpdate);
    }
};

// A newcomer's goals

struct Action2462 final : Message<Action2462, 2462> {
    static constexpr Field Reply[] = { { "Children_1", List, kMissionState } };
    void Apply(const ActionResult& reply) override
    {
        // Uses the same conversion as Action2496, so a change to kMissionState or MissionStates
        // affects both messages.
        NewbeeDayManager::Instance().missionList = MissionStates<NewbeeDayMissionInfo>(reply);
        SendEvent(EID_NewbeeDayMission);
    }
};

struct Action2463 final : Message<Action2463, 2463> {
    static constexpr Field Reply[] = { { "taken", String } };
    void Apply(const ActionResult& reply) override
    {
        // The text is passed on unparsed: its format is the business of NewbeeDayManager alone.
        NewbeeDayManager::Instance().UpdateExtraData(reply.Get<std::string>("taken"));
        SendEvent(EID_NewbeeDayExtra);
    }
};

// Requests whose effects come by other messages

struct Action2433 final : Message<Action2433, 2433> {
    static constexpr Field Request[] = { { "index", Int32 } };
};
struct Action2434 final : Message<Action2434, 2434> {
    static constexpr Field Request[] = { { "actorId", Int32 } };
};
struct Action2450 final : Message<Action2450, 2450> {
    static constexpr Field Request[] = { { "missionInfoStr", String } };
};
struct Action2451 final : Message<Action2451, 2451> {
    static constexpr Field Request[] = { { "type", Int32 }, { "actorId", Int32 }, { "missionId", Int32 } };
};
struct Action2464 final : Message<Action2464, 2464> {
    static constexpr Field Request[] = { { "missionInfoStr", String } };
};
struct Action2465 final : Message<Action2465, 2465> {
    static constexpr Field Request[] = { { "missionId", Int32 } };
};
struct Action2466 final : Message<Action2466, 2466> {
    static constexpr Field Request[] = { { "index", Int32 } };
};
struct Action2497 final : Message<Action2497, 2497> {
    static constexpr Field Request[] = { { "missionId", Int32 } };
};

}

void AddMissionMessages(ActionFactory& factory)
{
    // Covers the requests without an Apply too, since they also need the factory to be known by
    // their number.
    factory.Add<Action2041, Action2042, Action2080, Action2086, Action2139, Action2143, Action2182, Action2043,
        Action2417, Action2418, Action2496, Action2462, Action2463, Action2433, Action2434, Action2450, Action2451,
        Action2464, Action2465, Action2466, Action2497>();
}
