#pragma once

#include "base/Dict.h"
#include "core/EventParam.h"
#include "core/Manager.h"

#include <any>
#include <typeindex>

/// A receiver that is addressed by its class.
class IActionEvent : public Tracked {
public:
    virtual void ActionEventCallback(const std::any& value) = 0;

protected:
    ~IActionEvent() = default;
};

/// Calls the one registered object of a class, over the event bus, without knowing it.
class ActionEventManager : public Singleton<ActionEventManager> {
public:
    struct Action : EventParam {
        std::type_index Guid = typeid(void); // the receiver's class
        std::any Value;
    };

    /// Starts afresh, without receivers.
    static void Initialize();
    static void Destroy();
    static ActionEventManager& GetInstance() { return Instance(); }

    /// False, with a log line, when an object of the same class is registered.
    static bool Regist(IActionEvent& action);
    /// Removes the object of that class, whichever it is. False, with a log line, when there is none.
    static bool Remove(const IActionEvent& action);
    /// The receiver is looked up when the event is delivered.
    static void Call(const IActionEvent& key, std::any value);

private:
    void Callback(Maybe<EventParam> param);

    Dict<std::type_index, Ref<IActionEvent>> mActions;
};
