#pragma once

#include "core/PlayerManager.h"

class DataDailyDiscount;

/// Two goods a day for paid diamonds, one for everybody and one for VIP players. Earlier days' stay on sale.
class DailyDiscount : public PlayerManager<DailyDiscount> {
public:
    /// From 1.
    static int CurrentDay();
    static int Bought(const DataDailyDiscount& good);
    static bool IsSoldOut(const DataDailyDiscount& good);
    /// What the make-believe crowd has left of a good, so many minutes into its day.
    static int GetPersonCount(const DataDailyDiscount& good, double minutes);

    /// Until he has looked: he could pay for something.
    bool HasNews() const;

    bool DailyDiscountOpened = false;
};
