#pragma once

#include "engine/object/Node.h"

/// What the two reward pop-ups have in common.
namespace RewardCells {

inline constexpr int kPage = 5; // cells shown at once
inline constexpr float kInterval = 0.1f; // seconds between two cells
inline constexpr float kCloseTime = 0.4f;
inline constexpr float kUnread = 0.3f; // so soon, no tap was meant for the rewards

/// Where cell `place` of `count` stands; `width` is that of a cell's ground.
Vec2 PlaceOf(int place, int count, float width);
/// Restarts a cell's scale tween, with the sound of a new thing.
void Reveal(Node& cell);
/// Grows the whole pop-up from nothing, or shrinks it away.
void Swing(Node& popUp, bool open);
void PlaySound();

}
