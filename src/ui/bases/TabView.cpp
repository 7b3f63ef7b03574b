/*
 * Binds a tab bar to recycling lists, either one shared list or three lists of which one shows.
 * `Init` finds the parts, keeps the counts and callbacks, listens to the tab bar and then selects
 * tab 0. A change of tab asks the optional counter for the row count, stores it and restarts the
 * list, which calls back into `FillRow` for its cells. The stored count has to be current before
 * the list is touched, because `FillRow` checks each cell against it.
 */
#include "ui/bases/TabView.h"

#include "ui/framework/UIHelp.h"
#include "ui/lists/ListKinds.h"
#include "ui/widgets/TableContainer.h"
#include "util/LogManager.h"
#include "util/Objects.h"

namespace {

template <class T> Ref<T> HandledAt(Maybe<Node> from, std::string_view path)
{
    // A path that leads nowhere gives null. Going through the handle adds the component early if
    // its own node has not been created yet.
    const Maybe<Node> node = UIHelp::GetChild(from, path);
    return node ? Util::GetComponentByHandle<T, HandleOf<T>>(*node).Get() : nullptr;
}

Node& FrameOfList(const RankActivityScrollView& list) { return *list.GetNode().Parent(); }

}

int TabbedList::SelectIndex() const { return TableContainer->SelectIndex(); }
void TabbedList::SetSelectIndex(int index) { TableContainer->SetSelectIndex(index); }

// --- one list

void TabView::FindParts()
{
    ContentView = HandledAt<RankActivityScrollView>(GetNode(), "Scroll View");
    TableContainer = HandledAt<::TableContainer>(GetNode().Parent(), "FR_Buttons");
}

void TabView::Init(int count, RowFiller onUpdate, RowCounter onSelectUpdate)
{
    FindParts();
    _count = count;
    _onUpdate = std::move(onUpdate);
    _onSelectUpdate = std::move(onSelectUpdate);
    // The list is initialized before the tab bar is listened to, since `OnTabChanged` resets or
    // resizes it.
    ContentView->Initialize(_count, Callback<ScrollerItem&>::Of<&TabView::FillRow>(this));
    TableContainer->OnSelectIndexChanged.Add(Callback<int>::Of<&TabView::OnTabChanged>(this));
    SetSelectIndex(0);
}

void TabView::OnTabChanged(int index)
{
    const int count = _onSelectUpdate ? _onSelectUpdate(index) : _count;
    // The exchange stores the new count and compares it with the old one: 10 after 10 only resets
    // the position, 7 after 10 resizes the list.
    if (count == std::exchange(_count, count)) {
        ContentView->ResetPosition(); // fills the rows too
    } else {
        ContentView->SetTotalSize(count);
    }
}

void TabView::FillRow(ScrollerItem& cell)
{
    // Without a selected tab, or for a cell outside the current count, the row is left as it is.
    if (SelectIndex() >= 0 && cell.Index >= 0 && cell.Index < _count) {
        _onUpdate(cell, SelectIndex());
    }
}

// --- three lists

void TabViews::FindParts()
{
    constexpr std::string_view kLists[kTabs]
        = { "FR_PersonalRank/Scroll View", "FR_ClubRank/Scroll View", "FR_Leader/Scroll View" };
    for (size_t tab = 0; tab < kTabs; ++tab) {
        ContentView[tab] = HandledAt<RankActivityScrollView>(GetNode(), kLists[tab]);
    }
    TableContainer = HandledAt<::TableContainer>(GetNode(), "FR_Buttons");
}

void TabViews::Init(std::span<const int> count, RowFiller onUpdate, RowCounter onSelectUpdate)
{
    // A wrong number of counts ends here, before anything is bound or selected.
    if (count.size() != kTabs) {
        LogManager::LogError("參數錯誤");
        return;
    }
    FindParts();
    std::ranges::copy(count, _count.begin());
    _onUpdate = std::move(onUpdate);
    _onSelectUpdate = std::move(onSelectUpdate);
    TableContainer->OnSelectIndexChanged.Add(Callback<int>::Of<&TabViews::OnTabChanged>(this));
    SetSelectIndex(0);
    for (size_t tab = 0; tab < kTabs; ++tab) {
        // A list that already shows is started here, as selecting tab 0 brings no event if it was
        // selected before.
        if (ContentView[tab]->GetNode().ActiveInTree()) {
            StartList(tab);
        }
    }
}

void TabViews::OnTabChanged(int index)
{
    // A negative index turns into a huge number, so one comparison rejects both ends of the range.
    const auto chosen = static_cast<size_t>(index);
    if (chosen >= kTabs) {
        return;
    }
    _count[chosen] = _onSelectUpdate ? _onSelectUpdate(index) : _count[chosen];
    for (size_t tab = 0; tab < kTabs; ++tab) {
        FrameOfList(*ContentView[tab]).SetActive(tab == chosen);
    }
    StartList(chosen);
}

void TabViews::StartList(size_t tab)
{
    ContentView[tab]->Initialize(_count[tab], Callback<ScrollerItem&>::Of<&TabViews::FillRow>(this));
}

void TabViews::Refresh(int index)
{
    // A hidden list is skipped, because choosing its tab initializes it anyway.
    if (const auto tab = static_cast<size_t>(index); tab < kTabs && FrameOfList(*ContentView[tab]).ActiveInTree()) {
        ContentView[tab]->ResetPosition();
    }
}

void TabViews::RefreshAll()
{
    for (size_t tab = 0; tab < kTabs; ++tab) {
        Refresh(static_cast<int>(tab));
    }
}

void TabViews::FillRow(ScrollerItem& cell)
{
    if (const auto tab = static_cast<size_t>(SelectIndex());
        tab < kTabs && cell.Index >= 0 && cell.Index < _count[tab]) {
        _onUpdate(cell, SelectIndex());
    }
}
