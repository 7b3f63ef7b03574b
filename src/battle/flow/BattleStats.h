#pragma once

#include "battle/Forward.h"

/// Where the attributes of field objects come from. Players' units have them from their equipment and formation, the
/// others from a row of the ability table that their mode names.
namespace BattleStats {

enum class Source { None, GuildWar, Stage, Boss, Tower, Rescue, AI, Equipment };

/// Some attributes differ in a few modes.
enum Rule : unsigned {
    GuildWarFixed = 1, // the same for everybody in a city war
    PracticeCounts = 2, // the practice stage counts as a stage
    TowerCounts = 4, // the trial tower has its own row
    RescueScales = 8, // the rescue map's opponents grow with its positions and the player's days
};

struct Value {
    Source source = Source::None;
    float amount = 0;
};
Value Find(ATKAndDamage& atk, int attribute, unsigned rules);

/// The computer's side of a versus battle.
bool IsAISide(const ATKAndDamage& atk);
/// An attribute in a row of the ability table; 0 when there is none.
float Ability(int row, int attribute);
/// What stages multiply equipment and abilities by.
float StageFactor();
/// 1 without stars.
float StarFactor(int stars);
/// What the rescue map's opponents are multiplied by, for its positions and the player's days.
float RescueFactor();

}
