#pragma once

#include "ui/kit/ClickBlock.h"
#include "ui/kit/Screen.h"

class BattleScene;

/// `EID_ArcadeMatched`.
struct Event_ArcadeMatched : EventParam {
    int id = 0; // of the arcade's mode
    Ptr<BattleScene> bs;
};

/// A row of tiles, one for each kind of battle.
class UI_ChooseMode final : public Screen<UIID_ChooseMode> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void OnHide() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    /// Of the box of idle rewards: 0 to 4.
    static int BoxStage(int idleSeconds);

private:
    void BindTiles();
    void UpdateLock();
    void ClickedQuickGame();
    void CancelMatch();
    void UpdateArcadeMatched(Maybe<EventParam> param);
    Routine LoadArcadeBattle(Ptr<BattleScene> bs);

    // UI_ChooseMode.Tiles.cpp
    void ShowTiles();
    void UpdateOtherModeUI();
    void ShowAdventure();
    void ShowSkirmish();
    void Ticking();
    void UpdatePvBossTimer();

    // UI_ChooseMode.Hints.cpp
    void ShowFingerState();
    Routine RefreshFinger(float time);
    void ScrollForLesson();
    void BindIdleBox();
    void UpdateHangUpGet();
    void CheckAndShowBoxGetUI(int totalTime, int trueTotalTime);
    void OnHangupAwardClick();

    float matchTime = 0;
    bool check_battlekey = false;
    bool _pointing = false; // the arrows follow each tap
    Dict<int, float> _hangupAwardDic;
    ClickBlock _block;
};
