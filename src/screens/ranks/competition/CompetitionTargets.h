#pragma once

#include "ui/kit/Page.h"

/// The awards for today's score.
class CompetitionTargets final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void OnScoreAwardClick(int id);
};
