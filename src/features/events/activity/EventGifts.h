#pragma once

#include "ui/kit/Price.h"

#include <vector>

class DataEvent15_gift;
class DataEvent15_GiftPurchase;
class DataEvent15_GiftSuper;

/// A gift for a currency of the game.
struct GratitudeData {
    static constexpr int kMostAtOnce = 9999;
    static constexpr int kCoins[] = { Kit::kDiamonds, 81135, 81136, 81137 }; // that can pay for gifts

    /// Sold out.
    bool IsMax() const { return Left() < 1; }
    int Left() const;
    /// What is charged: the discount page takes diamonds whatever the row names.
    int PriceItem() const;
    int UnitPrice() const;
    /// How many the player can pay for.
    int GetMaxPriceCount() const;
    /// A wanted quantity, brought within what he can pay for and may still buy.
    int Check(int wanted) const;

    const DataEvent15_gift* config = nullptr;
    int count = 0; // bought so far
};

/// A pack for money, or a free one.
struct PurchaseData {
    /// 1 to 4: a day's, a week's, a month's, for good. Below 1 there is no limit.
    int LimitKind() const;
    int Limit() const;
    /// Sold out.
    bool IsMax() const { return LimitKind() >= 1 && count >= Limit(); }
    bool IsFree() const;

    const DataEvent15_GiftPurchase* config = nullptr;
    int count = 0; // bought so far
};

/// A pack of a chain, of which the first that is still for sale is on show.
struct SuperPurchaseData {
    /// Sold out.
    bool IsMax() const;

    const DataEvent15_GiftSuper* config = nullptr;
    int count = 0; // bought so far
};

/// The gifts of a running activity. Those that are sold out come last.
namespace EventGifts {

std::vector<GratitudeData> ForCoins(int type);
std::vector<PurchaseData> ForMoney(int type);
std::vector<SuperPurchaseData> Chain();

bool AnyAffordable(int type);
bool AnyFree(int type);
bool AnyFreeInChain();

}
