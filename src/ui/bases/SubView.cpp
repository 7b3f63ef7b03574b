/*
 * Gives views within a container a common life cycle and a countdown. Open shows the view and
 * calls OnPanelOpen; Close hides it, drops the listeners added through Listen and releases the
 * request before OnPanelClose. The two countdown methods write the rest time to the label and
 * return true when there is no label or nothing left to count.
 */
#include "ui/bases/SubView.h"

#include "engine/widget/Label.h"
#include "tables/events/CalendarTables.h"
#include "ui/widgets/TableContainer.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

std::string RestOfActivity(int seconds)
{
    constexpr int kDay = 86400;
    // Exactly 86400 seconds still takes the second format; 86401 is the first to take the other.
    return seconds > kDay ? Util::GetTime03Simple04(seconds) : Util::GetTime05(seconds);
}

}

SubView::SubView(Maybe<TableContainer> container, View view, View button)
    : _container(container.Get())
    , _view(view)
    , _button(button)
{
}

Maybe<const DataMainActivity> SubView::Config() const
{
    return TableMainActivity::Instance().GetCurData(SubViewType());
}

void SubView::Open()
{
    StopListening(); // it may be open already
    _view.Show();
    // Follows StopListening, so listeners registered in here survive.
    OnPanelOpen();
}

void SubView::Close()
{
    _view.Hide();
    StopListening();
    _request.Release();
    OnPanelClose();
}

void SubView::Listen(EventID id, EventCallBack listener)
{
    // The wrapped callback is registered and also kept, because StopListening hands it back to
    // unregister it.
    EventCallBack owned(this, [listener = std::move(listener)](Maybe<EventParam> param) { listener(param); });
    EventManager::Instance().RegisterEvent(id, owned);
    _listeners.emplace_back(id, std::move(owned));
}

void SubView::StopListening()
{
    // Emptying the list first makes a second call harmless.
    for (const auto& [id, listener] : std::exchange(_listeners, {})) {
        EventManager::Instance().UnregisterEvent(id, listener);
    }
}

Maybe<Label> SubView::GetTimeLabel() { return _view.Optional("LB_Time").Get<Label>(); }

bool SubView::ShowTime(std::string_view text)
{
    const Maybe<Label> label = GetTimeLabel();
    if (label) {
        View(label->GetNode()).Show().Text(text);
    }
    return label != nullptr;
}

bool SubView::UpdateInvertalTime()
{
    const int rest = TableMainActivity::Instance().GetRestTime_Sec(SubViewType());
    // The label is written before the time is checked, so the final value still appears.
    return !ShowTime(RestOfActivity(rest)) || rest < 1;
}

bool SubView::UpdateInvertalTime2()
{
    constexpr int kOver = 20450;
    const TableMainActivity& calendar = TableMainActivity::Instance();
    if (const int rest = calendar.GetRestTime_Sec(SubViewType()); rest >= 1) {
        return !ShowTime(RestOfActivity(rest));
    }
    // With the activity over but 300 seconds of ranking left, the closing text shows and the
    // result stays false until those run out.
    return !ShowTime(Util::GetLanguageStr(kOver)) || calendar.GetRankRestTime_Sec(SubViewType()) < 1;
}
