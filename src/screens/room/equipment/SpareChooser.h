#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/Page.h"

#include <set>

/// What a break makes of a piece, and its spare copies, of which the player ticks as many as it takes.
class SpareChooser final : public Page {
public:
    /// `onChosen` follows the button once enough are ticked.
    void Open(const Ptr<GoodData>& piece, Callback<> onChosen);

private:
    void Initialize() override;
    void ShowOutcome(const GoodData& piece);
    void OnSpareClick(View cell, int uid);
    void OnBreakClick();

    size_t needCost = 0;
    std::set<int> selectList; // uids
    Callback<> _onChosen;
};
