#pragma once

#include "features/ranks/HonorKinds.h"
#include "ui/kit/Screen.h"

class HonorAwards;
class HonorCards;
class HonorList;

/// The honour rank: a card for the leader of each list, and behind the cards the lists with their awards. This is the
/// frame with its tabs and requests.
class UI_HonorRank final : public Screen<UIID_HonorRank> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnLateFrame() override;

    const HonorKind& Kind() const { return *_kind; }
    /// Selects the tabs of a list.
    void OnClickOtherRank(const HonorKind& kind);

private:
    HonorCards& Cards() const;
    HonorList& List() const;
    HonorAwards& Awards() const;
    View TabOf(const HonorKind& kind) const;

    void SetDetailUIState(bool showFirstUI);
    void HideRankDetail();
    void ShowTabsOfLedLists();
    void OnLeftSelectClick(int index);
    void OnPowerSelectClick(int index);
    void Choose(const HonorKind& kind);
    void OnClickAward();
    void SetScollBarValue(int index);
    void SetToggleRedPoint();

    void UpdateOtherRanks();
    void UpdateGuildRanks();
    void UpdateRankAwardPlayerInfo();
    void HonorRankLikeReset(Maybe<EventParam> param);

    const HonorKind* _kind = kHonorKinds;
    View _tabBar, _arrowUp, _arrowDown;
    RequestGuard _guilds;
};
