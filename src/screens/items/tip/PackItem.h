#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/View.h"

/// A <PackItem>: the cell of an owned good.
namespace PackItem {

/// Without a good it is an empty place. Its check box is hidden.
void Refresh(View cell, const Ptr<GoodData>& good);
void SetShowCheckBox(View cell, bool shown);
void SetChooseCheckBox(View cell, bool chosen);
/// A good that nobody owns, for showing.
Ptr<GoodData> Sample(int itemId, int count = 1, int breakLevel = 0);

}
