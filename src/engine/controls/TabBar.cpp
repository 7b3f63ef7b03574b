/*
 * Keeps one of the toggles on and shows the page with the same index. A toggle's change reaches
 * OnToggle, which looks for a newly lit tab and hands it to Select; that stores the index before
 * Show brings toggles and pages in line.
 */
#include "engine/controls/TabBar.h"

#include "engine/controls/Toggle.h"

void TabBar::Describe(Settings& settings)
{
    settings("selected", _selected);
    settings("pages", _pages);
}

void TabBar::OnCreate()
{
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        if (const Maybe<Toggle> tab = GetNode().Child(i)->Get<Toggle>()) {
            tab->onChange.Add(Callback<bool>::Of<&TabBar::OnToggle>(this));
        }
    }
    Show();
}

void TabBar::Select(int index)
{
    if (index != _selected) {
        _selected = index;
        Show();
        onSelect(index);
    }
}

void TabBar::OnToggle()
{
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        const Maybe<Toggle> tab = GetNode().Child(i)->Get<Toggle>();
        // The old tab may still be on here, so it doesn't count.
        if (tab && tab->On() && static_cast<int>(i) != _selected) {
            Select(static_cast<int>(i));
            return;
        }
    }
    Show(); // a click on the selected tab leaves it selected
}

void TabBar::Show()
{
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        if (const Maybe<Toggle> tab = GetNode().Child(i)->Get<Toggle>()) {
            // Without notifying, or this would call OnToggle again from inside the loop.
            tab->SetOn(static_cast<int>(i) == _selected, false);
        }
    }
    for (size_t i = 0; _pages && i < _pages->ChildCount(); ++i) {
        _pages->Child(i)->SetActive(static_cast<int>(i) == _selected);
    }
}
