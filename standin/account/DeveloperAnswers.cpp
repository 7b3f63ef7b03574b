#include "families/DeveloperAnswers.h"
#include "standin/Rewards.h"

// The developers' panel helps only a client of this same program: a server for friends gives nothing away.

namespace {

/// "player;word;amount". Of all the words this server knows those for diamonds.
ActionParam ObeyDeveloper(Call& call)
{
    Player& player = call.Who();
    const std::vector<std::string> parts = Text::Split(call.Text("str_gm_command"), ";");
    const bool obeys = call.connection.trusted && parts.size() == 3 && NumberOr(parts[0]) == player.id
        && (parts[1] == "diamondadd" || parts[1] == "purchase") && NumberOr(parts[2]) > 0;
    if (obeys) {
        Rewards::Give(player, { { Rewards::kPaidDiamonds, NumberOr(parts[2]) } });
    }
    return { { "gm_result", obeys } };
}

ActionParam GrantDeveloperExp(Call& call)
{
    Player& player = call.Who();
    if (const int exp = call.Int("add_exp"); call.connection.trusted && exp > 0) {
        Rewards::Give(player, { { Rewards::kExperience, exp } });
    }
    return { { "exp", player.Number("exp") } };
}

}

void AddDeveloperAnswers(Answers& answers)
{
    answers.Add(2000, ObeyDeveloper);
    answers.Add(2045, GrantDeveloperExp);
}
