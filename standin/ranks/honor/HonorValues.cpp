/*
 * Works out the number by which a player stands in each list of the honour rank. HonorValues::Of
 * picks the source by kind: a stored score, the stages, a contest, the guild, or what the client
 * has told of its powers. Invented players lack such a past, so Talent makes up a steady number
 * from level and id, which the helpers scale to the range of each list. Standings runs Of over the
 * realm's players and keeps only the value.
 */
#include "standin/ranks/honor/HonorValues.h"

#include "standin/Rules.h"
#include "standin/events/power/PowerContests.h"
#include "standin/guild/club/Guilds.h"
#include "standin/modes/solo/TowerClimb.h"
#include "standin/role/TreasureCase.h"
#include "standin/room/TeamPowers.h"
#include "standin/room/Units.h"
#include "tables/events/EEventType.h"
#include "tables/role/TreasureTables.h"

// The invented have units and a level, but no past: where it is asked for, their level stands for it.

namespace {

using HonorValues::Talent, HonorValues::Value;

constexpr int kFirstEliteStage = 9001, kLastEliteStage = 9999;

/// What his client has told, or about what it would show.
Value BestAnimal(const Player& player)
{
    constexpr int kBase = 3000, kOfLevel = 350, kOfStar = 1500;
    const TeamPowers& told = player.State<TeamPowers>();
    Value best;
    for (const ActionParam& animal : player.List(Units::kAnimals)) {
        const int id = NumberOf(animal, "typeId"), level = NumberOf(animal, "level"), stars = NumberOf(animal, "star");
        // The power that the client told wins over any estimate, but only while that animal is
        // still among the player's own.
        if (id == told.animalId) {
            return { told.animal, id, level, stars };
        }
        // Level 10 with 2 stars gives 3000 + 3500 + 3000 = 9500.
        const int power = kBase + level * kOfLevel + stars * kOfStar;
        // On a tie the earlier animal stays. Without animals the result is all zeros.
        best = power > best.value ? Value { power, id, level, stars } : best;
    }
    return best;
}

Value BestTreasure(const Player& player)
{
    constexpr int kBase = 200, kOfLevel = 60, kOfStar = 300, kMostLevels = 10;
    if (const auto rows = Rules::Rows<TableTreasureLevel>(); player.IsInvented() && !rows.empty()) {
        // The id picks the row, so an invented player keeps the same treasure: id 10 among 12 rows
        // gives 70 % 12 = 10.
        const auto id = static_cast<int>(rows[static_cast<size_t>(player.id) * 7 % rows.size()].typeId);
        // A talent of 65 gives level 8 and 2 stars, and so a power of 200 + 480 + 600 = 1280.
        const int talent = Talent(player, HonorRankType::bestTreasure_power), level = std::min(talent / 8, kMostLevels),
                  stars = talent / 30;
        return { kBase + level * kOfLevel + stars * kOfStar, id, level, stars };
    }
    const TeamPowers& told = player.State<TeamPowers>();
    const auto& treasures = player.State<TreasureCase>().treasures;
    const auto best = treasures.find(told.treasureId);
    // If the told treasure is not in the case, nothing counts, not even the told power.
    return best == treasures.end() ? Value()
                                   : Value { told.treasure, best->first, best->second.level, best->second.star };
}

int FurthestStage(const Player& player)
{
    int furthest = player.IsInvented() ? Talent(player, HonorRankType::stage) / 4 : 0;
    for (const ActionParam& stage : player.List("stages")) {
        const int id = NumberOf(stage, "stage_id");
        // Elite stages are left out, as their ids from 9001 up would outdo every normal stage. A
        // stage without a star won does not count either.
        furthest = id < kFirstEliteStage && stage.Get<std::string>("stars").find('1') != std::string::npos
            ? std::max(furthest, id)
            : furthest;
    }
    return furthest;
}

int EliteStars(const Player& player)
{
    constexpr int kAllStars = 12;
    // A talent of 66 gives 6 stars; from 102 on it is the full 12.
    return player.IsInvented() ? std::min((Talent(player, HonorRankType::super_stage) - 30) / 6, kAllStars)
                               : HonorValues::StageStars(player, kFirstEliteStage, kLastEliteStage);
}

int PowerOfOwnedGuild(Player& player)
{
    const Maybe<Guild> guild = Guilds::Of(player);
    // Members who do not own the guild get 0, so a guild stands in the list once, under its owner.
    return guild && guild->OwnerId() == player.id ? Guilds::Power(player.realm, *guild) : 0;
}

}

int HonorValues::StageStars(const Player& player, int first, int last)
{
    int stars = 0;
    for (const ActionParam& stage : player.List("stages")) {
        if (const int id = NumberOf(stage, "stage_id"); id >= first && id <= last) {
            // Each '1' in the text is a star won, so "101" counts 2. Both ends of the range are
            // included.
            stars += static_cast<int>(std::ranges::count(stage.Get<std::string>("stars"), '1'));
        }
    }
    return stars;
}

int HonorValues::Talent(const Player& invented, HonorRankType kind)
{
    constexpr int kMostLuck = 29;
    // The product is taken modulo 29 before the level is added: level 40, id 5 and kind 3 give 40
    // + 165 % 29 = 60. Nothing here is random, so the lists do not shuffle between two calls.
    return invented.Level() + invented.id * static_cast<int>(kind) * 11 % kMostLuck;
}

Value HonorValues::Of(Player& player, HonorRankType kind)
{
    // Where only one number is given, id, level and stars stay 0; only the best animal and
    // treasure fill them. A kind not named here gives zeros throughout.
    switch (kind) {
    case HonorRankType::rank:
        return { player.Int("score_normal") };
    case HonorRankType::stage:
        return { FurthestStage(player) };
    case HonorRankType::tower:
        return { BestTowerFloor(player) };
    case HonorRankType::player:
        return { player.Power() };
    case HonorRankType::book_power:
        return { PowerInContest(player, EEventType::BookPower) };
    case HonorRankType::prop_power:
        return { PowerInContest(player, EEventType::PropPower) };
    case HonorRankType::lead_power:
        // No contest counts the hero: the invented have one as strong as their treasures.
        return { player.IsInvented() ? PowerInContest(player, EEventType::WeaponPower)
                                     : player.State<TeamPowers>().lead };
    case HonorRankType::bestAnimal_power:
        return BestAnimal(player);
    case HonorRankType::bestTreasure_power:
        return BestTreasure(player);
    case HonorRankType::guild_power:
        return { PowerOfOwnedGuild(player) };
    case HonorRankType::super_stage:
        return { EliteStars(player) };
    default:
        return {};
    }
}

std::vector<Standing> HonorValues::Standings(Realm& realm, HonorRankType kind)
{
    return StandingsBy(realm, [kind](Player& each) { return Of(each, kind).value; });
}
