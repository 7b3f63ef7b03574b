#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"
#include "base/Numbers.h"
#include "base/Text.h"

#include <string_view>
#include <vector>

/// How the lists of the player take in what the server sends.
namespace ServerLists {

/// Numbers between ','; empty pieces are skipped, and one that isn't a number is 0, so that the others keep their
/// places.
inline std::vector<int> ToNumbers(std::string_view text)
{
    std::vector<int> numbers;
    for (const std::string_view piece : Text::SplitViews(text, ',')) {
        if (!piece.empty()) {
            numbers.push_back(NumberOr<int>(piece));
        }
    }
    return numbers;
}

/// "id,count;…"; other pieces are skipped.
inline Dict<int, int> ToCounts(std::string_view text)
{
    Dict<int, int> counts;
    for (const std::string_view piece : Text::SplitViews(text, ';')) {
        if (const auto parts = Text::SplitViews(piece, ','); parts.size() == 2 && ParseNumber<int>(parts[0])) {
            counts.Set(NumberOr<int>(parts[0]), NumberOr<int>(parts[1]));
        }
    }
    return counts;
}

/// The record with that id, made when there is none.
template <class T, class Id> Ptr<T> FindOrAdd(std::vector<Ptr<T>>& records, Id T::* key, int id)
{
    for (const auto& record : records) {
        if (record.Get()->*key == id) {
            return record;
        }
    }
    auto record = MakePtr<T>();
    record.Get()->*key = id;
    return records.emplace_back(record);
}

}
