#pragma once

#include "ui/kit/Page.h"

/// Brings at once what the team would find in two hours on its stage: free at first, then for a ticket or diamonds, a
/// few times a day.
class QuickBattlePage final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void RefreshSweepingTickets();
    void Fight();
};
