#include "standin/ranks/honor/HonorValues.h"

#include "standin/Rules.h"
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

Value Weighed(int id, int level, int stars)
{
    constexpr int kBase = 200, kOfLevel = 60, kOfStar = 300;
    return { kBase + level * kOfLevel + stars * kOfStar, id, level, stars };
}

/// About what the client shows as the power of such an animal.
Value BestAnimal(const Player& player)
{
    constexpr int kBase = 3000, kOfLevel = 350, kOfStar = 1500;
    const TeamPowers& told = player.State<TeamPowers>();
    Value best;
    for (const ActionParam& animal : player.List(Units::kAnimals)) {
        const int id = NumberOf(animal, "typeId"), level = NumberOf(animal, "level"), stars = NumberOf(animal, "star");
        const int power = told.animal == 0 ? kBase + level * kOfLevel + stars * kOfStar
            : id == told.animalId          ? told.animal
                                           : 0;
        best = power > best.value ? Value { power, id, level, stars } : best;
    }
    return best;
}

Value BestTreasure(const Player& player)
{
    if (const auto rows = Rules::Rows<TableTreasureLevel>(); player.IsInvented() && !rows.empty()) {
        const auto id = static_cast<int>(rows[static_cast<size_t>(player.id) * 7 % rows.size()].typeId);
        const int talent = Talent(player, HonorRankType::bestTreasure_power);
        return Weighed(id, talent / 8, talent / 30);
    }
    const TeamPowers& told = player.State<TeamPowers>();
    const auto& treasures = player.State<TreasureCase>().treasures;
    const auto best = treasures.find(told.treasureId);
    return best == treasures.end() ? Value()
                                   : Value { told.treasure, best->first, best->second.level, best->second.star };
}

int FurthestStage(const Player& player)
{
    int furthest = player.IsInvented() ? Talent(player, HonorRankType::stage) / 4 : 0;
    for (const ActionParam& stage : player.List("stages")) {
        const int id = NumberOf(stage, "stage_id");
        furthest = id < kFirstEliteStage && stage.Get<std::string>("stars").find('1') != std::string::npos
            ? std::max(furthest, id)
            : furthest;
    }
    return furthest;
}

int EliteStars(const Player& player)
{
    int stars = player.IsInvented() ? (Talent(player, HonorRankType::super_stage) - 30) / 6 : 0;
    for (const ActionParam& stage : player.List("stages")) {
        if (const int id = NumberOf(stage, "stage_id"); id >= kFirstEliteStage && id <= kLastEliteStage) {
            stars += static_cast<int>(std::ranges::count(stage.Get<std::string>("stars"), '1'));
        }
    }
    return stars;
}

int PowerOfOwnedGuild(Player& player)
{
    const Maybe<Guild> guild = Guilds::Of(player);
    return guild && guild->OwnerId() == player.id ? Guilds::Power(player.realm, *guild) : 0;
}

}

int HonorValues::Talent(const Player& invented, HonorRankType kind)
{
    constexpr int kMostLuck = 29;
    return invented.Level() + invented.id * static_cast<int>(kind) * 11 % kMostLuck;
}

Value HonorValues::Of(Player& player, HonorRankType kind)
{
    const TeamPowers& told = player.State<TeamPowers>();
    const auto power = [&](int own, int perLevel, int contest) {
        return Value { player.IsInvented() ? InventedPower(player, perLevel, contest) : own };
    };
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
        return power(told.book, 50, EEventType::BookPower);
    case HonorRankType::prop_power:
        return power(told.props, 40, EEventType::PropPower);
    case HonorRankType::lead_power:
        return power(told.lead, 55, EEventType::WeaponPower);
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
