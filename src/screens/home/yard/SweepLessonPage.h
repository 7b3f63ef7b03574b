#pragma once

#include "ui/kit/Page.h"

/// Teaches to collect coins by sweeping a finger over the animals, and rewards who has done it.
class SweepLessonPage final : public Page {
public:
    enum Step : int { kUntried, kTried, kRewarded }; // the player's `CollectMoneyType`

    void Refresh() override;
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override { _collectPross = 0; }

    float _collectPross = 0; // of the bars in its picture
};
