#pragma once

#include "base/Maybe.h"

class DataMainActivity;

/// What the player's model asks of features that aren't written yet. An operation goes from here, with its callers,
/// once its owner is there.
namespace Neighbours {

/// TableMainActivity::GetCurData
Maybe<const DataMainActivity> RunningActivity(int type);
/// UI_EventZhanXing::IsOpened
bool IsStarDivinationOpen();
/// TableUnlockLevel::IsUnLock
bool IsFunctionUnlocked(int id);
/// UI_Tips::ShowFightPowerChange
void ShowFightPowerChange(int oldPower, int newPower, bool isInRoom);

}
