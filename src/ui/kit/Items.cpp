/*
 * Fills cells with an item's picture, grade, count and name. ShowItems drops unusable rewards and
 * has ShowItem fill a cell for each of the others; ShowItem reads the table row, leaves picture
 * and quality to ShowIcon and adds what depends on the item's type. A reward is a list with the id
 * first and the count second. Together merges such lists and touches no cell.
 */
#include "ui/kit/Items.h"

#include "engine/widget/Sprite.h"
#include "features/items/GoodRules.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Lists.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"
#include "util/text/Language.h"

namespace {

Maybe<const DataItem> ItemRow(int itemId) { return TableItem::Instance().GetData(static_cast<uint32_t>(itemId)); }

/// Cells that aren't made of the template have other names for the same parts.
View PartOfCell(const View& cell, std::initializer_list<std::string_view> names)
{
    // The order of the names is their priority: a cell with both "SP_ItemBg" and "SP_Bg" gives the
    // first.
    for (const std::string_view name : names) {
        if (const View part = cell.Optional(name)) {
            return part;
        }
    }
    return {};
}

std::string_view GradeLetters(int quality)
{
    constexpr int kFirstNamed = 4;
    constexpr std::string_view kLetters[] = { "SR", "SSR", "XR", "XR+", "XXR", "XXR+" };
    // A quality below 4 turns into a huge number in the cast, so one comparison guards both ends.
    // Quality 5 gives place 1, "SSR"; 3 and 10 give no letters.
    const auto place = static_cast<size_t>(quality - kFirstNamed);
    return place < std::size(kLetters) ? kLetters[place] : "";
}

}

void Kit::ShowIcon(View cell, std::string_view icon, int quality)
{
    const View picture = PartOfCell(cell, { "SP_ItemIcon" });
    (picture ? picture : cell["SP_Icon"]).Picture(icon);
    if (const Maybe<Sprite> frame = PartOfCell(cell, { "SP_Frame", "SP_ItemFrame" }).Get<Sprite>()) {
        Util::SetFreamByQuality(*frame, quality);
    }
    if (const Maybe<Sprite> ground
        = PartOfCell(cell, { "SP_ItemBg", "SP_IconBg", "SP_BgColor", "SP_Color", "SP_Bg" }).Get<Sprite>()) {
        Util::SetBgByQuality(*ground, quality);
    }
    // Empty letters are written too, which clears the grade of an item shown in this cell before.
    cell.Optional("LB_Grade").Text(GradeLetters(quality)).Tint("paper");
}

void Kit::ShowItem(View cell, int itemId, int64_t count)
{
    const Maybe<const DataItem> item = ItemRow(itemId);
    // An unknown id hides the cell and leaves its parts untouched; a known one brings back a cell
    // hidden earlier.
    if (!cell.Show(item != nullptr).Shown()) {
        return;
    }
    ShowIcon(cell, item->icon_little, item->itemColor);
    // Has to follow ShowIcon, which writes grade letters into the same label; a gem shows its
    // level there instead.
    if (const auto gem = item->itemtype == GameDefines::GemItemType
            ? TableGemProperty::Instance()[static_cast<uint32_t>(item->itemId)]
            : nullptr) {
        cell.Optional("LB_Grade").Text(Kit::Level(gem->grade));
    }
    cell.Optional("SP_Piece")
        .Show(EShopItemType::IsPieces(item->itemtype) || item->itemtype == GoodRules::kTreasurePiece);
    // A count of zero empties the label; ShowItems passes zero for a reward that names no count.
    cell.Optional("LB_Num").Text(count > 0 ? "x" + Util::PetMoneyConvert(count) : "");
    if (const View name = cell.Optional("LB_ItemName")) {
        name.Text(ItemName(itemId));
    }
    cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(itemId);
}

void Kit::ShowItems(View cells, const std::vector<std::vector<int>>& rewards)
{
    IntLists known = rewards;
    // The test for an empty reward comes first, since reward[0] needs an element. Unknown ids go
    // before the filling, so they leave no hidden cells in between.
    std::erase_if(known, [](const Ints& reward) { return reward.empty() || !ItemRow(reward[0]); });
    Fill(cells, std::move(known),
        [](View cell, const Ints& reward) { ShowItem(cell, reward[0], reward.size() > 1 ? reward[1] : 0); });
}

std::vector<std::vector<int>> Kit::Together(const std::vector<std::vector<int>>& rewards)
{
    IntLists together;
    for (const Ints& reward : rewards) {
        if (reward.size() < 2) {
            continue;
        }
        // Entries keep the order in which their ids first appear: {5,2}, {7,1}, {5,3} become
        // {5,5}, {7,1}. Those without a count were skipped above, so each entry here has a second
        // number to add to.
        const auto same = std::ranges::find_if(together, [&](const Ints& each) { return each[0] == reward[0]; });
        if (same != together.end()) {
            (*same)[1] += reward[1];
        } else {
            together.push_back(reward);
        }
    }
    return together;
}

std::string Kit::ItemName(int itemId)
{
    const Maybe<const DataItem> item = ItemRow(itemId);
    return item ? Util::GetLanguageStr(item->itemName_id) : std::string();
}
