/*
 * Converts the text of table cells into points, lists of points and dictionaries, and passes
 * awards through the money rate. The separators nest: `%` parts groups, `;` parts entries and `,`
 * parts the values of an entry. The larger converters build on `ToVector2` and `ForPairs`.
 */
#include "tables/BaseTableData.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "util/goods/MoneyRate.h"

namespace {

/// The first two texts of each "key,value" entry.
template <class Use> void ForPairs(std::string_view text, Use use)
{
    for (std::string_view entry : Text::SplitViews(text, ';')) {
        const std::vector<std::string_view> parts = Text::SplitViews(entry, ',');
        // Entries with fewer than two parts are skipped and further parts ignored: "1,5;7;2,3,9"
        // yields 1 with 5 and 2 with 3.
        if (parts.size() >= 2) {
            use(parts[0], parts[1]);
        }
    }
}

}

// The three overloads replace the award in place, so the caller's unconverted value is gone
// afterwards.
void BaseTableData::CheckAwardString(std::string& award) { award = Util::CheckAwradStringMoneyRate(award); }
void BaseTableData::CheckAwardString(Ints& award) { award = Util::CheckAwradStringMoneyRate(std::move(award)); }
void BaseTableData::CheckAwardString(IntLists& awards) { awards = Util::CheckAwradStringMoneyRate(std::move(awards)); }

Vec2 BaseTableData::ToVector2(std::string_view text)
{
    const std::vector<std::string> parts = Text::Split(text, ",", true);
    // A missing coordinate counts as 0, so "3" becomes (3, 0).
    return { parts.empty() ? 0 : NumberOr<float>(parts[0]), parts.size() < 2 ? 0 : NumberOr<float>(parts[1]) };
}

std::vector<Vec2> BaseTableData::ToVector2Array(std::string_view text)
{
    std::vector<Vec2> points;
    for (const std::string& item : Text::Split(text, ";", true)) {
        points.push_back(ToVector2(item));
    }
    return points;
}

std::vector<std::vector<Vec2>> BaseTableData::ToVector2ListArray(std::string_view text)
{
    std::vector<std::vector<Vec2>> groups;
    for (std::string_view group : Text::SplitViews(text, '%')) {
        // The group is added before its points are read, so "1,2;3,4%5,6" gives one group of two
        // points and one of a single point.
        groups.emplace_back();
        for (std::string_view item : Text::SplitViews(group, ';')) {
            groups.back().push_back(ToVector2(item));
        }
    }
    return groups;
}

Dict<int32_t, int32_t> BaseTableData::ToIntDic(std::string_view text)
{
    Dict<int32_t, int32_t> numbers;
    ForPairs(text, [&](std::string_view key, std::string_view value) { numbers.Set(NumberOr(key), NumberOr(value)); });
    return numbers;
}

Dict<std::string, std::string> BaseTableData::ToStringDic(std::string_view text)
{
    Dict<std::string, std::string> texts;
    ForPairs(text, [&](std::string_view key, std::string_view value) { texts.Set(key, std::string(value)); });
    return texts;
}
