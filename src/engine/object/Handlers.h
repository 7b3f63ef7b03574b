#pragma once

#include "base/Callback.h"
#include "base/Log.h"

#include <algorithm>
#include <vector>

/// The handlers that others put on an object. They run in order, each only while its owner lives; what one throws is
/// logged and the next one runs. They may change the list meanwhile: that counts from the next time on.
template <class... Args> class Handlers {
public:
    using Handler = Callback<Args...>;

    /// In place of all others.
    void Set(Handler handler)
    {
        _entries.clear();
        Add(std::move(handler));
    }
    /// Adding its equal again changes nothing.
    void Add(Handler handler) { Put(std::move(handler), false); }
    /// Runs one time and is forgotten then.
    void AddOnce(Handler handler) { Put(std::move(handler), true); }
    void Remove(const Handler& handler)
    {
        std::erase_if(_entries, [&](const Entry& entry) { return entry.handler == handler; });
    }
    void Clear() { _entries.clear(); }
    /// Whether somebody would be called.
    explicit operator bool() const
    {
        return std::any_of(_entries.begin(), _entries.end(), [](const Entry& entry) { return bool(entry.handler); });
    }

    void operator()(Args... args)
    {
        if (_entries.empty()) {
            return;
        }
        const std::vector<Entry> due = _entries; // a handler may destroy the object that holds this list
        std::erase_if(_entries, [](const Entry& entry) { return entry.once || !entry.handler; });
        for (const Entry& entry : due) {
            Guarded("Handler", [&] { entry.handler(args...); });
        }
    }

private:
    struct Entry {
        Handler handler;
        bool once;
    };
    void Put(Handler handler, bool once)
    {
        const auto same = [&](const Entry& entry) { return entry.handler == handler; };
        if (handler && std::none_of(_entries.begin(), _entries.end(), same)) {
            _entries.push_back({ std::move(handler), once });
        }
    }

    std::vector<Entry> _entries;
};
