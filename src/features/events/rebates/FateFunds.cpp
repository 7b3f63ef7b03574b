/*
 * Works out what the player can claim from one edition of the fate funds. The constructor sorts
 * the table rows into a common and a super list in which the position is the day, and the claims
 * combine these with the purchases and awards stored under the activity's id.
 */
#include "features/events/rebates/FateFunds.h"

#include "core/player/PlayerPurchases.h"
#include "features/events/rebates/RebateSteps.h"
#include "settings/EventSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/events/FundTables.h"
#include "util/Time.h"

FateFunds::FateFunds(const DataMainActivity& activity)
    : id(static_cast<int>(activity.Id))
    , group(EditionOf(activity.Group))
    , start(TableMainActivity::Instance().GetEventStartTime(activity))
{
    for (const auto* row : TableEvent15_MouthFund::Instance().GetListByGroup(group)) {
        // FundType 1 is the common fund and any other value the super one. The rows' order in the
        // table decides their day, starting at 0.
        days[row->FundType == 1 ? kCommon : kSuper].push_back(row);
    }
}

// The id must be in the calendar, as the result is dereferenced unchecked; CanFateGetAwardSub
// tests that first.
FateFunds FateFunds::Of(int activityId) { return FateFunds(*TableMainActivity::Instance().GetData(activityId)); }

bool FateFunds::CanFateGetAwardSub(int activityId)
{
    if (!TableMainActivity::Instance().GetData(activityId)) {
        return false;
    }
    const FateFunds funds = Of(activityId);
    return funds.IsBoxReady() || funds.FirstClaimableDay() >= 0;
}

DateTime FateFunds::SaleEnd() const { return start.AddDays(GameDefines::FateBuyDays); }
bool FateFunds::IsOnSale() const { return Util::GetCurrentDateTime() < SaleEnd(); }
bool FateFunds::IsBoxReady() const { return IsOnSale() && Rebates::IsFreeBoxReady(EEventType::FateFund); }

bool FateFunds::IsBought(int fund) const
{
    const Ints buys = PlayerPurchases::Instance().FateBuys.Get(id);
    // A list of purchases too short to hold this fund means that it isn't bought.
    return fund < std::ssize(buys) && buys[static_cast<size_t>(fund)] > 0;
}

Maybe<const DataEvent15_MouthFund> FateFunds::Row(int fund, int day) const
{
    return day < std::ssize(days[fund]) ? days[fund][static_cast<size_t>(day)] : nullptr;
}

Kit::Claim FateFunds::ClaimOf(int fund, int day) const
{
    const auto row = Row(fund, day);
    const Ints taken = PlayerPurchases::Instance().FateAwards.Get(id);
    // Day 0 opens at the start itself and day 2 two days later. The end of the sale doesn't matter
    // here, so bought days stay claimable after it.
    return Kit::ClaimOf(row && IsBought(fund) && Util::GetCurrentDateTime() >= start.AddDays(day),
        row && std::ranges::count(taken, static_cast<int>(row->ID)) > 0);
}

// The longer list decides; for days past the end of the shorter one, Row gives null and ClaimOf
// finds nothing to claim.
int FateFunds::DayCount() const { return static_cast<int>(std::max(days[kCommon].size(), days[kSuper].size())); }

int FateFunds::FirstClaimableDay() const
{
    for (int day = 0; day < DayCount(); ++day) {
        if (ClaimOf(kCommon, day) == Kit::Claim::Ready || ClaimOf(kSuper, day) == Kit::Claim::Ready) {
            return day;
        }
    }
    return -1;
}
