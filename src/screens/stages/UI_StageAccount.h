#pragma once

#include "base/Lists.h"
#include "net/RequestGuard.h"
#include "ui/kit/Screen.h"

#include <vector>

struct Event_Rescue;
struct Event_StageAccount;
struct Event_TrialTower;

enum class TobeStrongType : int;

struct OpenStageAccountPrama : UIPanelOpenParamter {
    int TutatialStageID = 0; // the lesson to go on from
};

/// How a battle against the game ended: stars, rewards and experience, and the ways on. It shows nothing until the
/// battle tells the result, and every way out leaves the battle's scene.
class UI_StageAccount final : public Screen<UIID_StageAccount> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnHide() override { StopAllRoutines(); }
    void OnFrame() override;

    void StageAccount(Maybe<EventParam> record);
    void PlayAnimations();
    void UpdateTimer();
    /// Whether a stage comes after this one; names the button that leads there.
    bool GetFinallyLevel();
    /// After a defeat it shows how to grow stronger.
    void CheckToBeStrong(bool win);
    Routine DelayShowBg();
    /// What is said after a stage's first victory.
    Routine ShowDialogTips(float seconds);

    // the ways out
    void GoToNext();
    void BackToStage();
    void BackToMain();
    void ClickedReFight();
    Routine backToMain(); // by itself, after a while

private:
    static constexpr float Def_AnimationTime = 2; // seconds

    struct DelayedSound {
        float wait = 0;
        int sound = 0; // an `AudioFile`
    };

    void BindButtons();
    bool ShowModeResult(Maybe<EventParam> record);
    void ShowResult(const Event_StageAccount& result);
    void ShowAwards(const Event_StageAccount& result);
    static void FillAwards(View cells, const IntLists& awards);
    void ShowStars(const Ints& score);
    void ShowDefeat();
    void ShowDefeatTip();
    void ShowExp();
    void ShowPhotos();
    void TellTutorial(bool win);
    void PromptForLevel();

    // the results of the tower, the rescue, the daily challenge and the lessons
    Routine DelayShwoTrial(float seconds, Event_TrialTower result);
    Routine DelayShowRescue(float seconds, Event_Rescue result);
    void ShowTrialTower(const Event_TrialTower& result);
    void TrialContinueClick();
    void ShowRescue(const Event_Rescue& result);
    void ShowOutcome(bool win); // what these share
    void ShowDailyChallenge(const Event_TrialTower& result);
    void ShowTutorialResult(const Event_StageAccount& result);
    void ClickResumeTuratial();

    View _tWin, _tLose, _tBeStrongParent;

    float animationTimer = -1; // seconds since the result came; negative when the bar is at rest
    float _goesOnIn = 1.6f; // seconds until a new level is told and the ways on count
    bool _bBattleWin = false;
    std::vector<DelayedSound> _sounds;
    RequestGuard _skipping; // of a floor of the tower
};
