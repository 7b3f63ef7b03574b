#pragma once

#include "ui/kit/Players.h"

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

}
