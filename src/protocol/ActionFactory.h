#pragma once

#include "core/Manager.h"
#include "net/Forward.h"
#include "net/Wire.h"

#include <memory>

/// What is known of an action id.
struct ActionKind {
    std::unique_ptr<GameAction> (*make)(int actionId) = nullptr;
    Wire::Fields request {}, reply {};
    Wire::Answers replies {}; // of a service
};

/// Makes the message objects and remembers the latest of each action id: what the server sends unasked goes to it, and
/// to the callbacks that were added to it.
class ActionFactory : public Singleton<ActionFactory> {
public:
    ActionFactory();

    /// A new object, now the current one of its id; nothing when no message class has the id.
    static Ptr<GameAction> Create(int actionId);
    static bool HasAction(int actionId) { return Instance()._current.Contains(actionId); }
    /// Throws `Missing` when none was created.
    static Ptr<GameAction> GetAction(int actionId);

    /// Classes added later take the place of earlier ones.
    template <class... Actions> void Add() { (Add(Actions::kActionId, KindOf<Actions>()), ...); }
    void Add(int actionId, const ActionKind& kind) { _kinds.Set(actionId, kind); }
    const Dict<int, ActionKind>& Kinds() const { return _kinds; }

private:
    template <class Action> static ActionKind KindOf()
    {
        const auto make = [](int) -> std::unique_ptr<GameAction> { return std::make_unique<Action>(); };
        return { make, Action::Request, Action::Reply, Action::Replies };
    }

    Dict<int, ActionKind> _kinds;
    Dict<int, Ptr<GameAction>> _current;
};
