/*
 * Shows a sliding window of page buttons and turns taps into page changes. Arrows and number
 * buttons both end in `ChangePage`, which clamps the index, rewrites the buttons and lays out the
 * table. `Init` comes before `SetPageCount`, which needs the buttons.
 */
#include "ui/lists/PageView.h"

#include "engine/input/ClickListener.h"
#include "engine/widget/Label.h"
#include "ui/framework/UIHelp.h"

#include <algorithm>

namespace {

constexpr int kFirstPages = 3;
constexpr int kLastPages = 1;
constexpr int kButtons = kFirstPages + 1 + kLastPages; // with the dots

}

void PageView::Init(PageIndexAction onPageIndexAction, Node& buttons, Node& left, Node& right, Maybe<Table> uiTable)
{
    _onPageIndexAction = std::move(onPageIndexAction);
    _buttons = buttons;
    _uiTable = uiTable.Get();
    ClickListener::On(left).onClick.Set(Callback<Node&>::Of<&PageView::TurnBack>(this));
    ClickListener::On(right).onClick.Set(Callback<Node&>::Of<&PageView::TurnOn>(this));
}

void PageView::SetPageCount(int pagecount)
{
    _pageCount = pagecount;
    ChangePage(0);
}

void PageView::ChangePage(int page)
{
    // The outer `max` gives index 0, not -1, when there are no pages.
    _curPageIndex = std::max(0, std::min(_pageCount - 1, page));
    RefreshItems();
    if (_uiTable) {
        _uiTable->Reposition();
    }
}

void PageView::RefreshItems()
{
    if (!_buttons || _buttons->ChildCount() == 0) {
        return;
    }
    // With 20 pages, index 14 shows 15, 16, 17, dots and 20; from index 15 on the window is 16 to
    // 20. The index is pulled back to 15 there, so that the left arrow moves the window at once.
    const bool atEnd = _pageCount - _curPageIndex <= kButtons; // no dots
    if (atEnd) {
        _curPageIndex = std::max(0, _pageCount - kButtons);
    }
    const int count = std::min(_pageCount, kButtons);
    for (int i = 0; i < count; ++i) {
        Node& button = UIHelp::GridItem(*_buttons, i);
        button.SetActive(true);
        const auto label = button.GetBelow<Label>();
        const bool dots = !atEnd && i == kFirstPages;
        const int page = atEnd || i < kFirstPages ? _curPageIndex + i : _pageCount - 1;
        if (label) {
            label->SetText(dots ? "..." : ToText(page + 1));
        }
        ClickListener& listener = ClickListener::On(button);
        listener.SetParameter(page);
        listener.onClick.Set(dots ? nullptr : Callback<Node&>::Of<&PageView::OnClickPage>(this));
    }
    UIHelp::SetGridElementActive(*_buttons, count);
    if (const auto layout = _buttons->Get<Layout>()) {
        layout->Reposition();
    }
}

void PageView::OnClickPage(Node& button)
{
    // Only number buttons report to the callback; the arrows go straight to `ChangePage`.
    const int page = static_cast<int>(ClickListener::On(button).Number());
    _onPageIndexAction(page);
    ChangePage(page);
}
