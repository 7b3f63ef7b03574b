/*
 * Turns the text of table cells into typed lists. The public functions only pick the value type;
 * `List` cuts at commas and `Groups` at semicolons, and the `Read` overload for that type converts
 * each piece. A bad number throws out of the whole call, so no partly filled list is returned.
 */
#include "util/TableText.h"

#include <stdexcept>

namespace {

// In the text a line feed is written as a backslash and an n; this makes it a real one.
void Read(std::string_view text, std::string& value) { value = Text::Replace(text, "\\n", "\n"); }

template <class Number> void Read(std::string_view text, Number& value)
{
    const std::optional<Number> number = ParseNumber<Number>(text);
    if (!number) {
        throw std::invalid_argument(Format("not a number: {0}", text));
    }
    value = *number;
}

template <class T> std::vector<T> List(std::string_view text)
{
    std::vector<T> values;
    for (std::string_view piece : Text::SplitViews(text, ',')) {
        if (!piece.empty()) {
            // The element is added first and filled in place. "1,,2" gives 1 and 2, so positions
            // shift when a piece is empty.
            Read(piece, values.emplace_back());
        }
    }
    return values;
}

template <class T> std::vector<std::vector<T>> Groups(std::string_view text)
{
    std::vector<std::vector<T>> groups;
    for (std::string_view group : Text::SplitViews(text, ';')) {
        groups.push_back(List<T>(group));
    }
    return groups;
}

}

namespace Util {

Ints GetArticle_Int(std::string_view text) { return List<int32_t>(text); }
Floats GetArticle_Float(std::string_view text) { return List<float>(text); }
Strings GetArticle_String(std::string_view text) { return List<std::string>(text); }

IntLists GetArticle_Int_List(std::string_view text) { return Groups<int32_t>(text); }
FloatLists GetArticle_Float_List(std::string_view text) { return Groups<float>(text); }
StringLists GetArticle_String_List(std::string_view text) { return Groups<std::string>(text); }

Dict<int32_t, int32_t> GetDic_IntType(std::string_view text)
{
    Dict<int32_t, int32_t> values;
    for (std::string_view group : Text::SplitViews(text, ';')) {
        const std::vector<std::string_view> pair = Text::SplitViews(group, ',');
        // "1,2;3;4,5" gives 1 → 2 and 4 → 5; the lone 3 is dropped without an error.
        if (pair.size() == 2) {
            int32_t key = 0;
            Read(pair[0], key);
            Read(pair[1], values[key]);
        }
    }
    return values;
}

}
