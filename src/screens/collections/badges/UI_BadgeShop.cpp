/*
 * Lists the badge offers with price and purchases so far, and sends a purchase when the player can
 * pay. The list is filled anew on each EID_SyncBadgeShop, so counts and buttons follow the synced
 * data.
 */
#include "screens/collections/badges/UI_BadgeShop.h"

#include "core/events/Collections.h"
#include "features/collections/BadgeManager.h"
#include "net/requests/CollectionRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TextTools.h"

void UI_BadgeShop::Initialize()
{
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::BadgeShop); });
}

void UI_BadgeShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_SyncBadgeShop });
    Screen::OnPanelOpen(param);
}

void UI_BadgeShop::Refresh()
{
    // Rows with fewer than two numbers in either list are left out, since both are indexed below
    // without a check.
    const auto offers = TableBadgeShop::Instance().Where(
        [](const DataBadgeShop& row) { return row.Cost.size() >= 2 && row.Limit.size() >= 2; });
    Kit::Fill(Ui("FR_Shop"), offers, [this](View card, const DataBadgeShop* offer) {
        const auto id = static_cast<int>(offer->ID);
        const int bought = BadgeManager::ShopItems.Get(id);
        Kit::ShowItem(card["FR_Item"], offer->ItemID, 1);
        card["LB_ItemName"].Text(Kit::ItemName(offer->ItemID));
        card["LB_Times"].Text(Util::GetResidueDesStr(bought, offer->Limit));
        const Kit::Price price { offer->Cost[0], offer->Cost[1] };
        Kit::ShowPrice(card["BT_Click"], price);
        // With a limit of 5, the button works at 4 bought and is off at 5. Stock is read at the
        // click, not at the fill; too little of it sends nothing.
        card["BT_Click"].Enable(bought < offer->Limit[1]).Click([this, id, price] {
            if (Kit::Owned(price.item) >= price.count) {
                Send([id] { NetManager::RequestBadgeBuy(id); });
            }
        });
    });
}
