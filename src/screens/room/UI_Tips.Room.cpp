/*
 * Gives the growth animations of UI_Tips, for level, quality, star, equipment and team power, and
 * its finger and closing steps, bodies that consist of PENDING() alone. Their parameters are
 * unnamed, as none is read.
 */
#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

void UI_Tips::PlayLevelUpAnimation(const TreeInfo&, int, int) { PENDING(); }

void UI_Tips::ClickCloseAnim() { PENDING(); }

void UI_Tips::activeDisable() { PENDING(); }

void UI_Tips::closeEnable() { PENDING(); }

void UI_Tips::StartShowFinger() { PENDING(); }

void UI_Tips::EndShowFinger() { PENDING(); }

void UI_Tips::ShowQualityUpAnimation(int, bool) { PENDING(); }

void UI_Tips::ShowStarUpAnimation(int, bool) { PENDING(); }

void UI_Tips::ShowEquipBreakAnimation(const GoodData&, Callback<>, int) { PENDING(); }

void UI_Tips::ShowTeamPowerLevelUI(int, int) { PENDING(); }
