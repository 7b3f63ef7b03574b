/*
 * Takes in the teams that a client sends. Request 2003 passes three formations through AsOwned,
 * which lowers their units to what the player owns, stores them with the told powers and answers
 * with the player's values. Request 2132 stores a single formation text, with the player or
 * through FriendlyTeams depending on its type, and echoes it.
 */
#include "families/FormationAnswers.h"
#include "base/Json.h"
#include "standin/Answers.h"
#include "standin/room/TeamPowers.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/FriendlyTeams.h"

#include <nlohmann/json.hpp>

namespace {

/// Others fight this formation: none of its units is better than the one that he owns.
std::string AsOwned(Player& player, const std::string& text)
{
    auto formation = ReadJson<nlohmann::ordered_json>(text);
    if (!formation.is_object()) {
        return {};
    }
    const struct {
        const char* name;
        Units::Kind kind;
    } lists[] = { { "actorList", Units::Animal }, { "boardList", Units::Board } };
    for (const auto& list : lists) {
        for (auto& unit : formation[list.name]) {
            const Maybe<ActionParam> owned = Units::FindInEitherForm(player, list.kind, unit.value("TypeID", 0));
            // A claimed level 30 on a unit owned at 12 becomes 12, while a claimed 5 stays 5. A
            // unit that he lacks fights at level 1 and star 0 at most.
            unit["Level"] = std::min(unit.value("Level", 0), owned ? NumberOf(*owned, "level") : 1);
            unit["Star"] = std::min(unit.value("Star", 0), owned ? NumberOf(*owned, "star") : 0);
        }
    }
    return formation.dump();
}

}

void AddFormationAnswers(Answers& answers)
{
    answers.Add(2003, [](Call& call) -> ActionParam {
        constexpr int kMostTold = 10'000'000;
        Player& player = call.Who();
        for (const char* name : { "formation_info_str1", "formation_info_str2", "formation_info_str3" }) {
            player.Set(name, AsOwned(player, call.Text(name)));
        }
        player.Set("formation_id", call.Int("formation_id"));
        player.Set("power", call.Int("power"));
        // The table pairs a request's name with a member of TeamPowers, so a further power needs a
        // row there and no change here.
        for (const auto& [name, field] : TeamPowers::kTold) {
            player.State<TeamPowers>().*field = std::clamp(call.Int(name), 0, kMostTold);
        }
        // The highest power only rises: 900 before and 850 now leaves 900.
        player.Set("maxPower", std::max(player.Int("maxPower"), player.Power()));
        return player.Values();
    });
    answers.Add(2132, [](Call& call) -> ActionParam {
        constexpr int kArcade = 1;
        const std::string formation = call.Text("formation_str");
        if (call.Int("type") == kArcade) {
            call.Who().Set("other_mode_random_formation", formation);
        } else {
            FriendlyTeams::Take(call.Who(), formation);
        }
        return { { "type", call.Int("type") }, { "formation_str", formation } };
    });
}
