/*
 * Parses the cells of tables into numbers, lists, points and dictionaries. The `Read` overloads
 * turn one piece into a value; `List`, `Groups` and `Pairs` cut a cell into pieces and are
 * combined by the public functions, with "," inside a group and mostly ";" between groups. A piece
 * that should be a number but isn't throws, whereas a pair of the wrong length is passed over.
 * Empty pieces of a list vanish, but empty groups keep their place unless they are removed first.
 */
#include "util/text/TableText.h"

#include <algorithm>
#include <stdexcept>

namespace {

// Tables write a line break as a backslash and an "n".
void Read(std::string_view text, std::string& value) { value = Text::Replace(text, "\\n", "\n"); }

template <class Number> void Read(std::string_view text, Number& value)
{
    const std::optional<Number> number = ParseNumber<Number>(text);
    if (!number) {
        throw std::invalid_argument(Format("not a number: {0}", text));
    }
    value = *number;
}

// The cell holds ticks. Being no template, this overload is preferred to the one for numbers.
void Read(std::string_view text, DateTime& value)
{
    int64_t ticks = 0;
    Read(text, ticks);
    value = DateTime(ticks);
}

template <class T> std::vector<T> List(std::string_view text)
{
    std::vector<T> values;
    for (std::string_view piece : Text::SplitViews(text, ',')) {
        // Skipped pieces leave no gap, so later values move up: "1,,3" is a list of two.
        if (!piece.empty()) {
            Read(piece, values.emplace_back());
        }
    }
    return values;
}

/// `read` of each piece, empty ones too.
template <class F> auto Groups(std::string_view text, char separator, F read)
{
    std::vector<decltype(read(text))> groups;
    for (std::string_view group : Text::SplitViews(text, separator)) {
        groups.push_back(read(group));
    }
    return groups;
}

// All or nothing: "7" gives two zeros, not 7 and 0. Values after the second are ignored, though
// they must still be readable.
template <class T> std::array<T, 2> FirstTwo(std::string_view text)
{
    const std::vector<T> values = List<T>(text);
    return values.size() < 2 ? std::array<T, 2> {} : std::array<T, 2> { values[0], values[1] };
}

/// Hands the two pieces of each pair to `take`.
template <class F> void Pairs(std::string_view text, F take)
{
    for (std::string_view group : Text::SplitViews(text, ';')) {
        const std::vector<std::string_view> pair = Text::SplitViews(group, ',');
        // "1,2,3" and an empty group are both skipped without an error.
        if (pair.size() == 2) {
            take(pair[0], pair[1]);
        }
    }
}

template <class V> Dict<int32_t, V> ByNumber(std::string_view text)
{
    Dict<int32_t, V> values;
    Pairs(text, [&](std::string_view key, std::string_view value) {
        int32_t number = 0;
        Read(key, number);
        V read {};
        if constexpr (std::is_same_v<V, std::string>) {
            // Taken as it stands, so a written "\n" stays two characters here, unlike in
            // `GetArticle_String`.
            read = value;
        } else {
            Read(value, read);
        }
        // The last value of a repeated key counts.
        values.Set(number, std::move(read));
    });
    return values;
}

// "1,2;;3,4;" becomes "1,2;3,4".
std::string WithoutEmptyGroups(std::string_view text) { return Text::Join(Text::Split(text, ";", true), ";"); }

}

