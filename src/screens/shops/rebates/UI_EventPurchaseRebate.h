#pragma once

#include "ui/kit/Screen.h"

class RebatePage;

/// The events that reward purchases. Each has a tab for as long as it runs.
class UI_EventPurchaseRebate final : public Screen<UIID_EventPurchaseRebate> {
public:
    void OnFrame() override { Arrows(); }

    struct Tab {
        std::string page; // its node
        RebatePage& (*make)(View holder, std::string_view page) = nullptr;
        int target = 0; // as `OpenParamEventPanel` names it
        std::string caption;
        bool news = false;
        int activityId = 0; // where several tabs share a page

        bool IsSameAs(const Tab& other) const { return page == other.page && activityId == other.activityId; }
    };

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void ERefreshFestivalExchange();
    void Ticking();
    void CheckEvet09Ticking();
    void OnClickSelect(const Tab& tab);
    bool CheckSelectActive();
    void CheckSelectRedpoint();
    void Arrows();

    std::vector<Tab> _tabs; // those that run
    Tab lastSelect;
    std::string lastGroup; // of the animal special
    View _list, _arrowUp, _arrowDown;
    int _upTarget = 0, _downTarget = 0;
};
