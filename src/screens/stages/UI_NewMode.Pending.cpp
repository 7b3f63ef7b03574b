/*
 * Gives each of six walker methods a body that consists of PENDING() alone, so they all behave as
 * that call does.
 */
#include "screens/stages/UI_NewMode.h"
#include "core/Pending.h"

// the players who walk along the street
void UI_NewMode::PlaceWalkers() { PENDING(); }
void UI_NewMode::CheckWalkers() { PENDING(); }
void UI_NewMode::ResetOwnWalker() { PENDING(); }
void UI_NewMode::SizeWalkingArea() { PENDING(); }
void UI_NewMode::ClickWalkingArea() { PENDING(); }
void UI_NewMode::ShowWalkerCard(Maybe<EventParam>) { PENDING(); }
