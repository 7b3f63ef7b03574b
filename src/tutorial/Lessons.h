#pragma once

/// The chapters of the tutorial, by the numbers under which the server keeps them.
namespace Lessons {

inline constexpr int kPeakFight = 200;
inline constexpr int kFirstFight = 500;
inline constexpr int kFirstSteps = 1100; // until its end the battle button is shut
inline constexpr int kShop = 1200;
inline constexpr int kMatch = 1400;
inline constexpr int kChests = 1500;
inline constexpr int kProps = 2800;
inline constexpr int kAdventure = 3000;
inline constexpr int kFirstStage = 3100;
inline constexpr int kSweep = 5600;
inline constexpr int kElite = 6500;

}
