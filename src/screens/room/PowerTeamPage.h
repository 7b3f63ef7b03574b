#pragma once

#include "ui/kit/Page.h"

/// The team's grade: on the left the one reached with its reward, on the right what the next one asks for.
class PowerTeamPage final : public Page {
public:
    /// Shows it, and draws it anew when it shows already.
    void RefreshPowerTeam();

private:
    void Initialize() override;
    void ShowPowerTeamLeft(View half, int grade);
    void ShowPowerTeamRight(View half, int grade);
    void Raise();
};
