#pragma once

#include "features/BeastInfo.h"
#include "ui/kit/View.h"

class DataBeastDetail;

/// What the pages of the beast screen draw alike.
namespace BeastLook {

/// The portrait, "LB_Name" and a <BeastQuality>.
void ShowKind(View view, const DataBeastDetail& kind, std::string_view portrait = "SP_Beast");
/// "FR_Star" and "FR_Level".
void ShowGrowth(View view, int level, int star);
/// A <BeastState>: whether it leads, helps or wards.
void ShowState(View mark, const BeastInfo& beast);
/// A <BeastPieces>: those for its next star, or for making it.
void ShowPieces(View bar, int typeId);
/// The <BeastSkill>s "Skill_Zhu" and "Skill_Bei".
void ShowSkills(View view, const DataBeastDetail& kind, const BeastInfo& beast);
/// A skill's text with its value at so many stars.
std::string SkillText(const std::string& words, const std::vector<float>& byStar, int star);
/// From "SSS" to "D", for one of its four attributes, counted from 1.
std::string_view Grade(int typeId, int flag);
void SetAttrFlag(View mark, int typeId, int flag);
/// A grid of <BeastRate>: the names and grades of all four.
void ShowGrades(View grid, int typeId);

std::string AttributeName(int attribute);
/// "+13" for 12.5.
std::string Gain(float value);
/// "15%" for 0.15.
std::string Percent(float share);

}
