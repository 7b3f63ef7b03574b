#pragma once

#include "net/RequestGuard.h"
#include "screens/battle/displays/BattleDisplay.h"

/// Between two floors of the trial tower: a panel with what was won, behind which the next battle is built.
class TowerFloorChange final : public BattleDisplay {
public:
    void Open() override;

private:
    void ShowRule();
    void EventBattleReset();
    void ReportFloor();
    void ShowRewards(int floor);
    Routine DelayOnTowerAccountOver();
    Routine DelayOnClickTowerAccount();

    Ref<Node> _autoAccount, tSpecial;
    bool _awaitsClick = false;
    std::vector<std::pair<Ref<Node>, int>> _hidden; // of the next floor's formation, with their layers
};
