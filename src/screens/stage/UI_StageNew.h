#pragma once

#include "ui/framework/UIBasicPanel.h"

class DataStage;
struct UIStageNewOpenParam;

/// The road through the stages: the stages of one chapter, the map of all chapters, and the details of the stage that
/// is fought next. The server says on which stage the player stands; the list is drawn anew with each of its answers.
class UI_StageNew final : public UIBasicPanel {
public:
    EUIResID ResID() const override { return UIID_StageNew; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

    void SetSwitch(int stageType);
    void SetExp();

    // the map of the chapters
    void RefreshMap();
    void OnClickLastMap();
    void OnClickNextMap();
    int GetNewId(int chapterId) const;
    static bool StageAllowed(int stageID);

    // the stages of a chapter
    void OpenChapter(int chapterID);
    void ChangeStageTo(int stageID);

    // one stage
    void OpenBattleInfo(int stageID);
    void EnterGame();

private:
    void BindButtons();
    int ChooseStage(Maybe<UIStageNewOpenParam> param) const;
    void EventStageUpdate();
    void ShowView(bool map);
    void ClickBack();
    void SetFrSwitchShow(bool isShowCommon);

    void OpenMap();
    void ShowChapter(Node& island, int chapter, int reached) const;
    void ClickChapter(int place);

    void ShowStage(Node& node, const DataStage& stage, int place);
    void OnClickStage(int stageID);
    void ScrollToStage();

    void ShowTargets(const DataStage& stage);
    void ShowRewards(const DataStage& stage);
    void ShowPower(const DataStage& stage);
    void ShowCost();
    int BattleCost() const;
    bool CheckFightSweepCount() const;
    void LoadBattle();

    int _stageType = 0; // 1 normal, 2 elite
    int curDifficultyID = 0; // the page of the map, eight chapters each
    int _curSelectStageID = -1;
};
