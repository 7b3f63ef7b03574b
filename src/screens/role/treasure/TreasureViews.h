#pragma once

#include "ui/kit/View.h"

class DataTreasureLevel;
class DataTreasureSkill;
struct Treasure;

/// What only shows the player's treasures and changes nothing.
namespace TreasureViews {

/// A <TreasureStand>: the treasure with its glitter, and its name.
void ShowLarge(View stand, const Treasure& treasure);
/// "PT_Common" and "PT_Special" below `holder`: the glitter of a treasure's quality, and its own. 0 puts them out.
void ShowGlitter(View holder, int type, float size);
/// A <SkillStrip>.
void ShowSkillStrip(View strip, const DataTreasureSkill& skill);
/// A <PassiveSkill>.
void ShowPassiveSkill(View strip, const DataTreasureSkill& skill);
/// How many of the skill's treasures are active.
size_t ActiveLinks(const DataTreasureSkill& skill);
/// Empty for a level without one.
std::string LevelEffect(const DataTreasureLevel& row);
/// The next better effect and its level; empty when none is left.
std::string NextEffect(const DataTreasureLevel& row);

/// A line of a <StepList>; it is pale until it is reached.
struct Step {
    std::string name, text;
    bool reached = false;
};
void ShowSteps(View list, const std::vector<Step>& steps);

/// The layout TreasureSteps: what the levels of a treasure bring.
void PopEffects(View box, int type);
/// The layout FR_UpstarView: what its stars bring.
void PopStars(View box, int type);
/// The layout FR_WeaponView: a treasure as it would be at its start.
void PopPreview(View box, int type, Callback<int> openSkill);

}
