#pragma once

#include "ui/kit/View.h"

enum class AddFriendType : int;

namespace Kit {

struct Head {
    int id = 0;
    std::string icon {}; // empty: the server is asked once the head is in view
    int frame = 0;
    int topRank = 0;
};
Head OwnHead();
/// A <PlayerHead>; a tap opens the player's profile. For something else, `Click` the view afterwards.
void ShowHead(View view, const Head& head);
/// Nothing happens for a robot. `from` is where a friendship that is asked for there begins; without it, where the
/// screen has said.
void OpenProfile(int playerId, AddFriendType from = {});

struct RankEntry {
    int rank = 0; // from 1; less: not ranked
    Head head {};
    std::string name {};
    std::string detail {}; // below the name: level, guild
    std::string value {};
};
/// A <RankRow>: medals for the first three, the player's own row marked, the profile on a tap.
void ShowRank(View row, const RankEntry& entry);

}
