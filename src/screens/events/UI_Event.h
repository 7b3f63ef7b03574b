#pragma once

#include "base/DateTime.h"
#include "ui/kit/Screen.h"
#include "ui/widgets/ShowTheway.h"

class EventTab;
struct HubTab;

/// The hub of events: a list of tabs, and one `EventTab` beside it.
class UI_Event final : public Screen<UIID_Event> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override { Arrows(); }

    /// By the name of its button.
    void Select(std::string_view button);

    int selectSaleType = 0; // the kind that the gift bags' tab shows; 0: its own choice

private:
    void RefreshPanel(int target_frame, int subParam);
    const HubTab& FirstChoice() const;
    void CheckSelectActive();
    void OnClickSelect(const HubTab& wanted, bool isOpening);
    void SelectChange(const HubTab& tab);
    void ColseAllDetail();
    void SetPlayerWeathBar(ShowTheway currencies);
    void ShowInList(const HubTab& tab);
    void Arrows();
    View ButtonOf(const HubTab& tab) const;

    void LeaveEndedTab();
    void EventDataChanged();
    void BenefitsChanged();
    void SwitchToDiamond(Maybe<EventParam> param);
    void UpdateOnSelect(Maybe<EventParam> param);
    void Ticking();
    Routine RefreshNotice();

    View _tEventParent, _tDetailParent, _arrowUp, _arrowDown;
    Maybe<const HubTab> lastSelect;
    Ref<EventTab> _page;
    std::vector<View> _shownButtons; // in the list's order
    std::vector<View> _shownDots; // theirs
    float _upTarget = 0, _downTarget = 1; // where the arrows scroll to
    RoutineHandle _noticing;
    DateTime _day; // of the game, at the last tick
};
