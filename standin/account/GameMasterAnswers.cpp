/*
 * Gives a marked account a fixed amount of experience, gold, stamina or diamonds when its player
 * orders it by a word. The order shares its action with the developers' panel, and the number of
 * its parts decides whether it is handled here. Marked players are also pushed their mark when
 * their state is told.
 */
#include "families/GameMasterAnswers.h"
#include "standin/Rewards.h"

namespace {

constexpr int kGameMasterOrder = 2000, kGameMasterMark = 6017;

/// The buttons of the game master's strip.
struct GameMasterGrant {
    std::string_view word;
    int item, count;
};
constexpr GameMasterGrant kGameMasterGrants[]
    = { { "level", Rewards::kExperience, 3000 }, { "money", Rewards::kGold, 100000 }, { "vit", Rewards::kStamina, 120 },
          { "diamond", Rewards::kPaidDiamonds, 1000 } };

bool IsGameMaster(const Player& player) { return player.Int("gameMaster") > 0; }

std::vector<std::string> PartsOfOrder(Call& call) { return Text::Split(call.Text("str_gm_command"), ";"); }

/// "word;player"; the developers' panel sends three parts.
bool IsFromStrip(Call& call) { return PartsOfOrder(call).size() == 2; }

/// Nothing happens for another word, another player or an account without the mark.
ActionParam ObeyGameMaster(Call& call)
{
    Player& player = call.Who();
    // Both parts are there, because IsFromStrip accepts only orders of exactly two.
    const std::vector<std::string> parts = PartsOfOrder(call);
    const auto grant = std::ranges::find(kGameMasterGrants, parts[0], &GameMasterGrant::word);
    // The order must name its own sender: "diamond;7" brings player 7 1000 paid diamonds, and
    // brings nothing when player 8 sends it.
    const bool obeyed = IsGameMaster(player) && grant != std::end(kGameMasterGrants) && NumberOr(parts[1]) == player.id;
    if (obeyed) {
        Rewards::Give(player, { { grant->item, grant->count } });
    }
    return { { "gm_result", obeyed ? 1 : 0 } };
}

}

void AddGameMasterAnswers(Answers& answers)
{
    answers.AddWhen(kGameMasterOrder, IsFromStrip, ObeyGameMaster);
    answers.onTell += [](Player& player) {
        if (IsGameMaster(player)) {
            player.Push(kGameMasterMark, { { "onekeyUnload", 1 } });
        }
    };
}
