#pragma once

#include "tables/TableCells.h"
#include "ui/framework/UIBasicPanel.h"

class DataStage;
class IDataStarAward;
class ScrollView;
struct UIStageNewOpenParam;

/// The road through the stages: the stages of one chapter with its star chests, the map of all chapters, and the
/// details from which a stage is fought or swept. The server says on which stage the player stands, the hang-up stage;
/// the list is drawn anew with each of its answers.
class UI_StageNew final : public UIBasicPanel {
public:
    EUIResID ResID() const override { return UIID_StageNew; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    // --- UI_StageNew.cpp: normal and elite stages, the player
    void SetSwitch(int stageType);
    void OnSwitchNormalClick();
    void OnSwitchHardClick();
    void OnMapSwitchClick();
    void SetFrSwitchShow(bool isShowCommon);
    void RefreshSwitchRedPoint();
    void SetExp();
    void RefreshGradeIcon();

    // --- UI_StageNew.Map.cpp: the chapters
    void RefreshMap();
    void OnClickLastMap();
    void OnClickNextMap();
    /// The first stage of a chapter that is still to be passed, or its last one.
    int GetNewId(int chapterId) const;
    static bool StageAllowed(int stageID);

    // --- UI_StageNew.List.cpp: the stages of a chapter
    void OpenChapter(int chapterID);
    void UpdateStageScrollView(int chapter);
    void ChangeStageTo(int stageID);
    void OnClickStage(int stageID);
    /// The player's animals at their skirmish with those of the hang-up stage.
    void ResetAnimation();

    // --- UI_StageNew.Detail.cpp: one stage
    void OpenBattleInfo(int stageID);
    void OpenStageInfo(int stageID, bool bOpenHangUpButton);
    void EnterGame();
    void ClickExp_BT_Explore();

    // --- UI_StageNew.Sweep.cpp: today's fights
    /// Whether the selected stage may be fought, or swept in a batch. If not, the player is told why.
    bool CheckFightSweepCount(bool sweepAll);
    void ShowBattleSweep(bool sweepAll);
    void UpdateQuickBattle(int stageId);
    void ShowFRDetailSweepCount(int stageId);
    void CheckShowThreeStar(int stageId);
    /// The arrows of the details; with `isdefault` it also steps to the stage beside the selected one.
    void RefreshDetailUI(bool isdefault, bool isleft);
    void OnClickLeftDetail() { RefreshDetailUI(true, true); }
    void OnClickRightDetail() { RefreshDetailUI(true, false); }
    /// Without such a stage 0 if `defaultId` is set, else 1.
    static int RecentlyThreeStarStage(int stageMaxId, int type, bool defaultId);
    static int RecentlyCanSweepStage(int stageMaxId, int type);

    // --- UI_StageNew.Chests.cpp: the star chests of a chapter
    void UpdateChestStarAndGiftBox(int chapterID);
    /// Item and count of what a closed chest shows.
    std::pair<int, int> GetBetterItemId(int chapterID, int number) const;
    void OpenGiftDetail(int chapterID, int number);
    /// Below 0 when reward `a` stands before `b`.
    int SortQuality(const Ints& a, const Ints& b) const;

private:
    static constexpr int maxMapIndex = 4;

    void FindWidgets();
    void BindStageView();
    void BindMap();
    void BindDetail();
    void BindPopUps();
    int ChooseStage(Maybe<UIStageNewOpenParam> param);
    void EventStageUpdate();
    void RefreshVit(Maybe<EventParam> param);
    void PlayComic(int id, Callback<> ended);
    void OpenClouds();
    void ShowView(bool map);
    void ClickBack();
    bool IsElite() const;
    bool ModesAreOpen() const;
    int NextStage() const; // of this mode
    static int HangUpStage();

    void OpenMap();
    void ShowChapter(Node& island, int chapter, int reached) const;
    void ShowPages(int reached);
    void ClickChapter(int place);

    Node& StageList() const;
    ScrollView& Road() const;
    void PlayChapterComic(int chapter);
    void ShowStage(Node& node, const DataStage& stage);
    void ShowNormalStage(Node& node, const DataStage& stage, int place, bool last) const;
    void ShowEliteStage(Node& node, const DataStage& stage) const;
    void ClearMarks();
    void MarkNormalStage(int stageID);
    bool RefuseBeyondNext(int stageID) const;
    Routine DelayUpdateStageScrollView(int chapter);

    void OpenSelected(bool forBattle);
    void CloseDetail();
    void ShowTargets(const DataStage& stage);
    void ShowRewards(const DataStage& stage);
    void ShowEnemy(const DataStage& stage); // UI_StageNew.Enemy.cpp
    void ShowPower(const DataStage& stage);
    void LoadBattle();

    void OfferEliteFights();
    int BatchCost(int stageId) const;
    bool IsExhausted(int stageId, bool batch) const;
    void ShowDetailButtons(int stageId);
    void RefreshStageSkip();
    void RefreshStageFightSweep(Maybe<EventParam> param);
    void RefreshEliteSweepBuy();
    void RefreshQuickBattleSweep();

    Maybe<const IDataStarAward> Chest(int chapter, int number) const;
    bool IsTaken(int chapter, int number) const;
    bool CanTake(int chapter, int number) const;
    void ShowChest(int chapter, const IDataStarAward& chest);
    IntLists ByQuality(IntLists rewards) const;
    Routine PopGiftShow(float time);

    // what the player's team collects while it idles; the quick battle; fingers and lessons
    void CheckOpenHangUp();
    void UpdateHangUpGet();
    void OnHangupAwardClick();
    void UpdateHangUpTime();
    void CheckAndShowBoxGetUI();
    Routine SendGetHangupAward(int type);
    void OpenQuickBattle();
    void UpdateWeekedReward();
    void CheckFingerNotGuiding(float time, int clickId);
    Routine PointAtNextStep(float time, int clickId);
    void OnClickNewbeeCloudAnimation();
    void RecieveUIGetFinished();
    void CheckStageNewGuide();
    Routine DelayCheckStageNewGuide(float time);
    Routine DelayHideSweepFinger(float time);

    Ref<Node> FR_Map, FR_Stage, FR_Detail, FR_Confirm, FR_Chest, tGiftDetail, tFrSwitch, limitClick;
    Ref<Node> tMapChapterParent, tSelectMap;
    Ref<Node> BottomGrid, BottomStageTemplate, tEliteParent;
    Ref<Node> hangupMask, hangUpMaskNew; // they move to the stage that the player stands on
    Ref<Node> BT_Map, tBtQuickBattle;
    Ref<Node> _idleChests, _tPrograss;
    Ref<Node> _tAniLeft, _tAniRight;

    int _stageType = 0; // 1 normal, 2 elite
    int curDifficultyID = 0; // the page of the map, eight chapters each
    int _curSelectStageID = -1;
    int _curShowInfoStageID = -1; // touched last
    Ref<Node> chooseLevelBtn, chooseEliteBtn;
    int _maxSweepQuality = 0; // of what the stage in the details can drop
    bool _isBattleClick = false; // the details are for a battle, not for sweeps
    float checkNewbeeTimerAfterAnimation = 0; // seconds until the clouds have opened
    float newbeeAniSpeed = 1;
};
