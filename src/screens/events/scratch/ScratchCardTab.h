#pragma once

#include "screens/events/hub/EventTab.h"

class ScratchCell;

/// A card of sixteen cells. Each scratch costs a ticket, and every fifth one earns a gift.
class ScratchCardTab final : public EventTab {
public:
    void Refresh() override { RefreshScratchCard(); }
    void Tick() override;

private:
    void Initialize() override;
    void OnShow() override { _isDrawn = false; }
    void OnHide() override;

    void RefreshScratchCard();
    void ShowCells();
    void ShowGifts();
    void OnScratchCardItemClick(int cell);
    void OnScratchCardOneKeyClick();
    void ResetCard();
    void OnScratchCardGiftClick(int gift);
    void OnScratchCardAddClick();

    std::vector<Ref<ScratchCell>> _cells;
    RequestGuard _scratching;
    int _tickets = 0;
    bool _isDrawn = false; // from then on, cells open with a show
};
