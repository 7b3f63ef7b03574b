#pragma once

#include "base/Callback.h"
#include "base/Dict.h"
#include "core/EventParam.h"
#include "core/Forward.h"
#include "core/Manager.h"

#include <deque>
#include <string_view>
#include <vector>

/// A listener: `EventCallBack::Of<&Class::Method>(this)`. Two of the same object and method are the same listener. The
/// method takes a `Maybe<EventParam>` or nothing.
using EventCallBack = Callback<Maybe<EventParam>>;

/// What happens is told by events, each a constant with a fixed number: most stand by subject in core/events, one that
/// a single feature knows stands in a header of that feature.
std::string_view EventName(EventID id);

inline constexpr EventID EID_SecondTicking { 4 };
inline constexpr EventID EID_End { 451 }; // no event

/// The process-wide event bus. Senders and listeners don't know each other.
///
/// An event is delivered in the bus's frame step. The once-a-second tick is special: its listeners take their turns
/// spread over the following frames, so that the countdowns of all open screens don't run in one.
class EventManager : public SystemBasis<EventManager> {
public:
    /// Registering again moves the listener to the end of the order.
    void RegisterEvent(EventID id, EventCallBack func, bool oneShot = false);
    void UnregisterEvent(EventID id, const EventCallBack& func, bool oneShot = false);
    void UnregisterAll(EventID id);
    void SendEvent(EventID id, Ptr<EventParam> param = nullptr, bool immediately = false);

    void Update() override;

    /// How many listeners are registered, ticking ones included; those whose owner is gone don't count.
    size_t ListenerCount() const;

private:
    using Listeners = std::vector<EventCallBack>;
    struct EventInfo {
        EventID eventId;
        Ptr<EventParam> param;
    };

    void Notify(EventID id, const Ptr<EventParam>& param);
    void RunTicks();

    Dict<int, Listeners> callback_dic;
    Dict<int, Listeners> callback_oneshot_dic;
    Listeners ticking_list;
    std::vector<EventInfo> eInfotList;
    std::deque<EventCallBack> do_ticking_fun_list;
};
