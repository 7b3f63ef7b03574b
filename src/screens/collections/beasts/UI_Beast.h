#pragma once

#include "features/BeastInfo.h"
#include "ui/kit/Screen.h"

#include <optional>

/// The player's beasts: the frame round five pages, of which one shows, and their pop-ups.
class UI_Beast final : public Screen<UIID_Beast> {
public:
    void RefreshBeastList();
    void RefreshBeastWards();
    void RefreshBeastHatch();
    /// Over the page that shows, to which the back button then leads.
    void RefreshBeastDetail(int typeId);
    /// Lets the player choose the beast of a slot.
    void RefreshBattleChangeChoose(int status, int subId);
    /// Shows one of the pop-ups alone.
    View ShowTipsPanel(std::string_view name);
    void ChangeBeast(int status, int subId, int typeId);
    /// For a request that may change the player's power; one at a time.
    bool SendChange(const Callback<>& request);

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

private:
    enum class Place { Main, List, Wards, Hatch };

    /// Clears the screen for another page.
    void Enter(Place place, const std::string& title);
    void RefreshMainUI();
    void ResetUIPanel();
    void ResetTipsPanel();
    void Back();
    void EventBeastInfoUpdate();
    void EventUpStarUpdate(Maybe<EventParam> param);
    void EventMakeUpdate(Maybe<EventParam> param);
    void AnnouncePlacing(const BeastInfo& beast);

    Place _place = Place::Main;
    int _oldPlayerPower = 0;
    std::optional<BeastInfo> _placing; // asked for, and not yet confirmed
};
