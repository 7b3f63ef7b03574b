#pragma once

class GameManager;

/// What may happen at the end of a turn. The order counts: both sides of a battle and its replay go through all of it
/// alike.
namespace TurnEnd {

/// Whether anything shows. Every check is asked each time.
bool IsAnythingDue(GameManager& battle);
/// Plays what is due for the side that has just played, and forgets the turn's props and abilities.
void Play(GameManager& battle);
void Forget(GameManager& battle);

}
