#include "families/ElfAnswers.h"
#include "standin/Rewards.h"

namespace {

/// Elves are numbered from 1 in the order of choosing.
void RequireElf(Call& call, const std::string& field)
{
    Require(call.Int(field) >= 1 && call.Int(field) <= call.Who().Int("elvesChosen"));
}

ActionParam ChooseElf(Call& call)
{
    constexpr int kChoices = 3;
    Require(call.Int("typeID") >= 1 && call.Int("typeID") <= kChoices);
    return { { "spirit_selfincrease_id", static_cast<int>(call.Who().Add("elvesChosen", 1)) } };
}

}

/// Nothing shows an elf's level or place, so none is kept.
void AddElfAnswers(Answers& answers)
{
    answers.Add(2122, ChooseElf);
    answers.Add(2124, [](Call& call) -> ActionParam {
        RequireElf(call, "main_elf_selfincrease_id");
        return { { "is_success", 1 } };
    });
    answers.Add(2126, [](Call& call) -> ActionParam {
        RequireElf(call, "elf_selfincrease_id");
        return {};
    });
    answers.Accept({ 2120, 2125 });
}
