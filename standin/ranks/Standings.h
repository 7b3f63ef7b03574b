#pragma once

#include "standin/Realm.h"

#include <algorithm>

struct Standing {
    Player* player;
    int value;
};

/// All who have a value above 0, the best first; of equals, the older account.
template <class Value> std::vector<Standing> StandingsBy(Realm& realm, Value valueOf)
{
    std::vector<Standing> all;
    for (Player& each : realm.Players()) {
        if (const int value = valueOf(each); value > 0) {
            all.push_back({ &each, value });
        }
    }
    std::ranges::stable_sort(all, std::greater(), &Standing::value);
    return all;
}

/// From 1; 0 when he isn't among them.
inline int PlaceAmong(const std::vector<Standing>& all, const Player& player)
{
    const auto own = std::ranges::find(all, &player, &Standing::player);
    return own == all.end() ? 0 : static_cast<int>(own - all.begin()) + 1;
}

/// All who have won ranked duels.
inline std::vector<Standing> TopPlayers(Realm& realm)
{
    return StandingsBy(realm, [](const Player& each) { return each.Int("score_normal"); });
}

inline int TopRankOf(const Player& player) { return PlaceAmong(TopPlayers(player.realm), player); }

/// The sum of a number over one of a player's lists.
inline int SumOver(const Player& player, std::string_view list, std::string_view number)
{
    int sum = 0;
    for (const ActionParam& record : player.List(list)) {
        sum += NumberOf(record, number);
    }
    return sum;
}
