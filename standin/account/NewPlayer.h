#pragma once

#include "standin/Rules.h"

#include <set>
#include <vector>

class Player;

// What players begin with, before the families add their shares.
void BeginAsNewcomer(Player& player);
/// Today is the last of his `days`.
void BeginAsVeteran(Player& player, int days);
void BeginAsInvented(Player& player);
/// With each new day: now and then he gains a level.
void GrowOlder(Player& invented);

/// What the families tell of the ready-made veteran alike.
namespace Veteran {

inline constexpr int kLastStage = 30; // of the ordinary ones that he has won
inline constexpr int kLastFloor = 12; // of the trial tower
/// Of the rewards that he has reached, the first before the others, he has taken all but the last two: so every screen
/// has something to give.
std::set<int> Taken(std::vector<int> reached);
/// The same for the rewards of a table, of which `reached` accepts the rows.
template <class Table, class Test> std::set<int> Taken(Test reached)
{
    std::vector<int> ids;
    const auto& keys = Rules::Loaded<Table>().Keys();
    for (size_t row = 0; row < keys.size(); ++row) {
        if (reached(Rules::Rows<Table>()[row])) {
            ids.push_back(static_cast<int>(keys[row]));
        }
    }
    return Taken(std::move(ids));
}

}

/// The players who fill rankings, guilds and chats. The first is the strongest.
namespace Invented {

inline constexpr int kFirstId = 501; // to the client 100, 10000 to 100000 and 2000001 to 2004333 are robots
inline constexpr int kCount = 60;
/// The first ones are dealt out to the guilds 1 to 6 in turn; the rest have none.
inline constexpr int kInGuilds = 54, kGuilds = 6;
inline constexpr const char* kGuildNames[kGuilds]
    = { "云上人家", "攀绳骑士", "毛线联盟", "瞌睡爪子", "南瓜小队", "今天打结" };

}
