#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/View.h"

/// What the growth pages are paid with.
namespace PieceCost {

/// Fills a <PieceCost>; its plus leads to more.
void Show(View cost, const RoomUnit& unit, int needed);
/// Asks whether to go and look for more.
void OfferSources(const RoomUnit& unit);

}
