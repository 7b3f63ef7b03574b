#pragma once

#include "ui/kit/Screen.h"

/// The choice between the two tournaments.
class UI_ArenaEntry final : public Screen<UIID_ArenaEntry> {
    void Initialize() override;
    void OnShow() override { Refresh(); }
    void Refresh() override;
};

/// One tournament's ground: the running season with its entrances, or the last one's winners.
class UI_ArenaDetail final : public Screen<UIID_ArenaDetail> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

    bool IsCurrent() const;
    bool SeasonRuns() const;
    void CheckBtnsShow();
    void RefreshSeason();
    void RefreshRank();
    void OnRankLikeClick(int userId);
    void EnterAudition(bool byEntrance);
    void EnterGroups();
    void EnterKnockout(bool byEntrance);
    void ShowAwards(int awardType);
    void ShowZone();

    int _dataType = 0;
};

/// The id of the text that tells where this week's season stands; 0 when the schedule says nothing of now.
int ArenaStageTip(int flag);
/// Fills the rows of a week's stages.
void ShowArenaSchedule(View frame, bool isCurrent);
