#pragma once

/// What the account's lasting grade has for the player.
namespace GradeAwards {

bool IsDailyAwardTaken();
/// His coins are enough for the first right that can still grow.
bool CanRaiseRight();

}
