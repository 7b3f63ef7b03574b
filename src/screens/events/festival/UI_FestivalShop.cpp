/*
 * Runs the festival's shop screen: a grid of goods priced in festival coins, and an award for the
 * total spent. Opening subscribes to two events: EID_FestivalInfoChanged redraws everything from
 * the wallet and FestivalGoods, and EID_ShowFuGet opens the reveal. Tapping a good hands it to the
 * buy box on the tBuy node, while claiming the award just sends a request, so the numbers here
 * change at the next RefreshUI.
 */
#include "screens/events/festival/UI_FestivalShop.h"

#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerWallet.h"
#include "features/events/EventPrizes.h"
#include "net/requests/FestivalRequests.h"
#include "screens/events/festival/FestivalBoxes.h"
#include "screens/events/festival/FestivalGoods.h"
#include "screens/shops/offers/HubDoor.h"
#include "settings/EventSettings.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/role/RoleTables.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"

void UI_FestivalShop::Initialize()
{
    constexpr int kNotReached = 20135;
    tBuy = Ui("an_center/FR_Buy");
    tFuGet = Ui("FR_FuGet");
    Ui("FR_Shop/SP_Exit").Click([this] { Close(); });
    Ui("FR_Shop/BT_Recharge").Click([] { OpenHubAt(HubPage::GiftBags); });
    Ui("FR_Award/BT_Get").Click([this] { Send([] { NetManager::RequestFestiveBuy(0, 0); }); });
    Ui("FR_Award/BT_CantGet").Click([] { Kit::Say(Kit::Words(kNotReached)); });
}

void UI_FestivalShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    PlayerDaily::Instance().HasShowFestivalShop = true;
    Listen<&UI_FestivalShop::RefreshUI>(EID_FestivalInfoChanged);
    Listen<&UI_FestivalShop::OnFuGet>(EID_ShowFuGet);
    // The panel is already open by now, so an inactive festival is handled by closing it again;
    // the daily flag stays set even then.
    if (!Util::IsFestivalActive()) {
        Close();
    }
}

void UI_FestivalShop::OnPanelClose()
{
    Screen::OnPanelClose();
    tBuy.Hide();
    tFuGet.Hide();
}

void UI_FestivalShop::RefreshUI()
{
    Kit::Fill(Ui("FR_Shop/ScrollView/grid"), FestivalGoods::GetGroupDic(),
        [this](View cell, const DataEventFestivalShop* goods) { ShowGoods(cell, *goods); });
    ShowAward();
    Ui("FR_MoneyNum/LB_Money").Number(PlayerWallet::Instance().festivalMoney);
}

void UI_FestivalShop::ShowGoods(View cell, const DataEventFestivalShop& goods)
{
    constexpr int kSoldOut = 20402, kLeftToday = 20460;
    const int left = FestivalGoods::LeftToday(goods);
    cell["LB_Name"].Text(FestivalGoods::Words(goods.itemName));
    FestivalGoods::ShowItem(cell["FR_Item"], goods);
    // The count left greys the button and the coins held tint the price, independently: with 80
    // coins a fee of 100 turns coral even while purchases are left.
    cell["SP_Price"].Picture(left < 1 ? "ui-btn-grey" : "ui-btn")["LB_Price"].Number(goods.fee).Tint(
        PlayerWallet::Instance().festivalMoney < goods.fee ? "coral" : "paper");
    cell["LB_Left"].Text(Kit::Words(kLeftToday, left)).Tint(left < 1 ? "coral" : "plum");
    cell["SPS_ItemBg"].Click([this, &goods] {
        // Counted again at the tap, as purchases may have used up the count since the cell was
        // drawn. The handler holds a reference, so the goods must outlive the grid.
        if (FestivalGoods::LeftToday(goods) < 1) {
            Kit::Say(Kit::Words(kSoldOut));
        } else {
            tBuy.GetNode().GetOrAdd<FestivalBuyBox>().OpenBuy(goods);
        }
    });
}

void UI_FestivalShop::ShowAward()
{
    const int spent = PlayerWallet::Instance().festivalMoneyTotalUse; // negative once the award is taken
    const int needed = GameDefines::FestivalAwardUseNeed;
    const View award = Ui("FR_Award").Show(spent >= 0);
    award["BT_Get"].Show(spent >= needed);
    award["BT_CantGet"].Show(spent < needed);
    // Capped, so 1300 spent of 1000 needed reads 1000/1000.
    award["LB_Count"].Text(Format("{0}/{1}", std::min(spent, needed), needed));
    if (const auto frame = TableHeadFrame::Instance().GetData(GameDefines::FestivalHeadFrameId)) {
        award["SP_PlayerFrame"].Picture(frame->icon);
    }
}

void UI_FestivalShop::OnFuGet(Maybe<EventParam> param)
{
    if (const auto won = param.As<FuGetParam>()) {
        tFuGet.GetNode().GetOrAdd<FestivalReveal>().ShowFuGet(won->count);
    }
}
