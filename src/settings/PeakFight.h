#pragma once

namespace GameConfige {

/// The opening's duel, the first that a player ever sees.
bool IsPeakFight();
/// There every hit shows a hundred times what it costs.
inline constexpr int kPeakFightScale = 100;

}
