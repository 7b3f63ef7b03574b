#pragma once

#include "ui/kit/View.h"

/// What the activities' pages have in common.
namespace ActivityPages {

/// Tells the analytics that the page behind a tab is seen.
void ReportShown(View tab, int subId = 0);
/// Says that there is too little of an item, and asks whether to look for more.
void OfferMore(int itemId, Callback<> look);
/// The event hub on one of its tabs.
void OpenHub(int target_frame, int subParam = -1);
/// Lets the "PT_Common" and "PT_Special" of a prize's picture shed what goes with the item.
void ShowGlitter(View picture, int itemId);
/// Shows one of the dice board's pop-ups, and hides its others. `centre` holds the <EventPopUps>.
void ShowDetail(View centre, std::string_view path);

}
