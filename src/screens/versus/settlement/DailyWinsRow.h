#pragma once

#include "features/versus/DailyGifts.h"
#include "ui/kit/View.h"

/// The day's ranked wins and their three gifts, on a <DailyWinsRow>.
namespace DailyWinsRow {

bool IsTaken(const DailyGift& gift);
bool IsDue(const DailyGift& gift);

/// A tap on a gift that is due runs `claim`; on any other it opens or closes the look inside.
void Show(View row, Callback<const DailyGift&> claim);
View Box(View row, size_t index);
/// Closes every look inside.
void ResetShowBool(View row);

}
