#pragma once

#include "ui/framework/OpenParams.h"
#include "ui/kit/Page.h"
#include "ui/kit/Screen.h"

#include <deque>

/// Show 7.
struct AchieveFinishOpenParam : LevelUpOpenParam {
    AchieveFinishOpenParam() { showType = 7; }

    std::string AchieveName, AchieveTempDis, AchieveDis, AchieveRank, AchievePoint, AchieveIcon;
    Callback<> showAchiAct; // runs shortly after the show: the next achievement's turn
};

/// One show of the level-up screen. A new one is a class that fills its layout from `Param()` in `Refresh` and ends
/// with `Finish`, a layout file, and a line in `kShows` (UI_LevelUp.cpp). The screen brings the dimmed ground and rays.
class CelebrationShow : public Page {
protected:
    const LevelUpOpenParam& Param() const;
    View Ground() const; // for one that has to wait before there is anything to see
    /// The next waiting show follows, or the screen closes.
    void Finish();
    /// The same, but a gained head frame is shown first. 0 or less: there is none.
    void FinishWithHeadFrame(int frameId);
    /// For a layout with <ShowButtons>: "BT_OK" finishes. Lays the player's signature over the show while sharing is
    /// on.
    void BindButtons(std::string logPoint = {});

private:
    void ClickedShare(std::string_view logPoint);
};

/// Celebrates one change at a time: a level, a grade, a head frame, an achievement. What is pushed while a show runs
/// waits its turn.
class UI_LevelUp final : public Screen<UIID_LevelUp> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

private:
    friend class CelebrationShow;

    void Next();
    bool Begin();
    void End();
    Routine CloseNextFrame();

    Ptr<LevelUpOpenParam> p; // of the running show
    View _show;
    std::deque<Ptr<LevelUpOpenParam>> _waiting;
    bool _levelTold = false;
};
