#include "families/FormationAnswers.h"
#include "standin/Answers.h"
#include "standin/room/TeamPowers.h"
#include "standin/versus/duel/FriendlyTeams.h"

void AddFormationAnswers(Answers& answers)
{
    answers.Add(2003, [](Call& call) -> ActionParam {
        constexpr int kMostTold = 10'000'000;
        Player& player = call.Who();
        for (const char* name : { "formation_info_str1", "formation_info_str2", "formation_info_str3" }) {
            player.Set(name, call.Text(name));
        }
        player.Set("formation_id", call.Int("formation_id"));
        player.Set("power", call.Int("power"));
        for (const auto& [name, field] : TeamPowers::kTold) {
            player.State<TeamPowers>().*field = std::clamp(call.Int(name), 0, kMostTold);
        }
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
