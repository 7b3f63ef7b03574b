#pragma once

#include "base/DateTime.h"
#include "ui/kit/View.h"

/// How ranked grades and seasons are shown.
namespace GradeLook {

/// Empty for a grade without a row.
std::string Name(int gradeId);
std::string Cup(int gradeId);
int OfScore(int score); // 0: none

/// A <GradeStars>.
void ShowStars(View stars, int score);
/// The same, and the cup "SP_icon".
void ShowCupAndStars(View view, int score);

/// Of the running season: one that has ended is followed by the next. Unset until the server has told.
DateTime SeasonEnd();
void ShowSeasonDates(View label);

}
