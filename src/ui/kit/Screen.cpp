#include "ui/kit/Screen.h"

void ScreenBase::OnCreate()
{
    Ui().Optional("BT_Close").Click(Callback<>::Of<&UIBasicPanel::Close>(this));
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
