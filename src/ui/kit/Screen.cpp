#include "ui/kit/Screen.h"

namespace {

/// What lies in a hidden frame closes only that.
void BindClose(UIBasicPanel& screen, std::string_view name)
{
    if (const View way = View(screen.GetNode()).Optional(name); way && way.GetNode().ActiveInTree()) {
        way.Click(Callback<>::Of<&UIBasicPanel::Close>(&screen));
    }
}

}

void ScreenBase::OnCreate()
{
    BindClose(*this, "BT_Close");
    const Maybe<const UIPanelConfig> config = UIConfig::GetUIConfig(ResID());
    if (config && config->backgroud_close_collision) {
        BindClose(*this, "SP_BgMask"); // it lies over the background of all screens
    }
    UIBasicPanel::OnCreate();
}

void ScreenBase::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    Refresh();
}

void ScreenBase::RefreshOn(std::initializer_list<EventID> events)
{
    for (const EventID id : events) {
        Listen(id, EventCallBack::Of<&ScreenBase::Refresh>(this));
    }
}
