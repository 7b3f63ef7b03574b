#pragma once

#include "screens/stages/road/StageFights.h"
#include "ui/kit/Page.h"

class DataStage;

/// What a stage asks and brings, and the buttons that fight or sweep it. Arrows step through the stages; on closing,
/// the player walks to the one that they have led to.
class StageDetailPage final : public Page {
public:
    void OpenBattleInfo(StageFights stage, bool forBattle);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ShowTargets(const DataStage& stage);
    void ShowRewards(const DataStage& stage);
    void ShowEnemy(const DataStage& stage);
    void ShowPower(const DataStage& stage);
    void ShowFRDetailSweepCount();
    void RefreshDetailUI();

    /// The stage so many places on among those that are open; 0 for none.
    int Neighbour(int step) const;
    void StepTo(int stageId);
    void OnClickLeftDetail() { StepTo(Neighbour(-1)); }
    void OnClickRightDetail() { StepTo(Neighbour(1)); }
    void CloseDetail();

    bool MayFight(bool batch) const;
    void EnterGame();
    void LoadBattle();
    void ShowBattleSweep(bool sweepAll);

    StageFights _stage;
    bool _isBattleClick = false; // it is for a battle, not for sweeps
};
