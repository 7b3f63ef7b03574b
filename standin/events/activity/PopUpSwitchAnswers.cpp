/*
 * Remembers for each player which pop-ups he has switched off, and tells the client of them when
 * it is told his state and after a change. Types he has never touched aren't in the list.
 */
#include "families/PopUpSwitchAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/events/Event15Tables.h"

namespace {

/// The pop-ups that the player has ticked off, or on again.
struct PopUpSwitches {
    static constexpr auto kSavedAs = "pop-up switches";
    void Keep(Keeper& keep) { keep(hidden); }
    std::map<int, int> hidden;
};

bool IsPoster(int type)
{
    return std::ranges::any_of(
        Rules::Rows<TableEvent15ShowGift>(), [type](const auto& row) { return row.otherTypeId == type; });
}

void PushPopUpSwitches(Player& player)
{
    ActionParam::List switches;
    for (const auto& [type, hidden] : player.State<PopUpSwitches>().hidden) {
        // Stored as hidden but sent as shown, so the value is turned round here.
        switches.push_back({ { "typeId", type }, { "show", hidden < 1 } });
    }
    player.Push(5039, { { "switches", switches } });
}

}

void AddPopUpSwitchAnswers(Answers& answers)
{
    answers.Add(5038, [](Call& call) -> ActionParam {
        const int type = call.Int("typeId");
        auto& hidden = call.Who().State<PopUpSwitches>().hidden;
        const bool isFirstTick = IsPoster(type) && !hidden.contains(type); // it can only mean: not again
        // The first tick on a poster hides it whatever `isShow` says. Later ticks, and those on
        // other types, store the number as it was sent.
        hidden[type] = isFirstTick ? 1 : call.Int("isShow");
        return { { "typeId", type }, { "hidden", hidden[type] } };
    });
    answers.onTell += PushPopUpSwitches;
}
