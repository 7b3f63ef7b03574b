/*
 * Holds the notices in a queue and gives the marquee grid a list of places in it; the grid's cell
 * callback turns a place back into a name and a text. A new notice rebuilds that list.
 */
#include "screens/events/wish/NoticeWin.h"

#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "ui/lists/QoLoopMarqueeGrid.h"

#include <numeric>

void NoticeWin::OnCreate()
{
    _marqueeGrid = UIHelp::GetComponent<QoLoopMarqueeGrid>(GetNode(), "Scroll View/Grid", true).Get();
    if (_marqueeGrid) {
        _marqueeGrid->Init();
        _marqueeGrid->OnCellUpdateCallback = [this](int, int index, Node& line) {
            const Notice& notice = _notices.at(static_cast<size_t>(index));
            View(line)["LB_PlayerName"].Literal(notice.name);
            UIHelp::UpdateLabelText(line, "LB_Award", notice.text);
        };
    }
}

void NoticeWin::Add(std::string_view name, std::string_view text)
{
    constexpr size_t kMost = 11;
    // The oldest makes room before the new one goes in, so the queue never holds more than kMost.
    if (_notices.size() == kMost) {
        _notices.pop_front();
    }
    _notices.push_back({ std::string(name), std::string(text) });
    if (_marqueeGrid) {
        std::vector<int> places(_notices.size());
        std::iota(places.begin(), places.end(), 0);
        _marqueeGrid->SetData(std::move(places));
        _marqueeGrid->AfterSetData();
        _marqueeGrid->Reflesh();
    }
}
