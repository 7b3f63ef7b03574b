/*
 * Links grade levels to the rights they bring and finds the description for a kind of right. The
 * results point into the rows of TableGradeRight and are not copies.
 */
#include "tables/ranks/GradeRightTables.h"
#include "core/Manager.h"

TableGradeEncourage& TableGradeEncourage::Instance() { return Singleton<TableGradeEncourage>::Instance(); }

TableGradeLevel& TableGradeLevel::Instance() { return Singleton<TableGradeLevel>::Instance(); }

TableGradeRight& TableGradeRight::Instance() { return Singleton<TableGradeRight>::Instance(); }

std::vector<const DataGradeRight*> DataGradeLevel::MiniRights() const
{
    // Scans the whole rights table at each call, so keep the result when it is needed repeatedly.
    return TableGradeRight::Instance().Where(
        [this](const DataGradeRight& right) { return static_cast<uint32_t>(right.LevelID) == ID; });
}

int TableGradeLevel::MaxLevel() const
{
    const std::vector<uint32_t>& levels = Keys();
    // Takes the largest key, whatever the order or gaps: {1, 5, 2} gives 5.
    return levels.empty() ? 0 : static_cast<int>(*std::ranges::max_element(levels));
}

Maybe<const std::string> TableGradeRight::GetText(int type) const
{
    const auto right = First([=](const DataGradeRight& row) { return row.Right == type; });
    return right ? &right->RightDes : nullptr;
}

Maybe<const std::string> TableGradeRight::GetText(std::span<const int> types) const
{
    for (const int type : types) {
        // A kind counts as found once it has a row, even if its text is empty.
        if (const auto text = GetText(type)) {
            return text;
        }
    }
    return nullptr;
}
