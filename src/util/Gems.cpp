/*
 * GetGemCombinationList narrows the combination table to the rows for one kind of gem, and
 * GemCombination looks through such a list for the first row that the inlaid gems satisfy. Table
 * order is kept throughout, so it decides between several fitting rows.
 */
#include "util/Gems.h"

#include "tables/EquipmentTables.h"

namespace Util {

std::vector<const DataGemCombination*> GetGemCombinationList(int kind)
{
    std::vector<const DataGemCombination*> kept;
    for (const DataGemCombination& row : TableGemCombination::Instance().Values()) {
        const int attribute = row.Combination.empty() ? 0 : row.Combination[0];
        const auto gem = TableGemProperty::Instance().First(
            [=](const DataGemProperty& property) { return property.property_type == attribute; });
        // Just the last kept row is compared, so a type is dropped only in a run: types 3, 3, 4, 3
        // of the right kind keep the first, third and fourth row.
        const int last = kept.empty() ? 0 : kept.back()->property_type;
        if (gem && gem->kind == kind && row.property_type != last) {
            kept.push_back(&row);
        }
    }
    return kept;
}

const DataGemCombination* GemCombination(
    const std::vector<int>& GemList, const std::vector<const DataGemCombination*>& gemCombinationList)
{
    std::vector<int> attributes;
    for (const int id : GemList) {
        if (id == 0) {
            return nullptr;
        }
        if (const auto gem = TableGemProperty::Instance()[static_cast<uint32_t>(id)]) {
            attributes.push_back(gem->property_type);
        }
    }
    const auto covered = [&](int attribute) { return std::ranges::find(attributes, attribute) != attributes.end(); };
    for (const DataGemCombination* row : gemCombinationList) {
        // Surplus and duplicate gems do no harm.
        if (std::ranges::all_of(row->Combination, covered)) {
            return row;
        }
    }
    return nullptr;
}

}
