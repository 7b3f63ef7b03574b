/*
 * Delivers a value to the one receiver registered under a class. Call packs both into an event,
 * and Callback, subscribed by Initialize, finds the receiver when the event arrives.
 */
#include "core/ActionEventManager.h"

#include "core/EventManager.h"
#include "core/events/App.h"

void ActionEventManager::Initialize()
{
    // Dropping comes first, so that the callback is bound to the new instance and not to the one
    // thrown away.
    Drop();
    EventManager::Instance().RegisterEvent(
        EID_ActionEventManager, EventCallBack::Of<&ActionEventManager::Callback>(&Instance()));
}

void ActionEventManager::Destroy()
{
    Instance().mActions.Clear();
    EventManager::Instance().UnregisterEvent(
        EID_ActionEventManager, EventCallBack::Of<&ActionEventManager::Callback>(&Instance()));
}

bool ActionEventManager::Regist(IActionEvent& action)
{
    // The lookup adds an empty entry for a new class, which is filled below. An entry whose Ref is
    // empty counts as free.
    Ref<IActionEvent>& receiver = Instance().mActions[typeid(action)];
    if (receiver) {
        Log::Error("已注册相同的接口：{0}", typeid(action).name());
        return false;
    }
    receiver = action;
    return true;
}

bool ActionEventManager::Remove(const IActionEvent& action)
{
    if (!Instance().mActions.Remove(typeid(action))) {
        Log::Error("无法注销，因为接口未注册：{0}", typeid(action).name());
        return false;
    }
    return true;
}

void ActionEventManager::Call(const IActionEvent& key, std::any value)
{
    auto action = MakePtr<Action>();
    // Gives the object's actual class, not the interface; key serves for nothing else.
    action->Guid = typeid(key);
    action->Value = std::move(value);
    EventManager::Instance().SendEvent(EID_ActionEventManager, action);
}

void ActionEventManager::Callback(Maybe<EventParam> param)
{
    const auto action = param.As<Action>();
    (*mActions.Find(action->Guid))->ActionEventCallback(action->Value);
}
