#pragma once

#include "core/EventManager.h"
#include "net/RequestGuard.h"
#include "ui/kit/View.h"

class DataMainActivity;
class Label;
class TableContainer;

/// The base of an activity's page inside a host screen. The host makes it once, calls `Init`, opens and closes it with
/// its tab, and lets it count down each second; the page knows what to show and what to ask for.
class SubView : public Tracked {
public:
    /// A page without a tab has no container and no button.
    SubView(Maybe<TableContainer> container, View view, View button);
    virtual ~SubView() = default;

    View Button() const { return _button; }
    std::string ButtonName() const { return _button ? _button.GetNode().Name() : std::string(); }
    std::string ViewName() const { return _view ? _view.GetNode().Name() : std::string(); }
    /// The calendar's entry that runs now, if any.
    Maybe<const DataMainActivity> Config() const;

    void Open();
    /// Also for a page that isn't open. What `Listen` and `Send` began ends.
    void Close();

    virtual int SubViewType() const = 0; // an `EEventType`
    virtual void Init() { }
    virtual void OnPanelOpen() = 0;
    virtual void OnPanelClose() = 0;
    virtual bool HasRedPoint() { return false; }
    /// Shows the time that is left; true when it is over, or when the page has no label for it.
    virtual bool UpdateInvertalTime();
    /// The same for an activity that is over only when its ranking has been shown.
    virtual bool UpdateInvertalTime2();
    virtual Maybe<Label> GetTimeLabel();
    virtual void Update() { }

protected:
    View Ui(std::string_view name) const { return _view[name]; }
    void Listen(EventID id, EventCallBack listener);
    /// One request at a time; see `RequestGuard::Send`.
    bool Send(const Callback<>& request, Callback<> onFailed = {}) { return _request.Send(request, onFailed); }

    Ref<TableContainer> _container;
    View _view;
    View _button;

private:
    bool ShowTime(std::string_view text);
    void StopListening();

    std::vector<std::pair<EventID, EventCallBack>> _listeners;
    RequestGuard _request;
};
