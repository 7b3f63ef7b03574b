#pragma once

#include "protocol/ActionParam.h"
#include "standin/Players.h"

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// What the server says no with. The client takes 10000 as a failure of the network and shows nothing of the reply.
struct Refusal {
    int status = 10000;
    std::string description {};
};

/// One request, and what answering it may take.
class Call {
public:
    Call(int action, const std::string& server, Dict<std::string, std::string> fields, Players& players, Player* player)
        : action(action)
        , server(server)
        , players(players)
        , _fields(std::move(fields))
        , _player(player)
    {
    }

    /// A field of the request; 0 or empty when it is missing.
    int Int(std::string_view name) const { return NumberOr(_fields.Get(name)); }
    std::string Text(std::string_view name) const { return _fields.Get(name); }
    /// A value of a service request, counted from 1; the first is the function code.
    int Value(int number) const { return Int("v_" + std::to_string(number)); }
    std::string TextValue(int number) const { return Text("v_" + std::to_string(number)); }

    /// Who asks. Refuses when nobody is logged in on the connection.
    Player& Who() const
    {
        if (!_player) {
            throw Refusal {};
        }
        return *_player;
    }
    void LogIn(Player& player) { _player = &player; }
    Player* WhoIfAny() const { return _player; }

    /// Tells the client something beside the reply; it goes out after it.
    void Push(int actionId, ActionParam values) { pushes.emplace_back(actionId, std::move(values)); }

    const int action;
    const std::string server; // its own address
    Players& players;
    std::vector<std::pair<int, ActionParam>> pushes;

private:
    Dict<std::string, std::string> _fields;
    Player* _player;
};

/// What the server answers, by action id. A family of answers is a file of its own in this folder, named
/// <Family>Answers.cpp, with a function Add<Family>Answers; it is found by itself:
///
///     void AddStageAnswers(Answers& answers)
///     {
///         answers.Add(2108, [](Call& call) -> ActionParam { return { { "stageAI", call.Int("isWin") ? 60 : 40 } }; });
///     }
///
/// The reply's fields go by the names in the message class of the action. A service says which answer it gives with
/// "function". What nobody answers is refused.
class Answers {
public:
    using Answer = std::function<ActionParam(Call&)>;

    void Add(int actionId, Answer answer) { _answers.Set(actionId, std::move(answer)); }
    /// Requests that need no more than an empty reply.
    void Accept(std::initializer_list<int> actionIds)
    {
        for (const int id : actionIds) {
            Add(id, [](Call&) { return ActionParam(); });
        }
    }
    Maybe<const Answer> Find(int actionId) const { return _answers.Find(actionId); }

private:
    Dict<int, Answer> _answers;
};