namespace Util {

// Cuts at each letter that `separators` contains, not at the whole of it. Empty pieces stay, and
// an empty text gives one empty piece.
Strings SplitStr(std::string_view text, std::string_view separators)
{
    Strings pieces(1);
    for (const char letter : text) {
        if (separators.find(letter) != separators.npos) {
            pieces.emplace_back();
        } else {
            pieces.back() += letter;
        }
    }
    return pieces;
}

Ints GetArticle_Int(std::string_view text) { return List<int32_t>(text); }
std::vector<uint32_t> GetArticle_Uint(std::string_view text) { return List<uint32_t>(text); }
Floats GetArticle_Float(std::string_view text) { return List<float>(text); }
Strings GetArticle_String(std::string_view text) { return List<std::string>(text); }

std::optional<Floats> GetList_Float(std::string_view text)
{
    // The word "null" in upper or lower case means no list at all, which callers can tell from an
    // empty one.
    return Text::ToLower(text) == "null" ? std::nullopt : std::optional(GetArticle_Float(text));
}

IntLists GetArticle_Int_List(std::string_view text) { return Groups(text, ';', GetArticle_Int); }
FloatLists GetArticle_Float_List(std::string_view text) { return Groups(text, ';', GetArticle_Float); }
StringLists GetArticle_String_List(std::string_view text) { return Groups(text, ';', GetArticle_String); }

std::vector<std::array<int32_t, 2>> GetArticle_Int_v2(std::string_view text)
{
    return Groups(text, ';', FirstTwo<int32_t>);
}

std::vector<std::array<uint32_t, 2>> GetArticle_Uint_v2(std::string_view text)
{
    return Groups(text, ';', FirstTwo<uint32_t>);
}

std::vector<std::array<std::string, 5>> GetStringFiveDimensional(std::string_view text)
{
    return Groups(text, ';', [](std::string_view group) {
        std::array<std::string, 5> cells;
        const std::vector<std::string_view> pieces = Text::SplitViews(group, ',');
        // Short groups leave the remaining cells empty, and pieces after the fifth are dropped.
        std::copy_n(pieces.begin(), std::min(pieces.size(), cells.size()), cells.begin());
        return cells;
    });
}

Dict<int32_t, int32_t> GetDic_IntType(std::string_view text) { return ByNumber<int32_t>(text); }
Dict<int32_t, std::string> GetDic_StringType(std::string_view text) { return ByNumber<std::string>(text); }
Dict<int32_t, DateTime> GetDic_DateTimeType(std::string_view text) { return ByNumber<DateTime>(text); }

std::map<int32_t, int32_t> GetDicSorted_IntType(std::string_view text)
{
    // For callers that need the keys in rising order.
    std::map<int32_t, int32_t> sorted;
    for (const auto& [key, value] : GetDic_IntType(text)) {
        sorted[key] = value;
    }
    return sorted;
}

Dict<std::string, std::string> GetNewbee_GuidanceTriggers(std::string_view text)
{
    Dict<std::string, std::string> triggers;
    // Repeated keys overwrite one another here.
    Pairs(text, [&](std::string_view key, std::string_view value) { triggers.Set(key, std::string(value)); });
    return triggers;
}

std::vector<Dict<std::string, std::string>> GetList_Dic_StringType(std::string_view text)
{
    // No text means no dictionaries, rather than a list with one empty dictionary.
    if (text.empty()) {
        return {};
    }
    return Groups(text, '|', [](std::string_view group) {
        Dict<std::string, std::string> values;
        Pairs(group, [&](std::string_view key, std::string_view value) {
            // Stricter than the other dictionaries: a key may come only once within a group,
            // though it may return in another one.
            if (values.Contains(key)) {
                throw std::invalid_argument(Format("{0} comes twice", key));
            }
            values.Set(key, std::string(value));
        });
        return values;
    });
}

Vector3 GetVector3(std::string_view text)
{
    Floats values = GetArticle_Float(text);
    // Missing coordinates are 0: "1,2" becomes (1, 2, 0), and an empty text the origin.
    values.resize(3);
    return { values[0], values[1], values[2] };
}

Vec2 GetVector2(std::string_view text)
{
    // A third number is allowed and dropped.
    const Vector3 point = GetVector3(text);
    return { point.x, point.y };
}

// Keeps empty groups as the origin: "1,2;;3,4" gives three points, while `GetVector2Array` gives
// two.
std::vector<Vec2> GetVector2List(std::string_view text) { return Groups(text, ';', GetVector2); }

std::vector<Vec2> GetVector2Array(std::string_view text)
{
    const std::string groups = WithoutEmptyGroups(text);
    // Without this test an empty text could still yield a point at the origin.
    return groups.empty() ? std::vector<Vec2>() : GetVector2List(groups);
}

std::vector<Vector3> GetVector3Array(std::string_view text)
{
    const std::string groups = WithoutEmptyGroups(text);
    return groups.empty() ? std::vector<Vector3>() : Groups(groups, ';', GetVector3);
}

// "%" parts the outer lists, ";" the points and "," the coordinates.
std::vector<std::vector<Vec2>> GetVector2ListList(std::string_view text) { return Groups(text, '%', GetVector2List); }

}
