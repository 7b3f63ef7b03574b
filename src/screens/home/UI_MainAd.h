#pragma once

#include "ui/kit/Screen.h"

/// The home screen's adverts: after each, a light runs along the awards and stops on the one that was drawn.
class UI_MainAd final : public Screen<UIID_MainAd> {
public:
    /// 0: one can be watched now; -1: none is left today; else the seconds to wait.
    static int GetCD();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    /// An advert has been watched.
    void PlayAnimation();

private:
    void UpdateTime();
    Routine UpdateAnimation(int awardID, int giftIndex, int slots);
    void Light(int slot) const;

    bool _drawing = false;
    bool lastAdActive = false;
};
