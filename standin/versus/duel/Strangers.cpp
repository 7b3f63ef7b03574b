#include "standin/versus/duel/Strangers.h"

#include "standin/Realm.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/room/UnitTables.h"
#include "tables/social/WordTables.h"

#include <nlohmann/json.hpp>

namespace {

constexpr int kFullTeam = 6; // animals
constexpr int kUnits = kFullTeam + 5;

struct Circle {
    static constexpr auto kSavedAs = "strangers";
    void Keep(Keeper& keep) { keep(known, meetings); }
    std::vector<Stranger> known;
    int meetings = 0;
};

/// Where animals hang in each shape: first the places below the left end of the top board, from the highest on.
constexpr struct Shape {
    std::array<int, kFullTeam> places;
    int left, high;
} kShapes[] = { { { 5, 1, 2, 12, 9, 8 }, 3, 3 }, { { 5, 12, 9, 8, 1, 2 }, 4, 2 }, { { 1, 2, 12, 9, 8, 5 }, 5, 1 } };

/// As many as the player hangs up, but fewer in his first duels.
int AnimalsFor(const Player& player)
{
    constexpr int kFewest = 2;
    const int own = static_cast<int>(Units::InFormation(player, Units::Animal).size());
    return std::clamp(own - player.State<DuelRecord>().EasyDuelsLeft(), kFewest, kFullTeam);
}

/// How many levels one of his animals has gained, on average.
float LevelsGained(const Player& player)
{
    const std::vector<Units::Hung> team = Units::InFormation(player, Units::Animal);
    float gained = 0;
    for (const Units::Hung& animal : team) {
        gained += static_cast<float>(animal.level - 1) / static_cast<float>(team.size());
    }
    return gained;
}

/// Who would suit the player today, still without a name and a team.
Stranger Wanted(Player& player, int animals)
{
    Realm& realm = player.realm;
    Stranger wanted;
    wanted.level = std::max(1, player.Level() + realm.Draw(-2, 1));
    constexpr int kPercentOfStep = 3;
    const int score = player.Int("score_normal");
    const int percent = realm.Draw(85, 95) + kPercentOfStep * player.State<DuelRecord>().edge;
    wanted.score = std::clamp(score + realm.Draw(-60, 60), 0, score * 6 / 5); // the client shows no higher one
    wanted.power = player.Int("maxPower") / 100 * percent;
    // The client gives six elevenths to the animals, which so have nearly the player's levels, however few they are.
    wanted.levelsGained
        = ToInt(LevelsGained(player) * static_cast<float>(kUnits * animals * percent) / (100 * kFullTeam));
    wanted.lastGrown = ServerTime::Today();
    return wanted;
}

/// Whether he is as strong as that, or can have become so since he was last seen.
bool Suits(const Stranger& known, const Stranger& wanted)
{
    const int days = wanted.lastGrown - known.lastGrown;
    return std::abs(wanted.level - known.level) <= 2 + days / 2 && wanted.power * 100 >= known.power * 85
        && wanted.power * 100 <= known.power * (115 + 2 * std::min(days, 100));
}

void Grow(Stranger& known, const Stranger& wanted)
{
    if (wanted.lastGrown > known.lastGrown) {
        known.level = std::max(known.level, wanted.level);
        known.score = std::max(known.score, wanted.score);
        known.power = std::max(known.power, wanted.power);
        known.levelsGained = std::max(known.levelsGained, wanted.levelsGained);
        known.lastGrown = wanted.lastGrown;
    }
}

/// Beginners have none of the best units.
template <class Row> bool IsFor(const Row& row, int level)
{
    constexpr int kBest = 5, kLevelForBest = 8;
    return row.id < Units::kFirstHero && row.item_id > 0 && (row.quality < kBest || level >= kLevelForBest);
}

void HangAnimals(Realm& realm, Stranger& whose, int count)
{
    constexpr int kMany = 4;
    constexpr int kFirstChoice = 4; // whoever begins can have the animals of this level
    std::vector<int> types;
    for (const DataAnimals& row : Rules::Rows<TableAnimals>()) {
        if (IsFor(row, whose.level) && row.unlock_level <= std::max(whose.level, kFirstChoice)) {
            types.push_back(static_cast<int>(row.id));
        }
    }
    const Shape& shape = kShapes[whose.shape - 1];
    std::array<int, kFullTeam> places = shape.places;
    const int below = count < kMany ? shape.high : shape.left; // a lone one would pull its boards into the clouds
    std::swap(places[0], places[static_cast<size_t>(realm.Draw(0, below - 1))]);
    std::swap(places[1], places[static_cast<size_t>(realm.Draw(shape.left, kFullTeam - 1))]); // so that it hangs even
    for (int i = 0; i < count && !types.empty(); ++i) {
        const int place = i < 2 ? i : realm.Draw(i, kFullTeam - 1);
        std::swap(places[static_cast<size_t>(i)], places[static_cast<size_t>(place)]);
        const auto type = types.begin() + realm.Draw(0, static_cast<int>(types.size()) - 1);
        whose.animals[places[static_cast<size_t>(i)]] = *type;
        types.erase(type);
    }
}

/// About every third board isn't a plain one. Only those may hang more than once.
void HangBoards(Realm& realm, Stranger& whose)
{
    constexpr int kLevelsForGroup = 5;
    std::vector<int> types;
    for (const DataBoards& row : Rules::Rows<TableBoards>()) {
        if (IsFor(row, whose.level) && row.unlock_group <= std::max(whose.level / kLevelsForGroup, 1)
            && row.id != Units::kPlainBoard) {
            types.push_back(static_cast<int>(row.id));
        }
    }
    for (const int place : Units::kBoardPlaces) {
        whose.boards[place] = Units::kPlainBoard;
        if (!types.empty() && realm.Draw(1, 3) == 1) {
            const auto type = types.begin() + realm.Draw(0, static_cast<int>(types.size()) - 1);
            whose.boards[place] = *type;
            types.erase(type);
        }
    }
}

/// Unlike that of all whom the player knows, and of another shape than the last one's.
void HangUp(Realm& realm, Stranger& whose, const Circle& circle, int animals)
{
    const auto last = std::ranges::max_element(circle.known, {}, &Stranger::lastMet);
    const auto isKnown = [&] {
        return std::ranges::any_of(circle.known,
            [&](const Stranger& other) { return other.shape == whose.shape && other.animals == whose.animals; });
    };
    constexpr int kShapeCount = std::size(kShapes), kMostAttempts = 50; // a beginner's few animals allow few teams
    whose.shape = last == circle.known.end() ? realm.Draw(1, kShapeCount)
                                             : (last->shape - 1 + realm.Draw(1, kShapeCount - 1)) % kShapeCount + 1;
    for (int attempts = 0; attempts == 0 || (isKnown() && attempts < kMostAttempts); ++attempts) {
        whose.animals.clear();
        HangAnimals(realm, whose, animals);
    }
    HangBoards(realm, whose);
}

int DrawGuild(Realm& realm)
{
    std::vector<int> weights;
    for (const DataAIGuild& row : Rules::Rows<TableAIGuild>()) {
        weights.push_back(row.rd);
    }
    const bool alone = weights.empty() || realm.Draw(1, 3) == 1;
    return alone ? 0 : static_cast<int>(Rules::Rows<TableAIGuild>()[realm.DrawByWeight(weights)].id);
}

/// Who hasn't been seen for longest makes room when all names are taken.
int FreeName(Realm& realm, Circle& circle)
{
    std::vector<int> names;
    for (const DataServerNames& row : Rules::Rows<TableServerNames>()) {
        if (std::ranges::count(circle.known, static_cast<int>(row.id), &Stranger::id) == 0) {
            names.push_back(static_cast<int>(row.id));
        }
    }
    if (names.empty()) {
        const auto longest = std::ranges::min_element(circle.known, {}, &Stranger::lastMet);
        names.push_back(longest->id);
        circle.known.erase(longest);
    }
    return names[static_cast<size_t>(realm.Draw(0, static_cast<int>(names.size()) - 1))];
}

}

