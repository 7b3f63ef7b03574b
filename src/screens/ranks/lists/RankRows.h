#pragma once

#include "core/EventManager.h"
#include "ui/kit/Players.h"

enum class ERankType : int { start, championShip, topPlayers, otherRanks };

/// `EID_UpdateRankIcon`: a listed player has another head.
struct EventParamUpdateRankIcon : EventParam {
    int rank = 0; // his row, from 0
    ERankType rankType = ERankType::start;
    std::string icon;
};

/// The rows that the pages of the rankings share.
namespace RankRows {

/// `askedAt` in seconds since the start.
bool IsOlderThan(double seconds, double askedAt);
/// "Lv 60  …"
std::string LevelAnd(int level, std::string_view more);
Kit::RankEntry OwnEntry(int rank, std::string detail, std::string value = {});

/// A <RankRow> of a player: a tap opens his profile, and his head swells under the finger.
void ShowPlayer(View row, const Kit::RankEntry& entry);
/// The ranked score in a <ScoredRow>: the grade's cup and name, and the stars within it.
void ShowScore(View row, int score);
/// The listener of `EID_UpdateRankIcon` for a list of that type.
EventCallBack UpdateRankIcon(View list, ERankType type);

}
