#pragma once

#include "core/player/PlayerEnums.h"
#include "features/events/funds/Funds.h"
#include "screens/events/hub/EventTab.h"

/// What the five funds' tabs share: the goals of the chosen period, and the two ways to buy it.
class FundPage : public EventTab {
public:
    void ShowBenefits() override;
    void OnHubClose() override { _selectTurn = 0; }

protected:
    FundPage(FundKind kind, PlayerBenefits benefits)
        : _kind(kind)
        , _benefits(benefits)
    {
    }

    void Initialize() override;
    void OnHide() override;
    void ShowFundList();
    FundPeriod Chosen() const { return Funds::PeriodOf(_kind, _selectTurn); }

    const FundKind _kind;
    int _selectTurn = 0; // 0 until a visit has chosen its period

private:
    void ShowBuyButtons(const FundPeriod& period) const;
    void ShowEntry(const View& card, const FundPeriod& period, const FundEntry& entry);
    void OpenFundUnlockInfo();
    void Buy() const;

    const PlayerBenefits _benefits;
    std::pair<int, int> _inView; // the period and the entry that the list was last brought to
};
