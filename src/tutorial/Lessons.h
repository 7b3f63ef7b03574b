#pragma once

/// The chapters of the tutorial, by the numbers under which the server keeps them.
namespace Lessons {

inline constexpr int kMatch = 1400;
inline constexpr int kProps = 2800;
inline constexpr int kFirstStage = 3100;
inline constexpr int kSweep = 5600;
inline constexpr int kElite = 6500;

}
