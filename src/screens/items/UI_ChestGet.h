#pragma once

#include "features/shops/ChestResult.h"
#include "ui/kit/Screen.h"

#include <deque>

/// Opens a chest before the player's eyes: card by card, then all together. Results that arrive meanwhile wait their
/// turn, and other rewards wait for the last of them.
class UI_ChestGet final : public Screen<UIID_ChestGet>, public ChestResults {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnHide() override;

    bool IsShowingResult() const override { return !_results.empty(); }
    void Add(const OpenUIChestGetParam& result) override;

    // For its pages.
    const OpenUIChestGetParam& Result() const { return _results.front(); }
    /// Copies in the results that still wait, which the player's counts hold already.
    int GetResidueActorOrBoardById(int key, bool isActor) const;
    void OnClickSkip();
    void OnClickQuit();

private:
    void Reset();
    void RefreshUI();

    std::deque<OpenUIChestGetParam> _results; // the first one shows
};
