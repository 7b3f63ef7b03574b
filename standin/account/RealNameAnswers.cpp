/*
 * Judges a real-name request by its form alone: a non-empty name with an 18-character number sets
 * the state to 1, and anything else leaves it unchanged.
 */
#include "families/RealNameAnswers.h"
#include "standin/Answers.h"

namespace {

/// Neither name nor number is kept.
ActionParam CheckRealName(Call& call)
{
    constexpr size_t kNumberLength = 18;
    Player& player = call.Who();
    if (!call.Text("name").empty() && call.Text("cid").size() == kNumberLength) {
        player.Set("centificateState", 1);
    }
    return { { "centificate_state", player.Int("centificateState") } };
}

}

void AddRealNameAnswers(Answers& answers)
{
    answers.Add(2205, CheckRealName);
    answers.Accept({ 2096 });
}
