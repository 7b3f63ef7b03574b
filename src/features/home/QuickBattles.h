#pragma once

/// The server doesn't tell how many quick battles the player has had today, so the device keeps count.
namespace QuickBattles {

inline constexpr int kMinutes = 120; // of idling that one is worth
inline constexpr int kAwardType = 5; // what a request for the idle finds names to get one

/// Sets the player's `TodayPVEQuickBattleCounts` for the game day that it is now.
void Recall();
/// The server has granted one.
void Count();

}
