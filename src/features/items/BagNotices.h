#pragma once

/// What there is to do in the bag. Its button at home, the currency bar's list and its own tabs ask here.
namespace Util {

/// Two like gems of the grades that are worth compounding.
bool GetBagGemIsComposition();
/// Goods that came since the player last looked at them and that can be used.
bool HasNewUsables();
bool IsMaterialTabFull();

/// The player has reached break-throughs.
bool KnowsBreaking();
/// Some part has enough like unworn pieces to break through.
bool CanShowBagBreakRedPoint();

}
