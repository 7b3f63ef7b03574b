/*
 * Ties guards to the requests they cause, through one shared record of the guard now sending and a
 * list of requests under way. `Send` marks its guard while the function runs; `OnSent`, called
 * meanwhile, enters a request under that guard, and `OnEnded` strikes it off and hands back its
 * failure callback. Whether a guard is busy is looked up in that list.
 */
#include "net/RequestGuard.h"

#include "core/Manager.h"

namespace {

struct GuardedRequest {
    Ref<RequestGuard> guard;
    Callback<> onFailed;
    const GameAction* action = nullptr; // only compared
    bool onBattleLine = false;
};

struct GuardedRequests : Singleton<GuardedRequests> {
    GuardedRequest sending; // while a guard's function runs
    std::vector<GuardedRequest> underWay;
};

/// Makes a guard the one that sends, for as long as it lives.
class Sending {
public:
    // Guarded sends may nest: the outer guard is put aside here and put back by the destructor, so
    // its later requests are still entered under it.
    explicit Sending(GuardedRequest request)
        : _outer(std::exchange(GuardedRequests::Instance().sending, std::move(request)))
    {
    }
    ~Sending() { GuardedRequests::Instance().sending = std::move(_outer); }

private:
    GuardedRequest _outer;
};

}

bool RequestGuard::Send(const Callback<>& request, Callback<> onFailed)
{
    if (Busy()) {
        return false;
    }
    const Ref<RequestGuard> self(this); // sending may close its screen
    const Sending sending({ self, Callback<>(this, [onFailed = std::move(onFailed)] { onFailed(); }) });
    request();
    // The function may send nothing or destroy the guard, so `self` is tested before `Busy` is
    // called on it.
    return self && Busy();
}

bool RequestGuard::Busy() const
{
    return std::ranges::any_of(
        GuardedRequests::Instance().underWay, [this](const GuardedRequest& each) { return each.guard.Get() == this; });
}

void RequestGuard::Release()
{
    std::erase_if(
        GuardedRequests::Instance().underWay, [this](const GuardedRequest& each) { return each.guard.Get() == this; });
}

void RequestGuard::ReleaseAll() { GuardedRequests::Instance().underWay.clear(); }

void RequestGuard::OnSent(const GameAction& action, bool onBattleLine)
{
    GuardedRequests& all = GuardedRequests::Instance();
    if (all.sending.guard) {
        all.underWay.push_back({ all.sending.guard, all.sending.onFailed, &action, onBattleLine });
    }
}

Callback<> RequestGuard::OnEnded(const GameAction& action)
{
    auto& underWay = GuardedRequests::Instance().underWay;
    const auto found = std::ranges::find(underWay, &action, &GuardedRequest::action);
    if (found == underWay.end()) {
        return {};
    }
    Callback<> onFailed = std::move(found->onFailed);
    underWay.erase(found);
    return onFailed;
}

void RequestGuard::OnLineDropped(bool battleLine)
{
    // Goes through a copy, as `OnEnded` erases from the list and a callback may send anew. What an
    // earlier callback has released is no longer found, so its own callback doesn't run.
    for (const GuardedRequest& request : std::vector(GuardedRequests::Instance().underWay)) {
        if (request.onBattleLine == battleLine) {
            Guarded("Lost request", OnEnded(*request.action));
        }
    }
}
