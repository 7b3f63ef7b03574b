#pragma once

namespace GameConfige {

/// The opening's duel, the first that a player ever sees.
bool IsPeakFight();
/// There everybody is a hundred times as tough and hits that hard, as its numbers tell.
inline constexpr int kPeakFightScale = 100;

}
