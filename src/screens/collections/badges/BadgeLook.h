#pragma once

#include "features/collections/badges/Badge.h"
#include "ui/kit/Page.h"

/// How badges show, wherever they do.
namespace BadgeLook {

/// A <BadgeCell>.
void SetBadgeItem(View cell, const Badge& badge);
/// Its name in the colour of its quality.
void ShowName(View label, const Badge& badge);
/// "Whole team's defence + 12.0"
std::string Bonus(const Badge& badge);
/// "Name(2/4)"
std::string SuitTitle(const BadgeSuitInfo& suit);
/// "LB_2Suit" and "LB_4Suit"; a line is grey unless so many pieces are worn.
void ShowSuitLines(View lines, int seriesId, int pieces);

}

/// A window over one of the badge screens; its close button and its mask hide it.
class BadgePopup : public Page {
protected:
    void Initialize() override;
};
