#include "families/PopUpSwitchAnswers.h"
#include "standin/Rewards.h"

namespace {

/// The pop-ups that the player has ticked off, or on again.
struct PopUpSwitches {
    static constexpr auto kSavedAs = "pop-up switches";
    void Keep(Keeper& keep) { keep(hidden); }
    std::map<int, int> hidden;
};

void PushPopUpSwitches(Player& player)
{
    ActionParam::List switches;
    for (const auto& [type, hidden] : player.State<PopUpSwitches>().hidden) {
        switches.push_back({ { "typeId", type }, { "show", hidden < 1 } });
    }
    player.Push(5039, { { "switches", switches } });
}

}

void AddPopUpSwitchAnswers(Answers& answers)
{
    answers.onAnswered[5038] +=
        [](Call& call) { call.Who().State<PopUpSwitches>().hidden[call.Int("typeId")] = call.Int("isShow"); };
    answers.onLogin += PushPopUpSwitches;
}
