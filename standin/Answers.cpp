/*
 * Collects what the families answer, by action id, and picks the answer for a call. Answers with a
 * test are asked first, then the usual one, then the empty reply of an accepted id.
 */
#include "standin/Answers.h"

#include "families/AllAnswers.h"

Answers Answers::OfAllFamilies()
{
    Answers answers;
    AddAllAnswers(answers);
    return answers;
}

void Answers::Add(int actionId, Answer answer)
{
    // The newer answer replaces the older, which is then only reported.
    if (std::exchange(_answers[actionId].usual, std::move(answer))) {
        Log::Error("Stand-in: two families answer {0}", actionId);
    }
}

void Answers::Add(int actionId, int function, Answer answer)
{
    // Added with a test, so it goes before the action's usual answer.
    AddWhen(
        actionId, [=](Call& call) { return call.Value(1) == function; },
        [function, answer = std::move(answer)](Call& call) {
            ActionParam reply = answer(call);
            if (!reply.Contains("function")) {
                reply.Set("function", function);
            }
            return reply;
        });
}

void Answers::AddWhen(int actionId, Test test, Answer answer)
{
    _answers[actionId].special.emplace_back(std::move(test), std::move(answer));
}

void Answers::Accept(std::initializer_list<int> actionIds)
{
    for (const int id : actionIds) {
        _answers[id].accepted = true;
    }
}

Maybe<const Answers::Answer> Answers::Find(Call& call) const
{
    // Static, because the result may point to it after the return.
    static const Answer kEmpty = [](Call&) { return ActionParam(); };
    const Maybe<const Choices> choices = _answers.Find(call.action);
    if (!choices) {
        return nullptr;
    }
    // The first test that accepts wins, in the order of adding.
    for (const auto& [test, answer] : choices->special) {
        if (test(call)) {
            return answer;
        }
    }
    return choices->usual ? &choices->usual : choices->accepted ? &kEmpty : nullptr;
}

void Answers::TellState(Player& player) const
{
    if (player.IsOnline()) {
        onTell.Tell(player);
        onTellOpen.Tell(player);
    }
}

void Answers::ResetDaily(std::vector<std::string> names)
{
    // The listener owns the names, as it outlives this call.
    onNewDay += [names = std::move(names)](Player& player) {
        for (const std::string& name : names) {
            player.Set(name, 0);
        }
    };
}
