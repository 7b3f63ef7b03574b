/*
 * Delivers events to registered listeners, either inside SendEvent when asked to be immediate or
 * from a queue that Update walks once a frame. Notify calls the lasting listeners of an event
 * first, then its one-shot ones, and then forgets the latter. The seconds tick takes another path:
 * SendEvent puts its listeners in line, and Update, after the queued events, runs a slice of that
 * line. A std::exception from a listener is logged, so the listeners after it still get their
 * turn.
 */
#include "core/EventManager.h"

#include "core/Ticking.h"

#include <algorithm>
#include <utility>

namespace {

bool ticking = false;

template <class List> void RemoveFirst(List& list, const EventCallBack& func)
{
    const auto found = std::find(list.begin(), list.end(), func);
    if (found != list.end()) {
        list.erase(found);
    }
}

void RemoveGone(std::vector<EventCallBack>& listeners)
{
    std::erase_if(listeners, [](const EventCallBack& listener) { return !listener; });
}

}

// The former value is kept, so that when guards nest, the inner one's end restores true and only
// the outermost turns the flag off.
Ticking::Ticking()
    : _outer(std::exchange(ticking, true))
{
}
Ticking::~Ticking() { ticking = _outer; }

bool IsTicking() { return ticking; }

void EventManager::RegisterEvent(EventID id, EventCallBack func, bool oneShot)
{
    if (id == EID_SecondTicking) {
        ticking_list.push_back(std::move(func));
        return;
    }
    Listeners& listeners = (oneShot ? callback_oneshot_dic : callback_dic)[id];
    RemoveFirst(listeners, func);
    listeners.push_back(std::move(func));
}

void EventManager::UnregisterEvent(EventID id, const EventCallBack& func, bool oneShot)
{
    if (id == EID_SecondTicking) {
        RemoveFirst(ticking_list, func);
        // The listener may already be in line for this second's tick; without this it would still
        // be called after it was unregistered.
        RemoveFirst(do_ticking_fun_list, func);
        return;
    }
    auto& events = oneShot ? callback_oneshot_dic : callback_dic;
    if (const Maybe<Listeners> listeners = events.Find(id)) {
        RemoveFirst(*listeners, func);
        if (listeners->empty()) {
            events.Remove(id);
        }
    }
}

void EventManager::UnregisterAll(EventID id)
{
    if (id == EID_SecondTicking) {
        ticking_list.clear();
    } else {
        callback_dic.Remove(id);
    }
}

void EventManager::SendEvent(EventID id, Ptr<EventParam> param, bool immediately)
{
    if (id == EID_SecondTicking) {
        RemoveGone(ticking_list);
        for (const EventCallBack& listener : ticking_list) {
            // A listener still waiting from the last tick keeps its place and isn't lined up
            // twice, so a slow stretch can't pile up calls.
            if (std::find(do_ticking_fun_list.begin(), do_ticking_fun_list.end(), listener)
                == do_ticking_fun_list.end()) {
                do_ticking_fun_list.push_back(listener);
            }
        }
    } else if (immediately) {
        Notify(id, param);
    } else {
        eInfotList.push_back({ id, std::move(param) });
    }
}

void EventManager::Notify(EventID id, const Ptr<EventParam>& param)
{
    // Who is called is settled when a list's turn begins, whatever its listeners then change.
    const auto run = [&](Dict<int, Listeners>& events) {
        if (const Maybe<Listeners> registered = events.Find(id)) {
            RemoveGone(*registered);
            for (const EventCallBack& listener : Listeners(*registered)) {
                try {
                    listener(param);
                } catch (const std::exception& error) {
                    Log::Error("Excute Event CallBack Error: {0},{1}", EventName(id), error.what());
                }
            }
        }
    };
    run(callback_dic);
    run(callback_oneshot_dic);
    callback_oneshot_dic.Remove(id);
}

void EventManager::Update()
{
    // Events that listeners send meanwhile are delivered in the same walk.
    for (size_t i = 0; i < eInfotList.size(); ++i) {
        // A copy, because a listener that sends an event may make the vector grow and move its
        // elements.
        const EventInfo info = eInfotList[i];
        Notify(info.eventId, info.param);
    }
    eInfotList.clear();
    RunTicks();
}

void EventManager::RunTicks()
{
    // With 30 listeners a frame runs 30 / 12 + 1 = 3 of them, so the line is empty after 10
    // frames. The added 1 keeps it moving when there are fewer than 12.
    const size_t slice = ticking_list.size() / 12 + 1;
    for (size_t i = 0; i < slice && !do_ticking_fun_list.empty(); ++i) {
        // Copied and taken off before the call, since the listener may change the line, and one
        // that throws isn't run again.
        const EventCallBack listener = do_ticking_fun_list.front();
        do_ticking_fun_list.pop_front();
        const Ticking now;
        try {
            listener(nullptr);
        } catch (const std::exception& error) {
            Log::Error("Ticking报错:{0}", error.what());
        }
    }
}

size_t EventManager::ListenerCount() const
{
    const auto alive = [](const Listeners& listeners) {
        return static_cast<size_t>(
            std::count_if(listeners.begin(), listeners.end(), [](const auto& l) { return bool(l); }));
    };
    size_t count = alive(ticking_list);
    for (const auto* events : { &callback_dic, &callback_oneshot_dic }) {
        for (const auto& [id, listeners] : *events) {
            count += alive(listeners);
        }
    }
    return count;
}
