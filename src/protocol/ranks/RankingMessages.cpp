/*
 * Builds the ranking lists from server replies and keeps them in PlayerScores, and keeps the grade
 * rewards in EventData. Lists are cleaned on the way in: repeated names are merged, and the
 * championship lists are also sorted and given least values. The weekly championship and the top
 * grade share one AreaData object, each filling its own part, while the other ranks go to a list
 * chosen by their kind. Data is stored before the event that announces it.
 */
#include "families/RankingMessages.h"

#include "core/events/Player.h"
#include "core/events/Ranks.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "features/events/EventData.h"
#include "features/ranks/OtherRanks.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/ranks/ShortRegion.h"
#include "util/Time.h"
#include "util/text/Language.h"

#include <cmath>

namespace {

using Champion = PlayerScores::AreaData::UserData;

// Makes the area's data on first use and afterwards returns the same object, so replies 2008 and
// 2083 can arrive in either order without wiping each other's part. `area` is a reference to the
// stored pointer, which is why the assignment in the return keeps the new object.
PlayerScores::AreaData& OwnArea()
{
    Ptr<PlayerScores::AreaData>& area = PlayerScores::Instance().my_areaData;
    return *(area = area ? area : MakePtr<PlayerScores::AreaData>());
}

/// The highest score first; a name stands once.
std::vector<Champion> ChampionsOf(const ActionResult& reply, bool ranked, int leastScore)
{
    // Without `ranked` the rank stays 0, as the entries of 2083 have no such field. Scores below
    // `leastScore` are raised to it, and win_times counts as at least 1.
    std::vector<Champion> champions;
    for (const ActionResult& record : reply.GetList()) {
        Champion next { ranked ? record.Get<int>("rank") : 0, record.Get<int>("user_id"),
            record.Get<std::string>("role_name"), std::max(record.Get<int>("role_score"), leastScore),
            std::max(record.Get<int>("win_times"), 1), ShortRegion(record.Get<std::string>("role_region")),
            record.Get<int>("role_sex") };
        // Twins are found by name, not by user id. The first record keeps its rank, id, region and
        // sex, and takes the higher score and level of the two.
        if (const auto twin = std::ranges::find(champions, next.username, &Champion::username);
            twin != champions.end()) {
            twin->score = std::max(twin->score, next.score);
            twin->level = std::max(twin->level, next.level);
        } else {
            champions.push_back(std::move(next));
        }
    }
    // Sorting must wait until all twins are merged, since a merge can raise a score. Being stable,
    // it leaves players with equal scores in the server's order.
    std::ranges::stable_sort(champions, std::greater(), &Champion::score);
    return champions;
}

/// The week's championship of the player's area, and the season.
struct Action2008 final : Message<Action2008, 2008> {
    static constexpr Field Entry[]
        = { { "rank", Int32 }, { "user_id", Int32 }, { "role_name", String }, { "role_score", Int32 },
              { "win_times", Int32 }, { "role_icon", String }, { "role_region", String }, { "role_sex", Int32 } };
    static constexpr Field Reply[]
        = { { "Children_1", List, Entry }, { "area_id", Int32 }, { "account_rest_time", Ticks }, { "grade_id", Int32 },
              { "grade_reward_honor", Int32 }, { "grade_reward_diamond", Int32 }, { "myrank_champion", Int32 },
              { "champion_ship_id", Int32 }, { "champion_fight_count", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kDaysAndHours = 20307; // language text
        PlayerScores::AreaData& area = OwnArea();
        // The lowest int as the least score means that no score is raised here, unlike in 2083.
        area.user_list = ChampionsOf(reply, true, std::numeric_limits<int>::min());
        // Ranks are dealt out again so that they follow the sorted scores, starting at the lowest
        // rank sent. Ranks 4, 6, 5 with scores 900, 950, 800 become 4 for 950, 5 for 900 and 6 for
        // 800. The check for an empty list is needed because the minimum of an empty range is
        // undefined.
        int rank = area.user_list.empty() ? 0 : std::ranges::min(area.user_list, {}, &Champion::rank).rank;
        for (Champion& each : area.user_list) {
            each.rank = rank++;
            // The player's own place is taken from the new numbering. If he is not in the list,
            // myrank_group keeps its earlier value.
            area.myrank_group = each.userid == PlayerProfile::Instance().ID ? each.rank : area.myrank_group;
        }
        area.area_id = reply.Get<int>("area_id");
        area.grade_id = reply.Get<int>("grade_id");
        area.grade_reward_honor = reply.Get<int>("grade_reward_honor");
        area.grade_reward_diamond = reply.Get<int>("grade_reward_diamond");
        area.myrank_champion = reply.Get<int>("myrank_champion");
        area.championShip_ID = reply.Get<int>("champion_ship_id");
        area.fight_count = reply.Get<int>("champion_fight_count");
        PlayerScores::Instance().SeasonEndTime = reply.Get<DateTime>("account_rest_time");
        // Uses the end time stored just above, so the order of these two lines matters.
        const TimeSpan left = PlayerScores::Instance().SeasonEndTime - Util::GetCurrentDateTime();
        // The hour that has begun counts as a whole one: 2 days, 5 hours and 40 minutes left are
        // shown as 2 and 6. The text is fixed at this moment and does not count down by itself.
        area.rest_season_time = Format(Util::GetLanguageStr(kDaysAndHours), left.Days(), left.Hours() + 1);
        SendEvent(EID_UpdateServerRanks_Week);
        SendEvent(EID_PlayerBaseDataChanged);
    }
};

/// The players of the top grade.
struct Action2083 final : Message<Action2083, 2083> {
    static constexpr Field Entry[] = { { "user_id", Int32 }, { "role_name", String }, { "role_score", Int32 },
        { "win_times", Int32 }, { "role_icon", String }, { "role_region", String }, { "role_sex", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kLeastScore = 700;
        // A score of 650 is stored as 700, so no member of this list stands below the least score.
        OwnArea().king_group_list = ChampionsOf(reply, false, kLeastScore);
        SendEvent(EID_UpdateServerRanks_Kinggroup);
    }
};

/// One of the `EOtherRankType`s.
struct Action2061 final : Message<Action2061, 2061> {
    using Ranks = PlayerScores::OtherRankData;

