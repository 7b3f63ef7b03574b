/*
 * Fills the table of message kinds once, on first use, and makes message objects from it by action
 * id.
 */
#include "protocol/ActionFactory.h"

#include "families/AllMessages.h"
#include "net/GameAction.h"

ActionFactory::ActionFactory() { AddAllMessages(*this); }

Ptr<GameAction> ActionFactory::Create(int actionId)
{
    ActionFactory& factory = Instance();
    const ActionKind kind = factory._kinds.Get(actionId);
    const Ptr<GameAction> action(kind.make ? std::shared_ptr<GameAction>(kind.make(actionId)) : nullptr);
    // The new object replaces the earlier one of this id, so `GetAction` gives the latest.
    factory._current.Set(actionId, action);
    return action;
}

Ptr<GameAction> ActionFactory::GetAction(int actionId) { return *Instance()._current.Find(actionId); }
