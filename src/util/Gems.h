#pragma once

#include <vector>

class DataGemCombination;

namespace Util {

/// The combinations that gems of a kind can make: 1 for board equipment, 2 for animal equipment.
std::vector<const DataGemCombination*> GetGemCombinationList(int kind);
/// The first of these combinations whose attributes the inlaid gems all cover. An empty slot (0) spoils it.
const DataGemCombination* GemCombination(
    const std::vector<int>& GemList, const std::vector<const DataGemCombination*>& gemCombinationList);

}
