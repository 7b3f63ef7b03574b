#pragma once

#include "ui/bases/SubView.h"
#include "ui/kit/Screen.h"

#include <memory>

/// The limited activities: a tab and a page for each that runs. It closes when the shown one ends.
class UI_EventActivity final : public Screen<UIID_EventActivity> {
public:
    enum Tab { kSlots, kSpecialGifts, kTasks, kExchange, kDrops, kDiscounts, kGratitude };

    /// For the open screen.
    static void SelectActivityTab(int tab);

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override { RefreshContainer(); }
    void OnFrame() override;

private:
    bool IsRunning(int index) const;
    void onClickSelect(const std::string& name);
    void onChangeSelect(int index);
    void onSelectContainer(Maybe<EventParam> param);
    void RefreshContainer();
    void updateTime();
    static void onClickDetail();

    Ref<TableContainer> _container;
    std::vector<std::unique_ptr<SubView>> _subViews; // by tab
    Ref<SubView> _currentView;
};