std::string Stranger::Formation() const
{
    const auto range = Rules::First<TablePvPAI>(
        [this](const DataPvPAI& row) { return row.minScore <= score && score <= row.maxScore; });
    const nlohmann::json pattern = nlohmann::json::parse(range ? range->formation : "", nullptr, false);
    const int first = pattern.is_object() ? pattern.at("actorList").at(0).value("Level", 1) : 1;
    const auto list = [first](const std::map<int, int>& units) {
        nlohmann::json entries = nlohmann::json::array();
        for (const auto& [place, type] : units) {
            entries.push_back({ { "PosID", place }, { "TypeID", type }, { "Level", first }, { "Star", 0 } });
        }
        return entries;
    };
    return nlohmann::json {
        { "formationID", shape }, { "boardList", list(boards) }, { "actorList", list(animals) }
    }.dump();
}

Stranger Strangers::Meet(Player& player)
{
    constexpr int kOthersBetween = 10;
    Circle& circle = player.State<Circle>();
    const int animals = AnimalsFor(player);
    Stranger wanted = Wanted(player, animals);
    ++circle.meetings;
    Maybe<Stranger> again; // the one not seen for longest
    for (Stranger& each : circle.known) {
        const bool suits = circle.meetings - each.lastMet > kOthersBetween && std::ssize(each.animals) == animals
            && Suits(each, wanted);
        again = suits && (!again || each.lastMet < again->lastMet) ? &each : again.Get();
    }
    if (again && circle.known.size() >= Rules::Rows<TableServerNames>().size() / 2) {
        Grow(*again, wanted);
        again->lastMet = circle.meetings;
        return *again;
    }
    wanted.id = FreeName(player.realm, circle);
    wanted.guild = DrawGuild(player.realm);
    HangUp(player.realm, wanted, circle, animals);
    wanted.lastMet = circle.meetings;
    return circle.known.emplace_back(std::move(wanted));
}

void Strangers::ForgetLast(Player& player)
{
    Circle& circle = player.State<Circle>();
    for (Stranger& each : circle.known) {
        if (each.lastMet == circle.meetings) {
            each.animals.clear(); // he keeps his name, so that nobody else comes with it
        }
    }
}
