#pragma once

#include "screens/room/UnitPage.h"

/// A unit's story, figures and friends, and the buttons that raise its level. A locked unit shows how it is got.
class UnitLevelPage final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void RefreshDetails(const RoomUnit& unit);
    void ShowRunsDetail(const RoomUnit& unit);
    void ShowFriendShip(const RoomUnit& unit);
    void ShowLevelUpBlock(const RoomUnit& unit);
    void ShowGoldCost(int cost);
    void ShowLevelButtons(const RoomUnit& unit, bool enoughStock);
    void _SetFR_GroupsActive(bool active);
    void OnClickStoryOrFetters(bool fetters);
    void _OnClick_BT_GroupList();
    void OpenGrowth();
    void OnClickRune();
    void OnSoulClick();
    void OnClickCantCombine();

    void OnClickLevelUpObj();
    void OnClickQuickLevelUpObj();
    void NoteStandBefore();
    void EventObjLevelUpFinished(Maybe<EventParam> param);
    Routine FinishLevelUp(RoomUnit unit, int oldLevel, int newLevel);

    int64_t lastExpBeforeLevelUp = 0;
    int _oldLevelPower = 0;
    RoutineHandle _finish;
};
