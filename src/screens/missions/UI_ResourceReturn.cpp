/*
 * Offers experience and gold in four rows, a free half and a paid half of each. Opening draws a
 * default state and asks the server; the answer arrives as an event and redraws the rows, and a
 * click on a row sends its number back.
 */
#include "screens/missions/UI_ResourceReturn.h"

#include "core/events/Missions.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerVip.h"
#include "net/requests/ProfileRequests.h"
#include "protocol/MessageEvents.h"
#include "settings/ItemSettings.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"

bool UI_ResourceReturn::IsGranted()
{
    constexpr int kGranted = 2;
    const auto vip = PlayerVip::Instance().VipData();
    return vip && ToInt(vip->value5) == kGranted;
}

void UI_ResourceReturn::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    // Registered before the request goes out, so that the answer finds its listener. OnPanelClose
    // takes it off again.
    EventManager::Instance().RegisterEvent(
        EID_ResourceFindBackUpdate, EventCallBack::Of<&UI_ResourceReturn::UpdateResourceReturn>(this), false);
    ShowOffers({}); // until the server tells
    // The rows use the numbers 1 to 4, so 0 claims none of them.
    NetManager::RequestUpdateResourceReturn(0);
}

void UI_ResourceReturn::OnPanelClose()
{
    Screen::OnPanelClose();
    EventManager::Instance().UnregisterEvent(
        EID_ResourceFindBackUpdate, EventCallBack::Of<&UI_ResourceReturn::UpdateResourceReturn>(this));
}

void UI_ResourceReturn::UpdateResourceReturn(Maybe<EventParam> param)
{
    if (const auto state = param.As<EventResourceReturn>()) {
        ShowOffers(*state);
    }
}

void UI_ResourceReturn::ShowOffers(const EventResourceReturn& state)
{
    constexpr int kGoldOfADiamond = 200;
    const int exp = state.exp_can_gain, gold = state.banana_can_gain;
    // Halves are rounded down, but prices come from the full amount: 1000 experience at level 9
    // costs 1000 / 10 = 100 diamonds for 500, and 10000 gold costs 50 for 5000.
    const struct {
        const char* row;
        int item, amount, price;
    } offers[] = { { "FR_ExpFree", GameDefines::ExpItem, exp / 2, 0 },
        { "FR_ExpDiamond", GameDefines::ExpItem, exp / 2, exp / (PlayerLevel::Instance().Level + 1) },
        { "FR_BananaFree", Kit::kGold, gold / 2, 0 },
        { "FR_BananaDiamond", Kit::kGold, gold / 2, gold / kGoldOfADiamond } };
    for (int number = 0; const auto& offer : offers) {
        const View row = Ui(offer.row);
        // The number grows before the shift, so the first row reads bit 1 and the fourth bit 4;
        // bit 0 is not read here. The conditions below let at most one of the four buttons show.
        const bool granted = IsGranted(), taken = (state.state_byte >> ++number & 1) != 0;
        Kit::ShowItem(row["FR_Item"], offer.item);
        row["LB_Amount"].Text(Format("{0} x{1}", Kit::ItemName(offer.item), offer.amount));
        row["BT_VipTip"].Show(!granted);
        row["BT_Finish"].Show(granted && taken);
        row["BT_Max"].Show(granted && !taken && offer.amount == 0);
        Kit::ShowPrice(row["BT_OK"].Show(granted && !taken && offer.amount > 0), { Kit::kDiamonds, offer.price },
            [this, number] { Send([number] { NetManager::RequestUpdateResourceReturn(number); }); });
    }
}
