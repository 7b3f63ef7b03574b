#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "ui/kit/Progress.h"

#include <string_view>
#include <vector>

class DataEvent15_MouthFund;
class DataMainActivity;

/// The two funds of one activity, as they stand for the player.
struct FateFunds {
    enum Kind { kCommon, kSuper };

    explicit FateFunds(const DataMainActivity& activity);
    static FateFunds Of(int activityId);
    /// Also of an activity that doesn't exist.
    static bool CanFateGetAwardSub(int activityId);

    DateTime SaleEnd() const;
    bool IsOnSale() const;
    bool IsBoxReady() const;
    bool IsBought(int fund) const;
    Maybe<const DataEvent15_MouthFund> Row(int fund, int day) const;
    Kit::Claim ClaimOf(int fund, int day) const;
    int DayCount() const;
    /// -1 when there is none.
    int FirstClaimableDay() const;

    int id;
    std::string_view group;
    DateTime start;
    std::vector<const DataEvent15_MouthFund*> days[2];
};
