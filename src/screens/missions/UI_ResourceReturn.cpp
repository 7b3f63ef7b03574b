#include "screens/missions/UI_ResourceReturn.h"

#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "protocol/MessageEvents.h"
#include "settings/ItemSettings.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"

bool UI_ResourceReturn::IsGranted()
{
    constexpr int kGranted = 2;
    const auto vip = PlayerData::Instance().VipData();
    return vip && ToInt(vip->value5) == kGranted;
}

void UI_ResourceReturn::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    EventManager::Instance().RegisterEvent(
        EID_ResourceFindBackUpdate, EventCallBack::Of<&UI_ResourceReturn::UpdateResourceReturn>(this), false);
    Kit::FillRows(Ui("Returns"), 0, [](View, int) {});
    NetManager::Instance().RequestUpdateResourceReturn(0);
}

void UI_ResourceReturn::OnPanelClose()
{
    Screen::OnPanelClose();
    EventManager::Instance().UnregisterEvent(
        EID_ResourceFindBackUpdate, EventCallBack::Of<&UI_ResourceReturn::UpdateResourceReturn>(this));
}

void UI_ResourceReturn::UpdateResourceReturn(Maybe<EventParam> param)
{
    struct Return {
        int item, amount, price;
    };
    constexpr int kGoldOfADiamond = 200;
    const auto state = param.As<EventResourceReturn>();
    if (!state) {
        return;
    }
    const int exp = state->exp_can_gain, gold = state->banana_can_gain;
    const std::vector<Return> returns { { GameDefines::ExpItem, exp / 2, 0 },
        { GameDefines::ExpItem, exp / 2, exp / (PlayerData::Instance().Level + 1) }, { Kit::kGold, gold / 2, 0 },
        { Kit::kGold, gold / 2, gold / kGoldOfADiamond } };
    Kit::Fill(Ui("Returns"), returns, [this, done = state->state_byte](View row, const Return& each, int index) {
        const int number = index + 1;
        const bool granted = IsGranted(), taken = (done >> number & 1) != 0;
        Kit::ShowItem(row["FR_Item"], each.item);
        row["LB_Amount"].Text(Format("{0} x{1}", Kit::ItemName(each.item), each.amount));
        row["BT_VipTip"].Show(!granted);
        row["BT_Finish"].Show(granted && taken);
        row["BT_Max"].Show(granted && !taken && each.amount == 0);
        Kit::ShowPrice(row["BT_OK"].Show(granted && !taken && each.amount > 0), { Kit::kDiamonds, each.price },
            [this, number] { Send([number] { NetManager::Instance().RequestUpdateResourceReturn(number); }); });
    });
}
