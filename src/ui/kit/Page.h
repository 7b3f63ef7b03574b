#pragma once

#include "core/EventManager.h"
#include "net/RequestGuard.h"
#include "ui/kit/View.h"

/// A part of a screen with state and listeners of its own: a tab's page, a pop-up, a side panel. It sits on its node
/// and is shown while that is active; its listeners, its request and the routines of `Start` end when it is hidden,
/// also by a screen that covers it.
class Page : public Component {
public:
    /// Draws all of it from the player's data: after `OnShow`, and at the events of `RefreshOn`.
    virtual void Refresh() { }
    void Show() { GetNode().SetActive(true); }
    void Hide() { GetNode().SetActive(false); }

    void OnCreate() final { Initialize(); }
    void OnEnable() final;
    void OnDisable() final;

protected:
    /// Once, before it is first shown: binds clicks.
    virtual void Initialize() { }
    /// Before it shows anew, but not when a screen that covered it closes: sets what is chosen at first.
    virtual void OnOpen() { }
    /// Each time it becomes visible: listens, and asks the server for what it shows.
    virtual void OnShow() { }
    virtual void OnHide() { }

    View Ui() const { return GetNode(); }
    View Ui(std::string_view name) const { return Ui()[name]; }
    /// The screen or page that it lies in.
    template <class T> T& Owner() const { return *GetNode().GetAbove<T>(); }

    void RefreshOn(std::initializer_list<EventID> events);
    void Listen(EventID id, EventCallBack listener);
    /// One request at a time; see `RequestGuard::Send`.
    bool Send(const Callback<>& request, Callback<> onFailed = {}) { return _request.Send(request, onFailed); }

private:
    std::vector<std::pair<EventID, EventCallBack>> _listeners;
    RequestGuard _request;
    bool _covered = false;
};

namespace Kit {

/// The node of that name below `holder`. When there is none, the layout file of that name is built there, hidden.
View PageNode(View holder, std::string_view name);

/// The page on that node, which is made at the first call.
template <class P> P& PageOf(View holder, std::string_view name)
{
    return PageNode(holder, name).GetNode().GetOrAdd<P>();
}

}
