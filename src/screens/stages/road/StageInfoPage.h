#pragma once

#include "ui/kit/Page.h"

/// What idling on a stage brings.
class StageInfoPage final : public Page {
public:
    /// With `bOpenHangUpButton` it offers to walk there.
    void OpenStageInfo(int stageID, bool bOpenHangUpButton);
    void Refresh() override;

private:
    void Initialize() override;
    void ClickExp_BT_Explore();

    int _curShowInfoStageID = 0;
};
