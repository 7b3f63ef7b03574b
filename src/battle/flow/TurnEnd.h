#pragma once

#include "battle/flow/GameManager.h"

#include <span>

/// What may happen at the end of a turn, each thing in one list. The order counts: both sides of a battle and its
/// replay go through the lists alike.
namespace TurnEnd {

/// Tells whether an effect is due. Every check is asked each time.
using Check = bool (*)(GameManager& battle);
std::span<const Check> Checks();

/// The side that has just played.
struct Side {
    bool left;
    const NodeList& objects;
    const NodeList& animals;
};
/// Plays an effect, if it is due.
using Effect = void (*)(GameManager& battle, const Side& side);
std::span<const Effect> Effects();

/// A field prop that was taken in this turn and takes effect now.
bool IsPropDue(GameManager& battle);
/// Forgets the props and abilities of the turn.
void Clear(GameManager& battle);

}
