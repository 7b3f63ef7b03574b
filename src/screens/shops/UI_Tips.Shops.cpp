/*
 * Passes calls on `UI_Tips` to the frames that do the work. The gift pack tick goes to
 * `GiftPackFrame::Tick`, which comes back through `ShowGiftPack` when a pack is due.
 */
#include "screens/tips/UI_Tips.h"

#include "screens/events/UI_EventPurchasePopup.h"
#include "screens/items/UI_TipsResources.h"
#include "screens/shops/GiftPackFrame.h"
#include "screens/shops/ItemBuyFrame.h"

void UI_Tips::ShowItemBuyParent(const BuyItemInfo& info, Callback<int> action)
{
    TipFrame::Get<ItemBuyFrame>().Open(info, std::move(action));
}
void UI_Tips::TickUpdateGiftPackageTime() { GiftPackFrame::Tick(); }

void UI_Tips::ShowResources(int page) { UI_TipsResources::Show(page); }

Maybe<UI_EventPurchasePopup> UI_Tips::PopGift() { return TipFrame::Find<UI_EventPurchasePopup>(); }
void UI_Tips::ShowPopGift(int keyID) { TipFrame::Get<UI_EventPurchasePopup>().OnPanelOpen(keyID); }

void UI_Tips::ClosePopGift()
{
    // The popup may not be there, and closing it then does nothing.
    if (const Maybe<UI_EventPurchasePopup> gift = PopGift()) {
        gift->Close();
    }
}

void UI_Tips::ShowGiftPack(int index) { GiftPackFrame::Offer(index); }
