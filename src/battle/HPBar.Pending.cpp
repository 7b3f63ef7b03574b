/*
 * Holds the bodies of the HPBar methods, each a single PENDING() call; GetBar also returns its
 * result.
 */
#include "battle/HPBar.h"

#include "core/Pending.h"

void HPBar::Init() { PENDING(); }
Maybe<Node> HPBar::GetBar(ATKAndDamage&) { return PENDING(); }
void HPBar::UpdateBarPos(ATKAndDamage&) { PENDING(); }
void HPBar::CloseHpBar(ATKAndDamage&) { PENDING(); }
void HPBar::ClosePracticeHpBar(ATKAndDamage&) { PENDING(); }
