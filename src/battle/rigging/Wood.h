#pragma once

#include "battle/field/ATKAndDamage.h"

class DataWeapons;
enum class ItemTextureType : int;

/// What ropes, boards and knots have in common.
namespace Wood {

/// `ATKAndDamage::NoticeHitPoints` for all three.
void NoticeHitPoints(ATKAndDamage& atk);
/// For boards and knots.
bool IsHardStick(ATKAndDamage& atk);
/// The hit sounds of a weapon on hard and on soft pieces.
void PlayHit(DamageType weapon, bool hard, int DataWeapons::* hardSound, int DataWeapons::* softSound);
/// Hit points by the number of boards above: more for what carries more. 0 and a log line for a place that the layout
/// of its side doesn't have.
float LayerFactor(const ATKAndDamage& atk);
/// The state that shows at a share of hit points: 0 intact to 3; -1 when nothing is left.
int StateOf(float share);
/// The pictures of all states, intact first. States without one are left out.
std::vector<std::string> Pictures(ItemTextureType type, int id);

}
