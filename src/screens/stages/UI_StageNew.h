#pragma once

#include "net/Forward.h"
#include "ui/kit/Screen.h"

class ChapterMap;
class DataStage;
class ScrollView;
struct UIStageNewOpenParam;

/// The road through the stages of one chapter. The server says on which stage the player stands, the hang-up stage; the
/// road is drawn anew with each of its answers. The map of all chapters and the windows are pages, in `road/`.
class UI_StageNew final : public Screen<UIID_StageNew> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    // for its pages
    int StageType() const { return _stageType; }
    bool IsElite() const;
    bool ModesAreOpen() const;
    int NextStage() const; // of this mode
    /// When true, the player has been told which stage comes first.
    bool RefuseBeyondNext(int stageID) const;
    void OnMapSwitchClick();
    void EnterChapter(int chapter);
    /// Points at what to do next after that time. `clickId` is the stage that is asked about.
    void CheckFingerNotGuiding(float time, int clickId);

private:
    void FindWidgets();
    void BindButtons();
    void ListenAll();
    void CheckOpenHangUp();
    int ChooseStage(Maybe<UIStageNewOpenParam> param);
    /// Asks the server for another hang-up stage; without its yes the road goes back to the present one.
    void WalkTo(int stageID);
    void EventStageUpdate();
    void RefreshStageSkip();
    void RefreshStageFightSweep(Maybe<EventParam> param);
    void RefreshEliteSweepBuy() { CheckShowThreeStar(_curSelectStageID); }
    void RefreshQuickBattleSweep() { CheckShowThreeStar(_curSelectStageID); }
    void RefreshVit(Maybe<EventParam> param);
    Routine PopGiftShow(float time);

    ChapterMap& Map() const;
    void ShowView(bool map);
    void ClickBack();
    void OpenSelected(bool forBattle);
    void SetSwitch(int stageType);
    void OnSwitchNormalClick();
    void OnSwitchHardClick();
    void SetFrSwitchShow(bool isShowCommon);
    void RefreshSwitchRedPoint();
    void SetExp();
    void RefreshGradeIcon();
    void UpdateWeekedReward();

    // UI_StageNew.List.cpp: the stages of a chapter
    View StageList() const;
    ScrollView& Road() const;
    void OpenChapter(int chapterID);
    /// The first stage of a chapter that is still to be passed, or its last one.
    int GetNewId(int chapterId) const;
    void ShowStage(View node, const DataStage& stage);
    void ShowNormalStage(View node, const DataStage& stage, int place, bool last) const;
    void ShowEliteStage(View node, const DataStage& stage) const;
    void UpdateStageScrollView(int chapter);
    Routine DelayUpdateStageScrollView(int chapter);
    void OnClickStage(int stageID);
    void ChangeStageTo(int stageID);
    void ClearMarks();
    void MarkNormalStage(int stageID);
    void UpdateQuickBattle(int stageId);
    void CheckShowThreeStar(int stageId);
    void ShowFightsLeft(int stageId);

    // UI_StageNew.Fingers.cpp: comics, fingers and lessons
    void PlayComic(int id, Callback<> ended);
    void PlayChapterComic(int chapter);
    void OpenClouds();
    void OnClickNewbeeCloudAnimation();
    Routine PointAtNextStep(float time, int clickId);
    void RecieveUIGetFinished();
    void CheckStageNewGuide();
    Routine DelayCheckStageNewGuide(float time);
    Routine DelayHideSweepFinger(float time);

    View FR_Map, FR_Stage, FR_Confirm, tFrSwitch, limitClick;
    View BottomGrid, BottomStageTemplate, tEliteParent;
    View hangupMask, hangUpMaskNew; // they move to the stage that the player stands on
    View BT_Map, tBtQuickBattle;
    View chooseLevelBtn, chooseEliteBtn;

    RequestGuard _walk; // the latest of `WalkTo`
    int _stageType = 1; // normal; 2 elite
    int _curSelectStageID = -1;
    float checkNewbeeTimerAfterAnimation = 0; // seconds until the clouds have opened
    float newbeeAniSpeed = 1;
};
