/*
 * Answers questions about gems from the gem, combination and item tables and from the player's
 * bag, and supplies the orders in which lists are shown. GetGemCombinationList narrows the
 * combinations to one kind, GemCombination picks from such a list the one that the inlaid gems
 * complete, and GemCombinationLevel tells its strength. Lookups that find nothing give null.
 */
#include "util/room/Gems.h"

#include "core/player/PlayerBag.h"
#include "settings/EquipmentSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/Language.h"

#include <tuple>

namespace Util {

std::vector<const DataGemCombination*> GetGemCombinationList(int kind)
{
    std::vector<const DataGemCombination*> kept;
    for (const DataGemCombination& row : TableGemCombination::Instance().Values()) {
        // A combination has no kind of its own; it takes that of the first gem with its first
        // attribute.
        const int attribute = row.Combination.empty() ? 0 : row.Combination[0];
        const auto gem = TableGemProperty::Instance().First(
            [=](const DataGemProperty& property) { return property.property_type == attribute; });
        // Compares with the last row kept, so just neighbouring repeats fall away: property types
        // 5, 5, 7, 5 of the right kind leave 5, 7, 5.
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
        // Ids without a table row are skipped, unlike an empty slot.
        if (const auto gem = TableGemProperty::Instance()[static_cast<uint32_t>(id)]) {
            attributes.push_back(gem->property_type);
        }
    }
    const auto covered = [&](int attribute) { return std::ranges::find(attributes, attribute) != attributes.end(); };
    for (const DataGemCombination* row : gemCombinationList) {
        // One gem is enough for an attribute, even if the row lists it twice. The order of the
        // list decides between several complete rows.
        if (std::ranges::all_of(row->Combination, covered)) {
            return row;
        }
    }
    return nullptr;
}

int GemCombinationLevel(const std::vector<int>& gemList)
{
    // Also the upper limit, and the result when no gem is known. Grades 4, 2 and 7 give 2.
    int lowest = 10;
    for (const int id : gemList) {
        if (const auto gem = TableGemProperty::Instance()[static_cast<uint32_t>(id)]) {
            lowest = std::min(lowest, gem->grade);
        }
    }
    return lowest;
}

GoodList GetGemListByType(int type, int kind)
{
    GoodList gems;
    for (const auto& good : PlayerBag::Instance().goodList) {
        // The gem row is checked before the kind is asked for.
        if (good->type() == type && good->GemPropertyData() && good->gemKind() == kind) {
            gems.push_back(good);
        }
    }
    return gems;
}

Maybe<const DataItem> GetIdByGemTypeAndGemId(int type, int id)
{
    return TableItem::Instance().GetDataByItemTypeAndItemId(type, id);
}

Maybe<const DataItem> GetItemByGemPropertyType(int type)
{
    const auto gem
        = TableGemProperty::Instance().First([=](const DataGemProperty& row) { return row.property_type == type; });
    return gem ? GetIdByGemTypeAndGemId(GameDefines::GemItemType, static_cast<int>(gem->id)) : nullptr;
}

Maybe<const DataItem> GetItemByCombinationId(int nameId)
{
    return TableItem::Instance().First([=](const DataItem& row) { return row.itemName_id == nameId; });
}

Maybe<const DataGemProperty> GetGemDataByTypeAndGrand(int type, int grand)
{
    return TableGemProperty::Instance().First(
        [=](const DataGemProperty& row) { return row.property_type == type && row.grade == grand; });
}

std::vector<const DataGemProperty*> GetDataGemPropertyByGrade(int propertyType, const GoodList& canInlayGemList)
{
    std::vector<const DataGemProperty*> gems;
    for (const auto& good : canInlayGemList) {
        // Two goods with the same gem put its row in the list twice.
        const auto gem = good->GemPropertyData();
        if (gem && gem->property_type == propertyType) {
            gems.push_back(gem.Get());
        }
    }
    return gems;
}

bool GemPropertySort(const DataGemProperty& a, const DataGemProperty& b)
{
    // The swapped sides make it descending: attribute 3 with grade 1 comes before attribute 2 with
    // grade 9.
    return std::tie(b.property_type, b.grade) < std::tie(a.property_type, a.grade);
}

bool GemPropertySortGrade(const DataGemProperty& a, const DataGemProperty& b)
{
    return std::tie(b.grade, b.property_type) < std::tie(a.grade, a.property_type);
}

bool SortPropByQuality(int propA, int propB)
{
    const auto quality = [](int id) {
        const auto row = TableProps::Instance()[static_cast<uint32_t>(id)];
        // An unknown prop counts as quality 0 and so goes towards the end.
        return row ? row->quality : 0;
    };
    return quality(propB) < quality(propA);
}

bool SortGoodByQuality(const Ptr<GoodData>& a, const Ptr<GoodData>& b)
{
    const auto colour = [](const GoodData& good) {
        const auto item = good.ItemData();
        // A good without an item counts as colour 0 and goes towards the front.
        return item ? item->itemColor : 0;
    };
    return colour(*a) < colour(*b);
}

std::string GetGrowTypeByGrowLevel(int growLevel)
{
    constexpr int kFirstWord = 530011;
    constexpr int kLevels = 5;
    // The words have consecutive ids, so level 3 reads 530013.
    return growLevel >= 1 && growLevel <= kLevels ? GetLanguageStr(kFirstWord + growLevel - 1) : "";
}

}
