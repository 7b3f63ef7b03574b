#pragma once

#include "core/EventManager.h"
#include "engine/object/Node.h"

/// A part of the battle screen with its own state. It sits on the screen's node, which opens and closes it.
class BattleDisplay : public Component {
public:
    virtual void Open() = 0;
    virtual void Close();

protected:
    /// By its path from the screen. Throws when there is none.
    Node& Child(std::string_view path) const;
    void Click(Node& node, Callback<> action);
    /// Until the screen closes.
    template <auto Method> void Listen(EventID id)
    {
        using Display = typename detail::MethodClass<decltype(Method)>::Type;
        _listeners.emplace_back(id, EventCallBack::Of<Method>(static_cast<Display*>(this)));
        EventManager::Instance().RegisterEvent(id, _listeners.back().second);
    }

private:
    std::vector<std::pair<EventID, EventCallBack>> _listeners;
};

/// Gives the screen one of each.
void AddBattleDisplays(Node& screen);
