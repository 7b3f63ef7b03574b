#pragma once

#include "features/ranks/HonorKinds.h"

#include <string>

/// The values of the honour rank in words. What has no row is empty.
namespace HonorText {

std::string StageName(int stage);
std::string GradeAndStars(int score);
std::string DaysOnTop(int days);
/// What the first place has to reach for an award.
std::string Target(HonorRankType kind, int value);

}
