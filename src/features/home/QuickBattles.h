#pragma once

/// Idling paid out at once, some times a day. The server tells how many the player has had.
namespace QuickBattles {

inline constexpr int kMinutes = 120; // of idling that one is worth; its window says so in words
inline constexpr int kAwardType = 5; // what a request for the idle finds names to get one

}
