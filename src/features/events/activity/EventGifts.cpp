/*
 * Joins the table rows of a running activity with the player's purchase records and works out
 * prices, limits and affordability from the result. ForCoins, ForMoney and Chain go through
 * ReadGifts, which gives an empty list while the activity has no current data. Each gift holds a
 * pointer to its row but a copied count, so a list must be read anew after a purchase.
 */
#include "features/events/activity/EventGifts.h"

#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "features/events/activity/GiftPrice.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "util/Witness.h"

namespace {

/// Each as a `Gift` of its row and the times that it was bought.
template <class Gift, class Table> std::vector<Gift> ReadGifts(int type, bool isPurchase)
{
    std::vector<Gift> gifts;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return gifts;
    }
    const auto bought = PlayerEvents::Instance().eventActivityData->GetListByType(type, isPurchase);
    for (const auto* row : Table::Instance().getList(type, activity->Group)) {
        const auto record
            = std::ranges::find(bought, static_cast<int>(row->Id), [](const auto& each) { return each->Id; });
        gifts.push_back({ row, record == bought.end() ? 0 : (*record)->limitCount });
    }
    // False sorts before true, which puts the sold-out gifts last; a stable sort keeps the table's
    // order within both halves.
    std::ranges::stable_sort(gifts, {}, &Gift::IsMax);
    return gifts;
}

}

// A negative limit means no limit, and 9999 then stands for what is left. With a limit of 5 and 3
// bought, 2 are left.
int GratitudeData::Left() const { return config->limitCount < 0 ? kMostAtOnce : config->limitCount - count; }

int GratitudeData::PriceItem() const
{
    return config->type == EEventType::LimitTimeDiscount || config->price.empty() ? Kit::kDiamonds : config->price[0];
}

int GratitudeData::UnitPrice() const { return UnitPriceOf(*config); }

int GratitudeData::GetMaxPriceCount() const
{
    // A currency outside kCoins counts as none held, so a gift priced in it can't be afforded
    // unless it is free.
    const int64_t held = std::ranges::count(kCoins, PriceItem()) > 0 ? Kit::Owned(PriceItem()) : 0;
    // Testing for a price below 1 first avoids a division by zero. Holding 250 at a price of 100
    // gives 2.
    return UnitPrice() < 1 ? kMostAtOnce : static_cast<int>(std::min<int64_t>(held / UnitPrice(), kMostAtOnce));
}

// Wanting 5 with coins for 3 and 2 left gives 2. The floor of 1 holds even for a sold-out gift, so
// the result doesn't prove that a purchase is possible.
int GratitudeData::Check(int wanted) const { return std::max(1, std::min({ wanted, GetMaxPriceCount(), Left() })); }

// The list holds the kind, then the number. Missing entries read as 0, so an empty list means no
// limit.
int PurchaseData::LimitKind() const { return config->limitCount.empty() ? 0 : config->limitCount[0]; }
int PurchaseData::Limit() const { return config->limitCount.size() < 2 ? 0 : config->limitCount[1]; }
bool PurchaseData::IsFree() const { return config->price < 1; }

bool SuperPurchaseData::IsMax() const { return count >= config->limitCount; }

std::vector<GratitudeData> EventGifts::ForCoins(int type)
{
    return ReadGifts<GratitudeData, TableEvent15_gift>(type, false);
}

std::vector<PurchaseData> EventGifts::ForMoney(int type)
{
    return ReadGifts<PurchaseData, TableEvent15_GiftPurchase>(type, true);
}

std::vector<SuperPurchaseData> EventGifts::Chain()
{
    return ReadGifts<SuperPurchaseData, TableEvent15_GiftSuper>(EEventType::SpecialGifts, true);
}

bool EventGifts::AnyAffordable(int type)
{
    return Witness::Any(
        ForCoins(type), [](const GratitudeData& gift) { return !gift.IsMax() && gift.GetMaxPriceCount() >= 1; });
}

bool EventGifts::AnyFree(int type)
{
    return Witness::Any(ForMoney(type), [](const PurchaseData& pack) { return pack.IsFree() && !pack.IsMax(); });
}

bool EventGifts::AnyFreeInChain()
{
    return Witness::Any(Chain(), [](const auto& pack) { return pack.config->price < 1 && !pack.IsMax(); });
}
