/*
 * Defines the adverts' wait query, whose body is only PENDING.
 */
#include "screens/home/UI_MainAd.h"

#include "core/Pending.h"

int UI_MainAd::GetCD() { return PENDING(); }
