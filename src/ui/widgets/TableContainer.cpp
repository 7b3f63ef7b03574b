/*
 * Keeps one button of a row selected and tells listeners of changes. A click goes through
 * GetTabIndex to SetSelectIndex, where Select may turn it down; otherwise CheckTabStatus redraws
 * the buttons before the handlers run. SetIndexNoToEvent takes the same path without the handlers.
 * The click listeners are hooked up in OnEnable and must be taken off by OnDisable while btns
 * still holds the same buttons.
 */
#include "ui/widgets/TableContainer.h"

#include "engine/input/ClickListener.h"

#include <algorithm>

void TableContainer::Setup::Describe(Settings& settings)
{
    settings("tabs", tabs);
    settings("isForcedRefresh", isForcedRefresh);
    settings("currentSelectIndex", currentSelectIndex);
}

TableContainer& TableContainer::ILAddComponent(Node& node, const Setup& setup)
{
    std::vector<Ref<ToggleButton>> buttons;
    for (size_t i = 0; setup.tabs && i < setup.tabs->ChildCount(); ++i) {
        buttons.push_back(setup.tabs->Child(i)->GetOrAdd<ToggleButton>());
    }
    return ILAddComponent(node, std::move(buttons), setup.isForcedRefresh, setup.currentSelectIndex);
}

TableContainer& TableContainer::ILAddComponent(
    Node& node, std::vector<Ref<ToggleButton>> btns, bool isForcedRefresh, int currentSelectIndex)
{
    auto& container = node.Add<TableContainer>();
    container.btns = std::move(btns);
    container.isForcedRefresh = isForcedRefresh;
    container._currentSelectIndex = currentSelectIndex;
    // The buttons arrive only after Add, so their listeners are hooked up by hand.
    container.OnEnable();
    return container;
}

void TableContainer::SetButtons(std::vector<Ref<ToggleButton>> buttons)
{
    // The old buttons are unhooked first; otherwise a click on one would still arrive, with index
    // -1, and clear the selection.
    OnDisable();
    btns = std::move(buttons);
    OnEnable();
    // The index is kept, so the new button at the same position becomes selected, and no listener
    // is told.
    CheckTabStatus();
}

void TableContainer::OnEnable()
{
    for (const auto& button : btns) {
        if (button) {
            ClickListener::On(button->GetNode()).onClick.Add(Callback<Node&>::Of<&TableContainer::OnClickTab>(this));
        }
    }
}

void TableContainer::OnDisable()
{
    for (const auto& button : btns) {
        if (button) {
            ClickListener::On(button->GetNode()).onClick.Remove(Callback<Node&>::Of<&TableContainer::OnClickTab>(this));
        }
    }
}

void TableContainer::SetSelectIndex(int index)
{
    if (Select(index)) {
        // Index and name are both up to date by now, so a listener can read either from the
        // container.
        OnSelectIndexChanged(index);
        OnSelectNameChanged(_currentSelectName);
    }
}

bool TableContainer::Select(int index)
{
    // The same index is turned down before OnSelectIndexChanging is asked: with tab 2 selected, a
    // click on 2 ends here unless isForcedRefresh is set.
    if ((index == _currentSelectIndex && !isForcedRefresh)
        || (OnSelectIndexChanging && !OnSelectIndexChanging(index))) {
        return false;
    }
    _currentSelectIndex = index;
    CheckTabStatus();
    return true;
}

void TableContainer::CheckTabStatus()
{
    for (const auto& button : btns) {
        if (button) {
            button->SetSelected(false);
        }
    }
    // With an index outside the list all buttons stay off and the name becomes empty.
    const auto current = GetCurrentItem();
    _currentSelectName = current ? current->GetNode().Name() : std::string();
    if (current) {
        current->SetSelected(true);
    }
}

int TableContainer::GetTabIndex(const Node& button) const
{
    const auto found
        = std::find_if(btns.begin(), btns.end(), [&](const auto& each) { return each && &each->GetNode() == &button; });
    return found == btns.end() ? -1 : static_cast<int>(found - btns.begin());
}

Maybe<ToggleButton> TableContainer::GetCurrentItem() const
{
    // For -1 this cast gives a huge number; the test for >= 0 rules it out before the list is
    // read.
    const auto index = static_cast<size_t>(_currentSelectIndex);
    return _currentSelectIndex >= 0 && index < btns.size() ? btns[index].Get() : nullptr;
}

Maybe<ToggleButton> TableContainer::GetCurrentButtonByName(std::string_view name) const
{
    // If several buttons share a name, the first one is returned.
    const auto found = std::find_if(
        btns.begin(), btns.end(), [&](const auto& each) { return each && each->GetNode().Name() == name; });
    return found == btns.end() ? nullptr : found->Get();
}
