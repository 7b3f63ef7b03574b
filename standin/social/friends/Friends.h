#pragma once

#include "standin/Keeper.h"

#include <set>

class Player;

namespace Friends {

struct Circle {
    static constexpr auto kSavedAs = "friends";
    void Keep(Keeper& keep) { keep(friends, applicants, recent); }

    std::set<int> friends, applicants;
    std::vector<int> recent; // contacts, the oldest first
};

const std::set<int>& Of(const Player& player);
bool Are(const Player& player, int otherId);
/// Both get the other; nobody is told.
void Make(Player& one, Player& other);
/// What his animals wish for, as a yard ("id", "typeId") and a list of friends ("passivityId", …) tell it.
ActionParam::List WishesOf(const Player& player);
/// Takes what the animal wants from the guest, or refuses. Returns that item.
int MeetWish(Player& guest, Player& host, int animal);

}
