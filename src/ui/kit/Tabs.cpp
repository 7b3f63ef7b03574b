#include "ui/kit/Tabs.h"

#include "engine/controls/Toggle.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/framework/UI_NetMask.h"

void Tabs::Add(View button, Callback<> onChosen, Gate mayOpen)
{
    Add({ button, {}, nullptr, std::move(onChosen), std::move(mayOpen) });
}

void Tabs::Add(Tab tab)
{
    if (const Maybe<Toggle> toggle = tab.button.Get<Toggle>()) {
        toggle->Remove(); // it would mark a tab whose gate is shut
    }
    tab.button.Optional("SP_Selected").Hide();
    tab.button.Click(Callback<>(this, [this, index = static_cast<int>(_tabs.size())] {
        if (_beginsAnew || index != _selected) {
            Select(index);
        }
    }));
    if (!tab.page.empty()) {
        tab.button.GetNode().GetOrAdd<OnlyShows>(); // its page has requests of its own
        View(GetNode()).Optional(tab.page).Hide();
    }
    _tabs.push_back(std::move(tab));
}

bool Tabs::Select(int index)
{
    if (index < 0 || index >= std::ssize(_tabs)) {
        return false;
    }
    const Tab tab = _tabs[static_cast<size_t>(index)]; // its page may add tabs
    if (tab.mayOpen && !tab.mayOpen()) {
        return false;
    }
    Mark(index);
    if (tab.attach) {
        _page = Kit::PageNode(GetNode(), tab.page);
        tab.attach(_page.GetNode());
        _page.Show();
    }
    tab.onChosen();
    return true;
}

void Tabs::Mark(int index)
{
    std::exchange(_page, {}).Hide();
    _selected = index;
    for (int i = 0; const Tab& tab : _tabs) {
        tab.button.Optional("SP_Selected").Show(i++ == index);
    }
}

void Tabs::OnLateFrame()
{
    if (!std::exchange(_opening, false)) {
        return;
    }
    for (size_t i = 0; _selected < 0 && i < _tabs.size(); ++i) {
        if (_tabs[i].button.Shown()) {
            Select(static_cast<int>(i));
        }
    }
}

/// A screen that is only covered comes back as it was; a closed one must not show its old page when it opens.
void Tabs::OnDisable()
{
    if (const Maybe<UIBasicPanel> screen = GetNode().GetAbove<UIBasicPanel>(); screen && !screen->IsOnStack()) {
        Mark(-1);
    }
}
