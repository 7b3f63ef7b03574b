#include "families/FormationAnswers.h"
#include "standin/Answers.h"

void AddFormationAnswers(Answers& answers)
{
    answers.Add(2003, [](Call& call) -> ActionParam {
        Player& player = call.Who();
        for (const char* name : { "formation_info_str1", "formation_info_str2", "formation_info_str3" }) {
            player.Set(name, call.Text(name));
        }
        player.Set("formation_id", call.Int("formation_id"));
        player.Set("maxPower", std::max<int64_t>(player.Number("maxPower"), call.Int("power")));
        return {};
    });
    answers.Add(2132, [](Call& call) -> ActionParam {
        call.Who().Set("other_mode_random_formation", call.Text("formation_str"));
        return {};
    });
}
