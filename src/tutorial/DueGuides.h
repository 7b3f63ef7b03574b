#pragma once

#include "ui/framework/EUIResID.h"

/// When a guide is due. It waits for the player at home or on the stage map and never leads him there.
namespace DueGuides {

/// A guide that begins at home: it has steps, isn't finished, and the player has what it is about.
bool IsDue(int guideId);
/// The first of those in the order of the script; 0 for none. Reports the one that the player has outgrown.
int AtHome();
/// The function that it introduces, an `UnLockType`; 0 for none.
int FunctionOf(int guideId);
/// The guide that the stage map begins now; 0 for none. Reports those that the player has outgrown.
int OnStageMap();
/// The battle button leads to all modes, no longer straight into a match: so it does from a level on, and earlier for
/// whom a first duel has brought beyond level 1 and who knows what its chest is for.
bool ChoosesModes();
/// The guide to a function that the player finds by himself when he opens this screen; 0 for none. Those that bring a
/// gift to try it with still come.
int FoundBy(EUIResID screen);
/// The player has skipped a guide: until he logs in again none is due but those to what opens from now on.
void Rest();

}
