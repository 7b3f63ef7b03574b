#pragma once

#include "ui/kit/View.h"

class DataTreasureLevel;
class DataTreasureSkill;
struct Treasure;

/// What only shows the player's treasures and changes nothing.
namespace TreasureViews {

/// A <TreasureStand>: the treasure with its glitter, and its name.
void ShowLarge(View stand, const Treasure& treasure);
/// A <SkillStrip>: the skill, and how many of its treasures are active.
void ShowSkillStrip(View strip, const DataTreasureSkill& skill);
/// Empty for a level without one.
std::string LevelEffect(const DataTreasureLevel& row);

/// A line of a <StepList>; it is pale until it is reached.
struct Step {
    std::string name, text;
    bool reached = false;
};
void ShowSteps(View list, const std::vector<Step>& steps);

// The layout TreasureSteps: what the levels, or the stars, of a treasure bring.
void PopEffects(View box, int type);
void PopStars(View box, int type);
/// The layout TreasurePreview: a treasure as it would be at its start.
void PopPreview(View box, int type, Callback<int> openSkill);

}
