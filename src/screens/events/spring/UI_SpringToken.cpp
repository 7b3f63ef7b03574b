/*
 * Shows the festival pass as one column for each day, with a claim button and a preview of what a
 * purchase brings. Claiming and buying don't touch the screen themselves: they go to the server
 * and the store, and RefreshUI redraws from the manager when EID_SpringToken arrives. The claim
 * request names no day, so it is the same request whichever column's button is pressed.
 */
#include "screens/events/spring/UI_SpringToken.h"

#include "core/events/Events.h"
#include "features/events/SpringFestivalManager.h"
#include "features/events/spring/SpringPass.h"
#include "net/requests/FestivalRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/spring/SpringParts.h"
#include "tables/events/FestivalTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kSpringPassProduct = 540001;
// This is also the number of advanced cells in a column, FR_Item_1 and FR_Item_2; further rewards
// in a row are neither drawn nor previewed.
constexpr size_t kAdvancedRewards = 2;

void ShowTokenReward(View cell, const IntLists& rewards, size_t place, bool taken)
{
    // A day without a reward at this place, or with one that lacks an id or an amount, hides the
    // cell and leaves its contents alone.
    if (cell.Show(place < rewards.size() && rewards[place].size() > 1).Shown()) {
        Kit::ShowItem(cell, rewards[place][0], rewards[place][1]);
        cell["SP_Finish"].Show(taken);
    }
}

/// The items that could be taken right after the purchase, each once.
IntLists DueWithPass()
{
    IntLists items;
    const auto add = [&items](const IntLists& rewards, size_t most) {
        for (const Ints& reward : rewards | std::views::take(most)) {
            if (!reward.empty() && std::ranges::count(items, Ints { reward[0] }) == 0) {
                items.push_back({ reward[0] });
            }
        }
    };
    for (const TokenDay& day : TokenDays()) {
        // A limit of 0 skips the list. An open day with nothing taken offers up to three items,
        // one whose free reward is taken up to two, and a day that isn't open none.
        add(day.row->Reward, day.open && !day.freeTaken ? 1 : 0);
        add(day.row->AdvancedReward, day.open && !day.advancedTaken ? kAdvancedRewards : 0);
    }
    return items;
}

}

bool UI_SpringToken::Notice() { return SpringFestivalManager::Instance().PassNotice(); }

void UI_SpringToken::Initialize()
{
    SpringParts::BindCorner(*this, EIntroDes::SpringToken);
    Ui("FR_Left/BT_Buy").Click([this] { OnClickUnlock(); });
    Ui("FR_ShowGift/BT_Buy").Click([this] { OnClickBuy(); });
    Ui("FR_ShowGift/FR_Bg/BT_Close").Click([this] { OnClickCloseUnlock(); });
}

void UI_SpringToken::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_SpringToken::RefreshUI>(EID_SpringToken);
    SpringParts::ShowTimeLeft(Ui("LB_Time"), Util::GetTime07Simple01);
    // RefreshUI closes the preview only for a pass that is already bought, so one left open from
    // the last visit is closed here.
    OnClickCloseUnlock();
    RefreshUI();
}

void UI_SpringToken::RefreshUI()
{
    const bool locked = !SpringFestivalManager::Instance().bUnlockToken;
    // A purchase that comes through while the preview is showing closes it with this refresh.
    if (!locked) {
        OnClickCloseUnlock();
    }
    Kit::Fill(Ui("FR_Center"), TokenDays(), [this, locked](View column, const TokenDay& day) {
        column["LB_Level"].Text(Kit::Words(day.row->Day));
        ShowTokenReward(column["FR_Item_0"], day.row->Reward, 0, day.freeTaken);
        for (size_t place = 0; place < kAdvancedRewards; ++place) {
            const View cell = column["FR_Type_Down"][Format("FR_Item_{0}", place + 1)];
            ShowTokenReward(cell, day.row->AdvancedReward, place, day.advancedTaken);
            cell["SP_ItemShadow"].Show(locked);
        }
        column["SP_Later"].Show(!day.open);
        column["BT_Get"].Show(day.CanClaim()).Click([this] {
            Send([] { NetManager::RequestSpringFestivalTokenReward(); });
        });
    });
    Ui("FR_Left/FR_Type_Locked").Show(locked);
    Ui("FR_Left/BT_Buy").Show(locked);
}

void UI_SpringToken::OnClickUnlock()
{
    const View preview = Ui("FR_ShowGift").Show();
    Kit::ShowItems(preview["grid_1"], DueWithPass());
    preview["BT_Buy"].Text(PurchaseManager::PriceText(kSpringPassProduct));
}

void UI_SpringToken::OnClickBuy() { PurchaseManager::Instance().Purchase(kSpringPassProduct); }
