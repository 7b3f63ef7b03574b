#include "families/ElfAnswers.h"
#include "standin/Rewards.h"

void AddElfAnswers(Answers& answers)
{
    answers.Add(2122, [](Call& call) -> ActionParam {
        constexpr int kChoices = 3;
        Require(call.Int("typeID") >= 1 && call.Int("typeID") <= kChoices);
        return { { "spirit_selfincrease_id", static_cast<int>(call.Who().Add("elvesChosen", 1)) } };
    });
}
