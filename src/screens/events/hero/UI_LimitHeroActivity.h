#pragma once

#include "ui/bases/SubView.h"
#include "ui/kit/Screen.h"

/// The summons of limited heroes, and the tasks that earn their coins.
class UI_LimitHeroActivity final : public Screen<UIID_LimitHeroActivity> {
public:
    /// The event runs, or its ranking is still shown.
    static bool IsShow();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void OnFrame() override { _ChestView->Update(); }

private:
    void onClickOpenTask();
    void updateTask();
    void updateTime();

    std::unique_ptr<SubView> _subView, _ChestView;
    bool _isOpen = false; // it is shown just before it opens, too
};
