#pragma once

#include "ui/kit/View.h"

namespace Kit {

inline constexpr int kFestivalMoney = 80000, kGold = 80001, kStamina = 80002, kFreeDiamonds = 80003, kDiamonds = 80004,
                     kGuildMedals = 80010; // item ids

struct Price {
    int item = 0;
    int64_t count = 0;
};

/// How much the player has of a currency or of an item in the bag.
int64_t Owned(int itemId);
/// When it is false, the player has been shown where to get more, and the caller stops.
bool CanPay(Price price);
/// A <Price> or <PriceBtn>. It is red for as long as the player can't pay, and reads "free" for 0.
void ShowPrice(View tag, Price price);
/// A <PriceBtn> whose tap runs `buy` when the player can pay.
void ShowPrice(View button, Price price, Callback<> buy);

}
