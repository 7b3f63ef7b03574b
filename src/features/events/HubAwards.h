#pragma once

#include <cstddef>

/// What waits on the event hub's tabs whose state the player's model holds. Each is one reason for a red dot.
namespace HubAwards {

// --- signing in
bool SignInWaits();
bool VipSignInWaits(); // a VIP player's share of an earlier day
bool SignInGiftWaits(); // for a number of days
bool PaidSignInWaits();
enum class MealState { NotYet, Served, Late, Taken };
/// One of the day's three gifts of stamina, counted from 0, whose hours are known.
MealState StateOfMeal(size_t meal);
constexpr bool IsMealWaiting(MealState state) { return state == MealState::Served || state == MealState::Late; }
bool StaminaGiftWaits();

// --- growing
bool RisingStarWaits();
bool RecruitAwardWaits();

// --- paying
bool FirstRechargeStepWaits();
bool FirstRechargeWaits();
bool TotalRechargeWaits();
bool IsTotalRechargeOpen(); // after the first recharge's awards
bool ScratchCardWaits();
bool DoubleCardWaits(); // both month cards
bool MonthCardWaits(); // one of them
bool OnlineAwardWaits();
bool IsSmallCardNew(); // bought, and not looked at since the login
bool IsBigCardNew();
bool HasGroupGifts(); // one that he can buy, or has paid and is to choose from
inline constexpr int kOpenerForGood = 1000; // an opener of chests with more days than these never ends
bool AreMonthCardsSold();
bool OwnsThreeCards(); // both month cards and such an opener
bool ThreeCardsWait(); // the reward for them

}
