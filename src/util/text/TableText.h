#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Geometry.h"
#include "base/Lists.h"

#include <array>
#include <map>
#include <optional>

/// Lists inside texts: values separated by ',', groups by ';'. A value that isn't of the asked kind throws
/// `std::invalid_argument`.
namespace Util {

/// Pieces between any of these characters, empty ones too.
Strings SplitStr(std::string_view text, std::string_view separators);

/// Empty pieces are skipped.
Ints GetArticle_Int(std::string_view text);
inline Ints GetList_Int(std::string_view text) { return GetArticle_Int(text); }
std::vector<uint32_t> GetArticle_Uint(std::string_view text);
Floats GetArticle_Float(std::string_view text);
/// Nothing for the word "null".
std::optional<Floats> GetList_Float(std::string_view text);
/// Each piece with its line feeds.
Strings GetArticle_String(std::string_view text);

/// An empty group gives an empty list.
IntLists GetArticle_Int_List(std::string_view text);
inline IntLists GetArticle_Int_List_List(std::string_view text) { return GetArticle_Int_List(text); }
FloatLists GetArticle_Float_List(std::string_view text);
StringLists GetArticle_String_List(std::string_view text);

/// The first two values of each group; a shorter group counts as 0, 0.
std::vector<std::array<int32_t, 2>> GetArticle_Int_v2(std::string_view text);
std::vector<std::array<uint32_t, 2>> GetArticle_Uint_v2(std::string_view text);
/// The first five pieces of each group; missing ones are empty.
std::vector<std::array<std::string, 5>> GetStringFiveDimensional(std::string_view text);

/// "key,value;key,value": groups that aren't pairs are skipped, the last value of a key counts.
Dict<int32_t, int32_t> GetDic_IntType(std::string_view text);
Dict<int32_t, std::string> GetDic_StringType(std::string_view text);
/// The values are ticks.
Dict<int32_t, DateTime> GetDic_DateTimeType(std::string_view text);
std::map<int32_t, int32_t> GetDicSorted_IntType(std::string_view text);
Dict<std::string, std::string> GetNewbee_GuidanceTriggers(std::string_view text);
/// Such lists separated by '|'. A key that comes twice in one of them throws.
std::vector<Dict<std::string, std::string>> GetList_Dic_StringType(std::string_view text);

/// "1.5,2": what is missing is 0.
Vec2 GetVector2(std::string_view text);
struct Vector3 {
    float x = 0, y = 0, z = 0;
    bool operator==(const Vector3&) const = default;
};
Vector3 GetVector3(std::string_view text);
/// Empty groups are skipped.
std::vector<Vec2> GetVector2Array(std::string_view text);
std::vector<Vector3> GetVector3Array(std::string_view text);
/// An empty group is the origin.
std::vector<Vec2> GetVector2List(std::string_view text);
/// Such lists separated by '%'.
std::vector<std::vector<Vec2>> GetVector2ListList(std::string_view text);
inline std::vector<std::vector<Vec2>> ToVector2ListArray(std::string_view text) { return GetVector2ListList(text); }

}
