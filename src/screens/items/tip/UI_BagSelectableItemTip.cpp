/*
 * Shows the rewards of a gift and passes on the one that the player picks. Display sets the state
 * and fills the list, a click on a row changes _selected, and GetGift closes the tip and then
 * either sends the choice or hands it to the callback.
 */
#include "screens/items/tip/UI_BagSelectableItemTip.h"

#include "features/items/GoodRules.h"
#include "net/services/UserService.h"
#include "screens/items/tip/GiftProgress.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"

// Cuts 75 boxes of equipment to 60 and says so; other types keep their count, however high.
int UI_BagSelectableItemTip::CappedCount(const DataItem& item, int count)
{
    constexpr int kTooMany = 3319161, kMostBoxes = 60;
    if (item.itemtype != GoodRules::kEquipBox || count <= kMostBoxes) {
        return count;
    }
    Kit::Say(Kit::Words(kTooMany));
    return kMostBoxes;
}

void UI_BagSelectableItemTip::OnCreate()
{
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_OK").Click([this] { GetGift(); });
}

void UI_BagSelectableItemTip::Display(int saleCount, const DataItem& item, const DataSelectableGift& data,
    bool defaultCallback, Callback<const std::string&> callback)
{
    constexpr int kPickOne = 450615;
    _candidates = data.Items;
    // Drops entries without both item and count, and items without a row. CreateItems and GetGift
    // read both numbers and the row unchecked, so they depend on this.
    std::erase_if(
        _candidates, [](const Ints& each) { return each.size() < 2 || !TableItem::Instance().GetData(each[0]); });
    _packId = static_cast<int>(data.ID);
    mSaleCount = saleCount;
    _selected = 0;
    _sends = defaultCallback;
    mCallback = std::move(callback);
    Show();
    Ui("LB_PackName").Text(Kit::Words(item.itemName_id));
    Ui("LB_Tip").Text(Kit::Words(kPickOne, _candidates.size()));
    CreateItems();
    Kit::ScrollTo(Ui("Candidates"));
}

void UI_BagSelectableItemTip::CreateItems()
{
    Kit::Fill(Ui("Candidates"), _candidates, [this](View row, const Ints& candidate, int index) {
        const auto select = [this, index] {
            _selected = index;
            // Filling the list anew moves the mark from the old row to the new one.
            CreateItems();
        };
        // Shows the total for all packs: 3 a pack and 4 packs give 12.
        Kit::ShowItem(row["FR_Item"].Click(select), candidate[0], int64_t(candidate[1]) * mSaleCount);
        row["LB_Progress"].Text(GiftProgressText(*TableItem::Instance().GetData(candidate[0])));
        row["LB_Name"].Text(Kit::ItemName(candidate[0]));
        row["FR_Selected"].Show(index == _selected);
        row.Click(select);
    });
}

void UI_BagSelectableItemTip::GetGift()
{
    if (mSaleCount < 1 || _candidates.empty()) {
        return;
    }
    const Ints& chosen = _candidates[static_cast<size_t>(_selected)];
    // The choice names the count of a single pack, not the total shown in the row.
    const std::string choice = Format("{0},{1}", chosen[0], chosen[1]);
    // The callback is taken out before it runs, so one that calls Display again doesn't lose the
    // new callback.
    const auto callback = std::exchange(mCallback, {});
    Hide();
    if (_sends) {
        const int packs = CappedCount(*TableItem::Instance().GetData(chosen[0]), mSaleCount);
        UserService::UseSelectableItem(_packId, packs, choice, [callback] { callback(""); });
    } else {
        callback(choice);
    }
}
