#pragma once

#include "base/Ref.h"

#include <algorithm>
#include <vector>

/// A set of objects that implement the interface `I`. One that is gone has left it.
template <class I> class Listeners {
public:
    /// Both tell whether the set changed. A listener is also `Tracked`, as every component is.
    template <class T> bool Add(T& listener)
    {
        if (Holds(&listener)) {
            return false;
        }
        std::erase_if(_entries, [](const Entry& entry) { return !entry.life.Alive(); });
        _entries.push_back({ &listener, listener.GetLife() });
        return true;
    }
    bool Remove(const I& listener)
    {
        return std::erase_if(_entries, [&](const Entry& entry) { return entry.listener == &listener; }) > 0;
    }
    /// Listeners may come and go meanwhile.
    template <class Method, class Value> void Tell(Method method, const Value& value) const
    {
        for (const Entry& entry : std::vector(_entries)) {
            if (Holds(entry.listener)) {
                (entry.listener->*method)(value);
            }
        }
    }

private:
    struct Entry {
        I* listener;
        Life life;
    };
    bool Holds(const I* listener) const
    {
        return std::ranges::any_of(_entries, [=](const Entry& e) { return e.listener == listener && e.life.Alive(); });
    }

    std::vector<Entry> _entries;
};
