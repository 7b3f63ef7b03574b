/*
 * Builds the profile that one player is shown of another. Request 2082 finds the other by id or
 * name; PersonOf starts the profile, and the Add functions and BookRatioOf's two shares fill it
 * further. For an invented player the Invent functions must come last, since they set some of the
 * same fields again and so replace what was read from the player's state. Request 12409 answers
 * with PersonOf alone. The profile's numbered lists are its own: its Children_3 holds stones,
 * while the player's Children_3 holds seasons.
 */
#include "families/WatchAnswers.h"
#include "standin/Answers.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/collections/badges/BadgeBox.h"
#include "standin/guild/club/Guilds.h"
#include "standin/ranks/Standings.h"
#include "standin/role/Place.h"
#include "standin/role/TreasureCase.h"
#include "standin/room/Units.h"
#include "standin/shops/paying/Payments.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/collections/BookTables.h"
#include "tables/ranks/GradeTables.h"
#include "util/text/ServerText.h"

// What one player sees of another.
namespace {

/// A list of the player's under the names that the profile has for its fields: { there, here }.
ActionParam::List Renamed(const Player& player, std::string_view list,
    std::initializer_list<std::pair<ActionParam::Name, std::string_view>> names)
{
    ActionParam::List records;
    for (const ActionParam& held : player.List(list)) {
        ActionParam& record = records.emplace_back();
        // Each pair reads as { name in the profile, name in the player's record }, so { "score",
        // "rank" } copies the record's rank into score. A field without a pair is left out.
        for (const auto& [there, here] : names) {
            record.Set(there, NumberOf(held, here));
        }
    }
    return records;
}

ActionParam PersonOf(Player& player)
{
    const DuelRecord& duels = player.State<DuelRecord>();
    // The stored best score may lie below the current one, so the higher of the two is sent: a
    // best of 1200 with a current 1350 shows 1350.
    return { { "role_id", player.id }, { "role_name", player.Name() }, { "role_icon", player.Icon() },
        { "role_exp", player.Number("exp") }, { "role_level", player.Level() },
        { "role_favorite_animal_id", player.Int("favoriteAnimalID") }, { "role_grade_id", player.Int("grade_id") },
        { "role_score_normal", player.Int("score_normal") },
        { "role_score_best", std::max(duels.bestScore, player.Int("score_normal")) },
        { "role_top_rank", TopRankOf(player) }, { "role_formation", player.Formation() },
        { "role_head_frame_id", player.Frame() }, { "role_sex", player.Int("sex") },
        { "role_popularity", player.Int("popularity") }, { "role_sum_lose", duels.rankedLosses },
        { "role_sum_win", duels.rankedWins }, { "role_max_win_streak", player.Int("max_win_streak") },
        { "role_cur_win_streak", player.Int("cur_win_streak_counts") }, { "vipLevel", Payments::VipLevel(player) },
        { "talentStage", player.Int("leadStage") }, { "talentStep", player.Int("leadStep") },
        { "wearClothesId", player.Int("leadClothesId") }, { "wearTitleId", player.Int("leadTitleId") },
        { "role_province", PlaceOf(player) }, { "role_friend_rank", player.Int("friend_rank") },
        { "Children_1",
            Renamed(
                player, "Children_3", { { "season_id", "season_id" }, { "score", "rank" }, { "grade", "grade" } }) },
        { "Children_2", Renamed(player, "clothes", { { "clothesId", "id" } }) },
        { "Children_3",
            Renamed(player, "stones", { { "propId", "propId" }, { "propLevel", "level" }, { "propStar", "stars" } }) },
        { "Children_5",
            Renamed(player, "beasts",
                { { "beastId", "typeId" }, { "beastLevel", "level" }, { "beastStar", "star" },
                    { "beastStatus", "battleStatus" }, { "beastSubId", "battleSubId" } }) } };
}

void AddGuildOf(Player& player, ActionParam& profile)
{
    // Without a guild none of the role_guild fields is set at all, rather than set to zero or
    // empty text.
    if (const Maybe<Guild> guild = Guilds::Of(player)) {
        profile.Set("role_guild_id", guild->id);
        profile.Set("role_guild_name", guild->name);
        profile.Set("role_guild_content", guild->notice);
        profile.Set("role_guild_icon", guild->medal);
        profile.Set("role_guild_level", guild->Level());
        profile.Set("role_guild_count", static_cast<int>(guild->members.size()));
    }
}

void AddTreasuresOf(Player& player, ActionParam& profile)
{
    const TreasureCase& owned = player.State<TreasureCase>();
    ActionParam::List treasures;
    for (const auto& [type, held] : owned.treasures) {
        // The case can hold an entry whose level is still 0, for instance with only a count or
        // progress; it is not listed.
        if (held.level > 0) {
            treasures.push_back(
                { { "treasureId", type }, { "treasureLevel", held.level }, { "treasureStar", held.star } });
        }
    }
    profile.Set("Children_4", treasures);
    profile.Set("treasureSkillStr", owned.SkillText());
}

void AddBadgesOf(Player& player, ActionParam& profile)
{
    std::map<int, std::string> keys; // by animal
    ActionParam::List worn, badges;
    for (const auto& [id, badge] : player.State<BadgeBox>().badges) {
        if (badge.wearer > 0) {
            // Badges are grouped by wearer into one text each, with a comma after each id: badges
            // 3 and 8 on animal 101 give "3,8," here and "101;3,8," in badgeWornStr below. A badge
            // that nobody wears is in neither list.
            keys[badge.wearer] += ToText(id) + ",";
            badges.push_back({ { "badgeKey", id }, { "badgeTableId", badge.tableId }, { "badgeLevel", badge.exp },
                { "badgeStar", badge.stars } });
        }
    }
    for (const auto& [animal, text] : keys) {
        worn.push_back({ { "badgeWornStr", Format("{0};{1}", animal, text) } });
    }
    profile.Set("Children_6", worn);
    profile.Set("Children_7", badges);
}

/// The levels that his units have in the unit book (0) or the hero book (1), as a share of all.
float BookRatioOf(const Player& player, size_t book)
{
    constexpr int kUnitBook = 1;
    const auto all = std::ranges::count_if(
        Rules::Rows<TableBook>(), [=](const DataBook& row) { return (row.type == kUnitBook) == (book == 0); });
    int reached = 0;
    for (const std::string_view list : { Units::kAnimals, Units::kBoards }) {
        for (const ActionParam& unit : player.List(list)) {
            // The text holds one level for each book: "2,1" adds 2 to book 0 and 1 to book 1. A
            // text too short for the book adds nothing.
            const std::vector<int> levels = ServerText::Numbers(unit.Get<std::string>("honor"), ',', true);
            reached += book < levels.size() ? levels[book] : 0;
        }
    }
    // Levels are summed but rows are counted, so the sum can pass the count and is capped at 1: 30
    // levels over 120 rows give 0.25. No rows give 0 instead of a division by zero.
    return all > 0 ? std::min(static_cast<float>(reached) / static_cast<float>(all), 1.f) : 0;
}

/// For looking at: the invented fight without them, so they have no part in their power.
void InventCollections(Player& player, ActionParam& profile)
{
    constexpr size_t kShown = 3;
    constexpr int kLevelsForStar = 25, kLevelsForStep = 8;
    // Whole-number division makes steps: level 60 gives star 2, and 60 / 8 gives level 7 for each
    // prop and beast.
    const int level = player.Level(), star = level / kLevelsForStar;
    ActionParam::List props, beasts;
    const auto kinds = Rules::Rows<TableProps>();
    for (size_t i = 0; i < std::min(kShown, kinds.size()); ++i) {
        // The id picks where to start in the table and the remainder wraps round its end, so a
        // player shows the same props each time. With 10 rows and id 28 these are rows 8, 9 and 0.
        // The loop ends at the table's size, so no row comes twice.
        const auto id = static_cast<int>(kinds[(static_cast<size_t>(player.id) + i) % kinds.size()].id);
        props.push_back({ { "propId", id }, { "propLevel", level / kLevelsForStep }, { "propStar", star } });
    }
    for (const DataBeastDetail& row : Rules::Rows<TableBeastDetail>()) {
        if (beasts.size() < kShown) {
            beasts.push_back({ { "beastId", static_cast<int>(row.typeId) }, { "beastLevel", level / kLevelsForStep },
                { "beastStar", star }, { "beastStatus", 1 }, { "beastSubId", static_cast<int>(beasts.size()) + 1 } });
        }
    }
    profile.Set("Children_3", props);
    profile.Set("Children_5", beasts);
    profile.Set("bookCommonRatio", static_cast<float>(level) / 100);
    profile.Set("bookSuperRatio", static_cast<float>(level) / 400);
}

/// Their first animal wears a whole set of badges.
void InventBadges(Player& player, ActionParam& profile)
{
    constexpr int kBadges = 4, kBadgeQuality = 5;
    ActionParam::List badges;
    for (int i = 0; i < kBadges; ++i) {
        const auto isFitting
            = [=](const DataBadgeInfo& row) { return row.Quality == kBadgeQuality && row.Type == i + 1; };
        if (const auto badge = Rules::First<TableBadgeInfo>(isFitting)) {
            // The keys run from 1 to 4 because the worn text below names the badges by these
            // numbers; a change to kBadges needs a change there too.
            badges.push_back({ { "badgeKey", i + 1 }, { "badgeTableId", static_cast<int>(badge->Id) } });
        }
    }
    // The player must have at least one animal, as front() needs a list that isn't empty.
    const int animal = NumberOf(player.List(Units::kAnimals).front(), "typeId");
    profile.Set("Children_6", ActionParam::List { { { "badgeWornStr", Format("{0};1,2,3,4", animal) } } });
    profile.Set("Children_7", badges);
}

/// They have never played a season.
void InventPast(Player& player, ActionParam& profile)
{
    constexpr int kSeasons = 3, kScoreOfStar = 100;
    ActionParam::List seasons;
    for (int season = 1; season <= kSeasons; ++season) {
        // The last season lies one grade below the present one: grade_id 10 gives 7, 8 and 9. Low
        // grades stop at 1, so grade_id 2 gives 1, 1 and 1.
        const int grade = std::max(player.Int("grade_id") - kSeasons + season - 1, 1);
        const int end = Need(Rules::Find<TableChampionConfig>(grade)).score_group_refer;
        seasons.push_back({ { "season_id", season }, { "score", end - kScoreOfStar }, { "grade", grade } });
    }
    // Seasons that the player's record does hold stay as PersonOf sent them.
    if (player.List("Children_3").empty()) {
        profile.Set("Children_1", seasons);
    }
    profile.Set("role_max_win_streak", player.Level() / 5);
    profile.Set("role_popularity", player.Level() * 3);
}

ActionParam Watch(Call& call)
{
    call.Who();
    // An id of 0 means that the request names the player by role_name instead. If nobody is found,
    // the answer is empty.
    const Maybe<Player> player = call.Int("role_id") != 0 ? call.realm.Find(call.Int("role_id"))
                                                          : call.realm.FindByName(call.Text("role_name"));
    if (!player) {
        return {};
    }
    ActionParam profile = PersonOf(*player);
    profile.Set("showType", call.Int("show_type"));
    AddGuildOf(*player, profile);
    AddTreasuresOf(*player, profile);
    AddBadgesOf(*player, profile);
    profile.Set("bookCommonRatio", BookRatioOf(*player, 0));
    profile.Set("bookSuperRatio", BookRatioOf(*player, 1));
    if (player->IsInvented()) {
        InventCollections(*player, profile);
        InventBadges(*player, profile);
        InventPast(*player, profile);
    }
    return profile;
}

}

void AddWatchAnswers(Answers& answers)
{
    answers.Add(2082, Watch);
    answers.Add(12409, [](Call& call) {
        call.Who();
        return PersonOf(Need(call.realm.Find(call.Int("userId"))));
    });
}
