#pragma once

#include "ui/kit/Price.h"

/// What the shops' screens share.
namespace ShopViews {

/// The item of a table's price type; 0 for one that the shops don't take.
int CurrencyOf(int priceType);
/// The sound of a purchase, with its report to the statistics when it has a name there.
void RingUp(std::string_view event = {});
/// Lets the scale tween of a view play from its beginning.
void PopUp(View view);

}
