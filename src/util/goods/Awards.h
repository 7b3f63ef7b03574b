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
/// The description of so many time-skip items; that of any other item stays as it is.
std::string ConvertToTimeItemDes(std::string_view input, int itemId, int count);

}
