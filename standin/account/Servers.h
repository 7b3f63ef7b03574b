#pragma once

class Player;

/// The names of the login's list: S1 to S4. All lead to this one server.
inline constexpr const char* kServerNames[] = { "森林", "海岸", "蜜湾", "雪峰" };

/// Under which of them somebody plays, from 1. It stands beside his name wherever players of several servers meet. The
/// invented are in the guilds, rankings and friends' lists of the first account, and so on his.
int ServerOf(const Player& player);