    static constexpr Field Request[] = { { "rank_type", Int32 } };
    static constexpr Field Entry[] = { { "id", Int32 }, { "name", String }, { "value", Int32 }, { "region", String },
        { "sex", Int32 }, { "level", Int32 } };
    static constexpr Field Reply[]
        = { { "Children_1", List, Entry }, { "rank_type", Int32 }, { "my_score", Int32 }, { "my_rank", Int32 } };

    static Ranks::Users UsersOf(const ActionResult& reply)
    {
        Ranks::Users users;
        for (const ActionResult& record : reply.GetList()) {
            const auto name = record.Get<std::string>("name");
            // A repeated name only raises the value of the first entry, whose place, id and other
            // fields stay. There is no sorting afterwards, so the position in the list is the
            // server's.
            if (const auto twin = std::ranges::find(users, name, &Ranks::OtherRankUser::name); twin != users.end()) {
                twin->value = std::max(twin->value, record.Get<int>("value"));
                continue;
            }
            users.push_back({ .id = record.Get<int>("id"),
                .name = name,
                .value = record.Get<int>("value"),
                .region = ShortRegion(record.Get<std::string>("region")),
                .sex = record.Get<int>("sex"),
                .level = record.Get<int>("level") });
        }
        return users;
    }

    /// Below the list's end the place is a guess.
    static void PlaceAchievements(const Ranks::Users& users)
    {
        // The list must not be empty, as its last entry is read; Apply checks this before the
        // call. A player with fewer points than the last entry gets an estimate that grows with
        // the gap: 500 against 400 gives 100 to the power 1.6, about 1585, plus 100. A player
        // found at index 4 gets rank 5. If neither case holds, AchieveRank stays as it was.
        PlayerLevel& player = PlayerLevel::Instance();
        const auto own = std::ranges::find(users, PlayerProfile::Instance().ID, &Ranks::OtherRankUser::id);
        if (users.back().id != PlayerProfile::Instance().ID && player.AchievePoint < users.back().value) {
            player.AchieveRank = ToInt(std::pow(users.back().value - player.AchievePoint, 1.6) + 100);
        } else if (own != users.end()) {
            player.AchieveRank = static_cast<int>(own - users.begin()) + 1;
        }
    }

    void Apply(const ActionResult& reply) override
    {
        // A reference to the stored pointer, so the object made here stays in PlayerScores. An
        // existing one is kept, because it also holds the lists of the other kinds.
        Ptr<Ranks>& ranks = PlayerScores::Instance().my_otherRankData;
        ranks = ranks ? ranks : MakePtr<Ranks>();
        const int kind = reply.Get<int>("rank_type");
        ranks->asked_rankType = static_cast<EOtherRankType>(kind);
        Ranks::Users users = UsersOf(reply);
        // kOtherRanks links a kind to the member of OtherRankData that holds its list, and the
        // expression below writes through that member pointer. A kind found there never reaches
        // the achievement branch, which only works out the player's place and does not store the
        // users. For any further kind the list is dropped, but score and rank are still kept.
        if (const auto kept = std::ranges::find(kOtherRanks, ranks->asked_rankType, &OtherRank::kind);
            kept != std::end(kOtherRanks)) {
            *ranks.*kept->list = std::move(users);
        } else if (ranks->asked_rankType == EOtherRankType::achivement && !users.empty()) {
            PlaceAchievements(users);
        }
        // Here the score stands before the rank, the reverse of MyRankInfoDic in the honor
        // messages.
        ranks->otherRankDic.Set(kind, { reply.Get<int>("my_score"), reply.Get<int>("my_rank") });
        SendEvent(EID_OtherRankUpdate);
    }
};

/// Push: the rewards for grades reached.
struct Action2473 final : Message<Action2473, 2473> {
    static constexpr Field Reward[] = { { "id", Int32 }, { "isGet", Int32 } };
    static constexpr Field Reply[] = { { "rewards", List, Reward } };
    void Apply(const ActionResult& reply) override
    {
        std::vector<RankStarInfo>& known = EventData::Instance().rankStarList;
        for (const ActionResult& reward : reply.GetList("rewards")) {
            const int id = reward.Get<int>("id");
            // The push is merged into the known rewards: ids that are not sent keep their state.
            // Removing the old entry before adding the new one keeps each id unique, even if it
            // comes twice in one push; the last one then counts.
            std::erase_if(known, [id](const RankStarInfo& each) { return each.id == id; });
            known.push_back({ id, reward.Get<int>("isGet") > 0 });
        }
        // New entries were added at the end, so the order by id has to be restored. With 1, 2, 3
        // known, a push for 2 gives 1, 3, 2 before this line.
        std::ranges::sort(known, {}, &RankStarInfo::id);
        SendEvent(EID_RankStarUpdate);
    }
};

/// Takes one of them: an item (type 1) or a chest (2).
struct Action2474 final : Message<Action2474, 2474> {
    static constexpr Field Request[] = { { "rankStarId", Int32 }, { "type", Int32 } };
};

}

void AddRankingMessages(ActionFactory& all) { all.Add<Action2008, Action2083, Action2061, Action2473, Action2474>(); }
