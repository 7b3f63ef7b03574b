#pragma once

#include "ui/kit/Screen.h"

class GiftPanel;
class NoticePanel;
class SelectPanel;
class TaskPanel;
class WishPanel;

/// The wish event: the pool, its tasks and its packs. An `OpenParamEventPanel` names the tab to show.
class UI_Wish final : public Screen<UIID_Wish> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override;

    void ShowTab(int tabIndex);
    void UpdateTabNotice();

private:
    enum Tab { kPool, kTasks, kPacks, kTabCount };

    void InitTabUI();
    void InitPanel();
    /// Whether something can be fetched on a tab.
    bool EnablePickUpRewards(int tab) const;
    int TabToOpen() const;
    void Ticking();
    void OnNotify(Maybe<EventParam> param);

    void UpdateWishOptions(int slot);
    void UpdateGiftOptions(int slot);

    std::vector<View> TabButtleList;
    std::vector<View> PanelList;
    Ref<WishPanel> _wishPanel;
    Ref<TaskPanel> _taskPanel;
    Ref<GiftPanel> _giftPanel;
    Ref<SelectPanel> _selectPanel;
    Ref<NoticePanel> _noticePanel;
    int _selectTabIndex = kPool;
};
