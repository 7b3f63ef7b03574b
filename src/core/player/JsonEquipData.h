#pragma once

#include "core/player/GoodData.h"

#include <string>
#include <string_view>

/// How the formation texts write what an equipment item has.
namespace JsonEquipData {

/// A value as all formation texts write it, with at most seven significant digits: 3.3 for 3.3000002.
std::string ToSevenDigits(float value);
/// "id,value;" for each property.
std::string GetPropertyListToString(const std::vector<PropertyData>& properties);
/// Throws when a piece isn't two numbers.
std::vector<PropertyData> GetStringToProperList(std::string_view text);
/// "id,id"
std::string GetGemListToString(const std::vector<int>& gems);
std::vector<int> GetStringToGemList(std::string_view text);

}
