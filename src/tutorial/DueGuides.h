#pragma once

/// When a guide is due. It begins at home or on the stage map.
namespace DueGuides {

/// A guide that begins at home: it has steps, isn't finished, and the player has what it is about.
bool IsDue(int guideId);
/// Whether home has one to begin.
bool WaitAtHome();
/// The first of those in the order of the script; 0 for none. Reports the one that the player has outgrown.
int AtHome();
/// The function that it introduces, an `UnLockType`; 0 for none.
int FunctionOf(int guideId);
/// The guide that the stage map begins now; 0 for none. Reports those that the player has outgrown.
int OnStageMap();
/// The chapter in which that guide has its target; 0 where any will do.
int ChapterOnStageMap();

}
