/*
 * Declares a screen in two groups of private methods: one for the map of events, and one for the
 * frames opened from it, which has its own source file. Events travel between the two as
 * RescueEventInfo references.
 */
#pragma once

#include "ui/kit/Screen.h"

// Events are only passed by reference here, so the declaration is enough and the header needn't
// include the full type.
struct RescueEventInfo;

/// The rescue map: nine columns of cards between the start and the boss.
class UI_RescueMode final : public Screen<UIID_RescueMode> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnHide() override;
    void OnFrame() override;
    void Refresh() override;

private:
    // --- the map
    void PanelOpenFunction();
    void RefreshBossUI();
    void RefreshEventUI();
    void RefreshScrollPos();
    void RefreshFunction();
    // Unlike the other event methods, this one takes a non-const reference, so it needs a
    // modifiable record and can't be given a temporary.
    void SetEventUI(View card, RescueEventInfo& info);
    void OnEventItemClick(const RescueEventInfo& info);
    void Choose(const RescueEventInfo& info);
    void EventChange(Maybe<EventParam> param);
    Routine DelayRefreshEventUI();
    void ShowTurnWinAnimator(int typeId);
    void ShowGetNewAnimalAnimator(int typeId);
    void OnOneKeyClick();

    // --- UI_RescueMode.Frames.cpp
    void BindFrames();
    void ShowStageDetail(const RescueEventInfo& info);
    void StartFight(const RescueEventInfo& info);
    void ShowSelectBuff(const RescueEventInfo& info);
    void OnBuffSelectClick(const RescueEventInfo& info, int buffId);
    void ShowBuffDetail();
    void ShowHurtDetail();
    void ShowPagerDetail();
    void OnPagerClick();
    void RefreshBossDetailUI();
    void ShowHealing();
    static void OpenTeam();
    /// By level or VIP level: { level, VIP level or 0 }.
    static bool IsUnlocked(const std::vector<int>& needs);

    int _recommendBuffId = 0;
};
