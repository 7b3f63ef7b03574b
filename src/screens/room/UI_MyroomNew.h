#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/Screen.h"

class PlayerWealthBarWidget;
class RoomPlacing;
class RoomPlans;
class RoomTree;
class RoomUnitList;
class UnitDetail;
enum class PowerChangeType : int;

/// The room in which the formation is arranged and its units grow. It is the frame round the tree, the unit list, the
/// plans and the unit detail, which reach each other through it.
class UI_MyroomNew final : public Screen<UIID_MyRoomNew> {
public:
    /// Of an animal in the formation; 0 for any other.
    static int GetActorBadgePower(int typeId);

    RoomTree& Tree() const;
    RoomUnitList& List() const;
    RoomPlacing& Placing() const;
    RoomPlans& Plans() const;
    UnitDetail& Detail() const;
    PlayerWealthBarWidget& Wealth() const;

    /// Draws the tree and the list, and lets the counter run to the formation's power.
    void RefreshTree();
    /// The same, and the rise from the player's `oldPower` is shown.
    void UnitsChanged(PowerChangeType type, int oldPower);
    void SendFormation();
    /// Ends all picking and placing.
    void OnClickBg();
    using Screen::StartRoutine;

    void Initialize() override;
    void OnShow() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override;

private:
    void BindButtons();
    void ListenToEvents();
    void CheckSkip(Maybe<UIPanelOpenParamter> param);
    Routine DelayRefreshTree(float seconds);
    void CheckTreeAllowed();
    void ShowRunsButtonState();
    void CountTeamPower();
    void OnClickClose();
    void OnClickPractice();
    void CheckAndShowPowerTeam();
    void OnPowerTeamClick();
    void EventPowerTeamUpdate();
    void EventMyRoomResolve();

    Ref<RoomTree> _tree;
    Ref<RoomUnitList> _list;
    Ref<RoomPlacing> _placing;
    Ref<RoomPlans> _plans;
    Ref<UnitDetail> _detail;
    Ref<PlayerWealthBarWidget> wealthWidget;
    View _powerLabel;

    int lastTeamPower = 0, curTeamPower = 0;
    float teamPowerAnimationTimer = 1; // 1: at rest
    bool _stale = false; // units or goods have changed since they were drawn
};
