#pragma once

#include "core/player/PlayerEnums.h"
#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

/// Fills the <WelfareBox> of a page: how many have bought its offer. A tap opens the `BenefitsFrame`.
void RefreshBenefits(const View& page, PlayerBenefits kind);

/// What everybody may take once so many players have bought an offer.
class BenefitsFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Welfare";

    void Draw(PlayerBenefits kind);
    void ScrollToStart();
};
