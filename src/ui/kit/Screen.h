#pragma once

#include "net/RequestGuard.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/kit/View.h"

/// A screen with a `Page`'s helpers. "BT_Close", and "SP_BgMask" if its row allows, close it until bound otherwise.
class ScreenBase : public UIBasicPanel {
public:
    /// Draws all of it from the player's data: at each opening, and at the events of `RefreshOn`.
    virtual void Refresh() { }
    /// An override takes its parameter and listens, then calls this one, which draws.
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

    void OnCreate() override;
    void OnDisable() final { _request.Release(); }

protected:
    View Ui() const { return GetNode(); }
    View Ui(std::string_view name) const { return Ui()[name]; }

    /// Until it closes.
    void RefreshOn(std::initializer_list<EventID> events);
    /// One request at a time; see `RequestGuard::Send`.
    bool Send(const Callback<>& request, Callback<> onFailed = {}) { return _request.Send(request, onFailed); }

private:
    RequestGuard _request;
};

/// `class UI_Mail final : public Screen<UIID_Mail>`
template <EUIResID Id> class Screen : public ScreenBase {
public:
    EUIResID ResID() const override { return Id; }
};
