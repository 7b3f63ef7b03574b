#pragma once

#include "screens/events/spring/SpringHitShow.h"
#include "ui/bases/SubView.h"
#include "ui/kit/Screen.h"

/// The festival's monsters, one after the other: firecrackers drive them off, and tasks earn firecrackers.
class UI_SpringMonster final : public Screen<UIID_SpringMonster> {
public:
    static bool HasRedPoint();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override { RefreshItemCount(); }

private:
    void Throw(int count);
    void updateHurt(Maybe<EventParam> param);
    void updateTask();
    void RefreshItemCount();
    void RefreshMonster();
    void ShowBossKillDetail();

    std::unique_ptr<SubView> _noticeView, _subView;
    SpringHitShow _hits;
};
