#pragma once

#include "features/versus/DailyGifts.h"
#include "ui/kit/View.h"

/// The day's ranked wins and their three gifts, on a <DailyWinsRow>.
namespace DailyWinsRow {

bool IsTaken(const DailyGift& gift);
bool IsDue(const DailyGift& gift);

/// A tap on a gift that is due runs `claim`, on any other it opens or closes the look inside. In the lobby it does that
/// on each, and a dot marks what is due.
void Show(View row, bool inLobby, Callback<const DailyGift&> claim);
View Box(View row, size_t index);
/// Closes every look inside.
void ResetShowBool(View row);

}
