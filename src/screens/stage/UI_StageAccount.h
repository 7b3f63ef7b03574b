#pragma once

#include "ui/framework/UIBasicPanel.h"

#include <vector>

struct Event_StageAccount;

/// How a battle against the game ended: stars, rewards and experience, and the ways on. It shows nothing until the
/// battle tells the result.
class UI_StageAccount final : public UIBasicPanel {
public:
    EUIResID ResID() const override { return UIID_StageAccount; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override;

    void StageAccount(Maybe<EventParam> record);
    /// Whether a stage comes after this one; names the button that leads there.
    bool GetFinallyLevel();

    // the ways out
    void GoToNext();
    void BackToStage();
    void ClickedReFight();

private:
    struct DelayedSound {
        float wait = 0;
        int sound = 0; // an `AudioFile`
    };

    void ShowResult(const Event_StageAccount& result);
    void ShowAwards(const Event_StageAccount& result);
    void ShowStars(const std::vector<int>& score);
    void ShowExp();
    void PlayAnimations();

    int check_newbee_count = 100; // frames until a new level is looked for; until then there is no way on
    std::vector<DelayedSound> _sounds;
};
