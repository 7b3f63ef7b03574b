#pragma once

#include "standin/Realm.h"

/// When players are there. Most of the invented are always about; the others look in once a day, each at a time of his
/// own. Whatever one of them does before others asks here first.
namespace Presence {

bool IsAbout(const Player& player);
DateTime LastSeen(const Player& player);
/// Since 05:00. Who wasn't has done nothing today.
bool WasHereToday(const Player& player);
/// One of the invented who are about, another for each turn.
Player& Somebody(Realm& realm, int turn);

}
