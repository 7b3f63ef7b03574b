/*
 * Keeps a player's progress through the stages: the best score of each, the one chosen for hanging
 * up, and the experience and gold of a finished battle. StageEnd stores the result through
 * Remember, and Stages later tells that same list.
 */
#include "protocol/FieldCodec.h"
#include "standin/Answers.h"
#include "standin/Families.h"

namespace {

/// "111" becomes "1,1,1": which of the three stars were earned.
std::string Stars(int score) { return Format("{0},{1},{2}", score / 100 % 10, score / 10 % 10, score % 10); }

ActionParam Stages(Call& call)
{
    Player& player = call.Who();
    // Without a positive id the request only asks: the earlier choice and its start time stay.
    if (const int chosen = call.Int("hangUpStageID"); chosen > 0) {
        player.Set("hangUpStage", chosen);
        player.Set("hangUpStart", DateTime::UtcNow().Ticks());
    }
    // Stays empty until a stage has been chosen, and then holds that single entry.
    ActionParam::List hangUps;
    if (const int64_t stage = player.Number("hangUpStage"); stage > 0) {
        hangUps.push_back({ { "StageID", stage }, { "StartTime", player.Number("hangUpStart") } });
    }
    return { { "Children_1", player.List("stages") }, { "Children_2", hangUps } };
}

/// Keeps the best result of a stage.
void Remember(Player& player, int stage, int score)
{
    // This is a copy, so changes reach the player only through the Set at the end.
    ActionParam::List stages = player.List("stages");
    const auto known = std::find_if(stages.begin(), stages.end(),
        [&](const ActionParam& entry) { return FieldCodec::ToNumber<int>(entry.Find("stage_id")) == stage; });
    // A stage new to the list is kept whatever its score. A known one changes only for a higher
    // number: 110 replaces 101, but 11 doesn't.
    if (known == stages.end()) {
        stages.push_back({ { "stage_id", stage }, { "score", score }, { "stars", Stars(score) } });
    } else if (FieldCodec::ToNumber<int>(known->Find("score")) < score) {
        known->Set("score", score);
        known->Set("stars", Stars(score));
    }
    player.Set("stages", std::move(stages));
}

ActionParam StageEnd(Call& call)
{
    constexpr int kMostGold = 10'000; // of one battle
    constexpr int kGold = 80001; // as an item
    Player& player = call.Who();
    Remember(player, call.Int("stage_id"), call.Int("score"));
    // The client names the amount, so it is bounded: 25000 counts as 10000 and -5 as 0. Experience
    // has the same bounds below.
    const int gold = std::clamp(call.Int("money"), 0, kMostGold);
    // The first two values are new totals, while the list tells what this battle brought.
    return { { "exp", player.Add("exp", std::clamp(call.Int("exp"), 0, kMostGold)) },
        { "money", player.Add("money_info", gold) },
        { "Children_1", ActionParam::List { { { "itemId", kGold }, { "itemCount", gold } } } } };
}

}

void AddStageAnswers(Answers& answers)
{
    answers.Add(2034, Stages);
    answers.Add(2035, StageEnd);
    answers.Add(2108, [](Call& call) -> ActionParam {
        constexpr int kStep = 2;
        // A win raises the value by 2 and a loss lowers it by 2.
        return { { "stageAI", call.Who().Add("stage_AI_IQ", call.Int("isWin") ? kStep : -kStep) } };
    });
    answers.Add(2198, [](Call& call) -> ActionParam {
        return { { "WeeklyRewardStageID", call.Who().Number("WeeklyRewardStageID") } };
    });
    answers.Accept({ 2192, 2196, 2616, 2216 });
}
