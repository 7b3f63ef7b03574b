#pragma once

/// The brawl, whose rule changes every day.
namespace Melee {

/// Wins are left for today, and the player may take them with one key.
bool OneKeyWaits();

}
