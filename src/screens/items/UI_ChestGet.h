#pragma once

#include "base/Dict.h"
#include "protocol/Forward.h"
#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/Screen.h"

#include <deque>

/// What a chest or a draw has brought: amounts by the units' type ids. The player owns it already.
struct OpenUIChestGetParam : UIPanelOpenParamter {
    enum Kind { kOneChest = 1, kSixChests, kOneRecruit, kShuffledRecruits, kPagedRecruits };

    Dict<int, int> animalDic, boardDic, animalPeiceDic, boardPieceDic;
    int money = 0;
    int is6Times = 0; // a `Kind`
    int awardRate = 0; // above 1: a lucky multiple
    int chestID = 0;
};

/// Opens a chest before the player's eyes: card by card, then all together. Results that arrive meanwhile wait their
/// turn, and other rewards wait for the last of them.
class UI_ChestGet final : public Screen<UIID_ChestGet> {
public:
    static void ShowChestReward(const ActionResult& reward);

    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

    // For its pages.
    const OpenUIChestGetParam& Result() const { return _results.front(); }
    /// Copies in the results that still wait, which the player's counts hold already.
    int GetResidueActorOrBoardById(int key, bool isActor) const;
    void OnClickSkip();
    void OnClickQuit();

private:
    void Add(const OpenUIChestGetParam& result);
    void Reset();
    void RefreshUI();

    std::deque<OpenUIChestGetParam> _results; // the first one shows
};
