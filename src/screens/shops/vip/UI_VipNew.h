#pragma once

#include "ui/kit/Screen.h"
#include "ui/widgets/ProgressAnimation.h"

class DataVIPNew;

/// The player's VIP level, and a page for each level with its privileges and its gift.
class UI_VipNew final : public Screen<UIID_VipNew> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void OnFrame() override { _progressAnimation.OnUpdate(); }

private:
    void RefreshMyVipInfo();
    void RefreshUpGradeInfo();
    void GoToLevel(int level);
    void RefreshScrollViewContent(const DataVIPNew& row);
    void RefreshScrollViewGift(const DataVIPNew& row);
    void RefreshExclusiveGift(const DataVIPNew& row);
    void onClickPurchase();
    void EventPurchaseVipInfoChanged();
    Routine PlayLevelUp(int oldlevel, int newlevel);
    void onClose();

    int curLevel = 1; // of the page
    int _shownLevel = 0; // the player's
    ProgressAnimation _progressAnimation;
};
