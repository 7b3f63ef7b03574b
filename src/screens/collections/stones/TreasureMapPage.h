#pragma once

#include "ui/kit/Page.h"

struct MagicFindingResult;

/// The five treasure maps, searched by hand or automatically, and the shop of their coins.
class TreasureMapPage final : public Page {
public:
    void ShowBuyMagicStoneCoinPanel();

private:
    struct Find {
        int itemId = 0, count = 0;
    };

    void Initialize() override;
    void OnShow() override;
    void OnHide() override;
    void Refresh() override;
    void RefreshFindTreasure();
    void ClearRewards();
    void PlayMapChange(int from, int to);
    Routine PlayFindSound();
    void ShowStep(View step, int index);
    void ShowPossibleRewards();
    void ShowExtraGift();
    void RefreshGradeIcon();

    /// These two are false when nothing was sent.
    bool FindTreasureOnce();
    bool UseGoldenCoin();
    void FindTreasureAuto();
    Routine KeepFinding();
    void StopAutoFinding();
    void GetMagicStoneResult(Maybe<EventParam> param);
    void ShowFind(const MagicFindingResult& result);
    void BuyMagicStoneCoin(int count);
    View CoinShop() const;

    RequestGuard _search;
    RoutineHandle _auto;
    bool _autoFinding = false;
    int _answers = 0; // that have come
    int lastMapIndex = 0;
    std::vector<Find> rewards; // of the automatic run: an entry for each stone, and one for each other item
};
