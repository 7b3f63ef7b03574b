#include "standin/versus/duel/Strangers.h"

#include "settings/UnitSettings.h"
#include "standin/Realm.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/social/WordTables.h"

namespace {

struct Circle {
    static constexpr auto kSavedAs = "duel opponents";
    void Keep(Keeper& keep) { keep(known, meetings); }
    std::vector<Stranger> known;
    int meetings = 0;
};

constexpr int kUnits = 11; // six animals and five boards
constexpr int kMostLevelsGained = kUnits * (GameDefines::ItemHighestLevel - 1);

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

/// Nobody has a higher one than players can reach.
int LevelUpTo(int level) { return std::clamp(level, 1, static_cast<int>(Rules::Rows<TableExp>().back().id)); }

/// Who would suit the player today, still without a name.
Stranger Wanted(Player& player)
{
    Realm& realm = player.realm;
    Stranger wanted;
    wanted.level = LevelUpTo(player.Level() + realm.Draw(-2, 1));
    constexpr int kPercentOfStep = 3;
    const int score = player.Int("score_normal");
    const int percent = realm.Draw(85, 95) + kPercentOfStep * player.State<DuelRecord>().edge;
    wanted.score = std::clamp(score + realm.Draw(-60, 60), 0, score * 6 / 5); // the client shows no higher one
    wanted.power = player.Int("maxPower") / 100 * percent;
    wanted.levelsGained
        = std::min(ToInt(LevelsGained(player) * static_cast<float>(kUnits * percent) / 100), kMostLevelsGained);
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
        known.level = LevelUpTo(std::max(known.level, wanted.level));
        known.score = std::max(known.score, wanted.score);
        known.power = std::max(known.power, wanted.power);
        known.levelsGained = std::min(std::max(known.levelsGained, wanted.levelsGained), kMostLevelsGained);
        known.lastGrown = wanted.lastGrown;
    }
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

Stranger Strangers::Meet(Player& player)
{
    constexpr int kOthersBetween = 10;
    Circle& circle = player.State<Circle>();
    Stranger wanted = Wanted(player);
    ++circle.meetings;
    Maybe<Stranger> again; // the one not seen for longest
    for (Stranger& each : circle.known) {
        const bool suits = circle.meetings - each.lastMet > kOthersBetween && Suits(each, wanted);
        again = suits && (!again || each.lastMet < again->lastMet) ? &each : again.Get();
    }
    if (again && circle.known.size() >= Rules::Rows<TableServerNames>().size() / 2) {
        Grow(*again, wanted);
        again->lastMet = circle.meetings;
        return *again;
    }
    wanted.id = FreeName(player.realm, circle);
    wanted.lastMet = circle.meetings;
    return circle.known.emplace_back(std::move(wanted));
}
