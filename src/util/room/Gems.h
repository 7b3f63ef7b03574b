#pragma once

#include "core/player/GoodData.h"

#include <string>
#include <vector>

class DataGemCombination;

namespace Util {

/// The combinations that gems of a kind can make: 1 for board equipment, 2 for animal equipment.
std::vector<const DataGemCombination*> GetGemCombinationList(int kind);
/// The first of these combinations whose attributes the inlaid gems all cover. An empty slot (0) spoils it.
const DataGemCombination* GemCombination(
    const std::vector<int>& GemList, const std::vector<const DataGemCombination*>& gemCombinationList);
/// How much a combination of these gems gives: the lowest of their grades.
int GemCombinationLevel(const std::vector<int>& gemList);

/// The player's gems of an item type and a kind.
GoodList GetGemListByType(int type, int kind);
Maybe<const DataItem> GetIdByGemTypeAndGemId(int type, int id);
/// The item of the first gem that raises an attribute.
Maybe<const DataItem> GetItemByGemPropertyType(int type);
/// The first item with this name.
Maybe<const DataItem> GetItemByCombinationId(int nameId);
Maybe<const DataGemProperty> GetGemDataByTypeAndGrand(int type, int grand);
/// Those of the listed gems that raise an attribute.
std::vector<const DataGemProperty*> GetDataGemPropertyByGrade(int propertyType, const GoodList& canInlayGemList);

// --- orders, for `std::stable_sort`

bool GemPropertySort(const DataGemProperty& a, const DataGemProperty& b); // by attribute, then by grade, highest first
bool GemPropertySortGrade(const DataGemProperty& a, const DataGemProperty& b); // by grade, then by attribute
bool SortPropByQuality(int propA, int propB); // best first
bool SortGoodByQuality(const Ptr<GoodData>& a, const Ptr<GoodData>& b); // plainest first
constexpr auto SortSwopByPrice = [](const auto& a, const auto& b) { return a->onePrice < b->onePrice; };
constexpr auto MyListSort = [](const auto& a, const auto& b) { return a->typeId < b->typeId; };

/// The word for a level of growth, 1 to 5; empty for any other.
std::string GetGrowTypeByGrowLevel(int growLevel);

}
