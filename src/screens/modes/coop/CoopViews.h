#pragma once

#include "core/Forward.h"
#include "ui/kit/View.h"

/// What the screens of the boss for two show alike.
namespace CoopViews {

std::string DifficultyName(int difficulty);
/// The one that the player fights next.
int NextDifficulty(int stageID);
/// The first `most` rewards of a stage at a difficulty, or at any (0).
size_t CreatReward(int stageID, View awardGrid, int difficulty, size_t most);
/// A <CoopDifficulties>. Those above the next after `passed` are dull, but can be tapped to learn why.
void ShowDifficulties(View buttons, int chosen, int passed, Callback<int> choose);
/// A player has been tapped: his card comes with `EID_SimpleInfomation`, oneself has the profile, a robot nothing.
void AskForCard(int playerId);
/// Shows the card that `EID_SimpleInfomation` brings.
void ShowCard(Maybe<EventParam> param);

}
