/*
 * Draws badges for the screens around them: a whole cell, a coloured name, the bonus text, and the
 * title and lines of a suit. The helpers keep no state: the badge gives level, stars and bonus,
 * the tables give icons, names and suit effects. Popups share an Initialize() that wires the close
 * button and the mask; one that overrides it has to call it, as BadgeDevelopPanel does.
 */
#include "screens/collections/badges/BadgeLook.h"

#include "engine/widget/Sprite.h"
#include "features/collections/badges/BadgeMaterials.h"
#include "screens/items/tip/EquipLook.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/ItemLook.h"

namespace {

/// Two bonuses of a tier, from the place `first` on.
std::string SuitLine(const std::string& format, const FloatLists& tier, size_t first, bool active)
{
    const auto entry = [&](size_t place) -> std::string {
        // A missing or short entry gives an empty text, so a suit with a single bonus still fills
        // its line.
        if (place >= tier.size() || tier[place].size() < 3) {
            return {};
        }
        const std::string name = EquipLook::AttributeName(ToInt(tier[place][1]));
        const std::string gain = Format(active ? "[FFd800]{0:0.#}%[-]" : "{0:0.#}%", tier[place][2]);
        return name.empty() ? name : Kit::Gain(name, gain);
    };
    return Format(format, entry(first), entry(first + 1));
}

}

void BadgeLook::SetBadgeItem(View cell, const Badge& badge)
{
    const DataBadgeInfo& row = badge.Data();
    cell["SP_Runes"].Picture(row.Icon);
    Util::SetFreamByQuality(*cell["SP_Frame"].Get<Sprite>(), row.Quality);
    Util::SetBgByQuality(*cell["SP_Color"].Get<Sprite>(), row.Quality);
    cell["LB_Level"].Show(!badge.IsItem()).Text(Kit::Level(badge.Level()));
    const auto career = TableOccupation::Instance().GetData(row.CareerType);
    // A career without a table row hides the icon, and the row is read only when the icon is
    // shown.
    if (cell["SP_Class"].Show(career != nullptr).Shown()) {
        cell["SP_Class"].Picture(career->JobIcon);
    }
    Kit::ShowUnitStars(cell["FR_Star"], badge.Stars);
    // An item carries its item table key as its ID; a real badge has an ID of its own and is
    // looked up by item type and table ID.
    const auto item = badge.IsItem()
        ? TableItem::Instance().GetData(badge.ID)
        : TableItem::Instance().GetDataByItemTypeAndItemId(BadgeMaterials::kBadgeItem, badge.TableID);
    if (item) {
        cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(static_cast<int>(item->id), 0, true);
    }
}

void BadgeLook::ShowName(View label, const Badge& badge)
{
    label.Text(Kit::Words(badge.Data().Name)).Tint(Util::GetQualityColor(badge.Data().Quality));
}

std::string BadgeLook::Bonus(const Badge& badge)
{
    const auto [attribute, value] = badge.Attribute().BaseAttribute;
    return Kit::Words("全队{0} + [ffd800]{1}[-]", EquipLook::AttributeName(attribute), Format("{0:F1}", value));
}

std::string BadgeLook::SuitTitle(const BadgeSuitInfo& suit)
{
    return Format("{0}({1}/4)", Kit::Words(TableBadgeSeries::Instance().GetData(suit.suitId)->Name), suit.count);
}

void BadgeLook::ShowSuitLines(View lines, int seriesId, int pieces)
{
    const DataBadgeSeries& series = *TableBadgeSeries::Instance().GetData(seriesId);
    // With 3 pieces the first line is lit and the second stays grey.
    const bool half = pieces >= 2, whole = pieces >= Badge::kTypes;
    lines["LB_2Suit"]
        .Text(SuitLine(Kit::Words("2件套：  {0}   {1}"), series.Attribute1, 0, half))
        .Tint(half ? "plum" : "stone-shade");
    // This line reads places 2 and 3 of its list, where the one above reads 0 and 1.
    lines["LB_4Suit"]
        .Text(SuitLine(Kit::Words("4件套：  {0}   {1}"), series.Attribute2, 2, whole))
        .Tint(whole ? "plum" : "stone-shade");
}

void BadgePopup::Initialize()
{
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
}
