/*
 * Builds tab buttons from the derived screen's list and passes each selection on to its
 * `onSelectIndex`. The buttons are handed to the container before the first selection.
 */
#include "ui/bases/UI_TabView.h"

#include "engine/controls/Toggle.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/TableContainer.h"

void UI_TabView::OnCreate()
{
    ScreenBase::OnCreate();
    TabButtonObj->SetActive(false);
    CreateToggles();
    TableContainer->OnSelectIndexChanged.Add(Callback<int>::Of<&UI_TabView::onSelectIndex>(this));
    TableContainer->SetSelectIndex(0);
}

void UI_TabView::CreateToggles()
{
    Node& grid = *TabButtonObj->Parent();
    std::vector<Ref<ToggleButton>> buttons;
    UIHelp::FillGrid(grid, GetTabBtnsByConfig(), [&](Node& cell, const Ptr<TabButtonInfo>& info) {
        if (const Maybe<Toggle> toggle = cell.Get<Toggle>()) {
            toggle->Remove(); // the container marks the chosen one
        }
        SetTabTitleName(*buttons.emplace_back(cell.GetOrAdd<ToggleButton>()), *info);
    });
    TableContainer->SetButtons(std::move(buttons));
}

void UI_TabView::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    ScreenBase::OnPanelOpen(param);
    TableContainer->SetSelectIndex(0);
    // On a reopening with tab 0 still selected this is the only call; coming from another tab,
    // `onSelectIndex` runs twice, so it must bear repetition.
    onSelectIndex(TableContainer->SelectIndex()); // the container tells only of a change
}
