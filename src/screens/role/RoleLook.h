#pragma once

#include "base/Lists.h"
#include "core/player/AttributeDic.h"
#include "ui/kit/View.h"

class DataRoleClothes;
class DataTreasureSkill;
struct Treasure;

/// Fills the templates of role.templates.xml.
namespace RoleLook {

// --- bonuses; percentages are fractions. `pattern` is that of their number; an empty one writes it in full.
bool IsPercentage(int attribute);
std::string BonusName(int attribute); // "Team attack"
std::string Amount(int attribute, float value, std::string_view pattern = "0.#"); // "12", "12.5%"
std::string BonusValue(int attribute, float value, std::string_view pattern = "0.#"); // "+12", "+12.5%"
std::string Bonus(int attribute, float value, std::string_view pattern = "0.#"); // both
std::string BonusLines(const AttributeDic& bonuses, std::string_view pattern = "0.#");
/// The tables of treasures hold percentages as whole numbers.
float FromTreasureTable(int attribute, float value);
/// Entries of an attribute and its value, or of two such pairs.
AttributeDic Bonuses(const FloatLists& entries);
/// A <BonusList>, plain values before percentages. With `next`, each has an arrow to what it will be.
void ShowBonuses(View list, const AttributeDic& bonuses, const AttributeDic& next = {});
/// A row of a <BonusList>; they are light and dark by turns.
void ShowBonusRow(View row, int index, std::string_view name, std::string_view value, std::string_view next = {});
/// The layout FR_PowerView: plain values and percentages side by side.
void PopBonuses(View box, const AttributeDic& bonuses);

// --- the hero
void ShowFigure(View figure, int clothesId);
void ShowTitle(View plaque, int titleId);
std::string TalentName(int stage, int step);
/// An <OutfitCell>.
void ShowOutfit(View cell, const DataRoleClothes& clothes, bool owned, bool worn);

// --- treasures
/// A <TreasureCell>. One of level 0 is a shadow with the level that it would start at.
void ShowTreasure(View cell, const Treasure& treasure);
/// A <SkillCell>; one that isn't active is a shadow.
void ShowSkill(View cell, const DataTreasureSkill& skill, int level, bool active = true);
std::string SkillTitle(const DataTreasureSkill& skill, int level);
std::string SkillText(int skillType, int level);
/// A <Stock>: "12/10", red while it is too little.
void ShowStock(View stock, int item, int64_t owned, int64_t needed, std::string_view label = "LB_Stock");

/// Shows a <RoleWindow> that closes by "BT_Quit", as those of a profile do.
void PopWithQuit(View box);
/// While a finger is on `target`, `show` is told so; none: nothing happens.
void OnPress(View target, Callback<bool> show);

}
