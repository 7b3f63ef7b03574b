#pragma once

#include <string>
#include <string_view>
#include <vector>

/// What sweeps and time-skip items bring; it follows what the player has reached.
namespace Util {

int GetRoleBreakStoneAward();
inline int GetBreakStoneParam() { return GetRoleBreakStoneAward(); }
int GetSweepBreakStoneAward();
int GetSweepExpAward(int stageID);
int GetSweepSoloStoneAward(int stageID);
std::vector<int> GetTrialParam(); // three counts
int GetBreakSandParam(int itemId);
int GetMoneySandParam(int itemId);
/// An item's description with what depends on the player: how much so many time-skip items bring him, what pieces of
/// an animal or a board do next. That of any other item stays as it is.
std::string ConvertToTimeItemDes(std::string_view input, int itemId, int count);

}
