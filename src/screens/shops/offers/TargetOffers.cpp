/*
 * Shows how far the player's payments have come towards a target and lets the award be claimed
 * once it is reached. Three screens look up their table row and hand the award, the sum paid, the
 * need and the taken state to ShowPayTarget, which draws them alike. Claims go out through Send,
 * and each screen names on opening the event that refreshes it. The tiered screen alone keeps
 * state of its own, the tier being looked at.
 */
#include "screens/shops/offers/TargetOffers.h"

#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/PlayerPurchases.h"
#include "features/events/EventData.h"
#include "features/events/rebates/Rebates.h"
#include "net/requests/GiftRequests.h"
#include "screens/shops/offers/HubDoor.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Kit.h"

namespace {

// The award is held by reference, so the table row it comes from has to outlive the call to
// ShowPayTarget.
struct PayTarget {
    const IntLists& award;
    int paid = 0, need = 0;
    bool taken = false;
};

void ShowPayTarget(const View& screen, const PayTarget& target, Callback<> claim, Callback<> go)
{
    // With a need of 30 and 12 paid, the tip asks for 18 more; from 30 on it is hidden and the
    // finished title shows instead.
    const int missing = target.need - target.paid;
    screen["LB_Pogresstip"].Show(missing > 0).Text(Kit::Words("再充值{0}元即可领取", missing));
    screen["FR_TitleFinish"].Show(missing <= 0);
    Kit::ShowItems(screen["FR_ItemGrid"], target.award);
    // Payments beyond the target are capped, so 45 of 30 is drawn as 30 of 30.
    Kit::ShowProgress(screen["FR_Pogress"], std::min(target.paid, target.need), target.need);
    Kit::ShowClaim(screen["Claim"], Kit::ClaimOf(missing <= 0, target.taken), std::move(claim), std::move(go));
}

/// To the rebates, where a payment counts twice; while none runs, to what there is to buy.
void GoToRebates()
{
    !Rebates::RunningOffers().empty() ? OpenScreen(UIID_EventPurchaseRebate) : OpenHubAt(HubPage::GiftBags);
}

bool IsTierTaken(int tier)
{
    return std::ranges::count(PlayerPurchases::Instance().LeiJiChongZhiAwardGainList, tier) > 0;
}

bool IsTierReached(int tier)
{
    // A tier without a table row counts as not reached, which also ends the search in
    // UI_EventAddUp::OnPanelOpen.
    const auto row = TableEventAddUp::Instance().GetData(tier);
    return row && PlayerPurchases::Instance().LeiJiChongZhiPurchase >= row->need;
}

}

void UI_EventAddUp::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_LeiJiChongZhiChanged });
    // Opens on the first tier not yet reached. With tiers 1 and 2 reached it stops at 3; tier 4 is
    // never tested, so _curID stays within 1 to kTiers.
    for (_curID = 1; _curID < kTiers && IsTierReached(_curID);) {
        ++_curID;
    }
    Screen::OnPanelOpen(param);
}

void UI_EventAddUp::Refresh()
{
    const TableEventAddUp& table = TableEventAddUp::Instance();
    Kit::FillRows(Ui("FR_Button"), kTiers, [&](View button, int index) {
        const int tier = index + 1;
        const std::string need = table.GetData(tier) ? Format("￥{0}", table.GetData(tier)->need) : "";
        button.Text(need).Dot(IsTierReached(tier) && !IsTierTaken(tier)).Click([this, tier] {
            _curID = tier;
            Refresh();
        });
        button["SP_Selected"].Show(tier == _curID).Text(need);
    });
    // Without a row for the tier, the page keeps what it showed before.
    if (const auto row = table.GetData(_curID)) {
        ShowPayTarget(
            Ui("FR_Page"),
            { row->award, PlayerPurchases::Instance().LeiJiChongZhiPurchase, row->need, IsTierTaken(_curID) },
            [this] { Send([this] { NetManager::RequestGetLeiChongAward(_curID); }); },
            [] { OpenHubAt(HubPage::GiftBags); });
    }
}

void UI_EventFirstPayAddUp::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_FirstPurchaseAddUpChanged });
    Screen::OnPanelOpen(param);
}

void UI_EventFirstPayAddUp::Refresh()
{
    constexpr int kTarget = 3319192;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    const auto row = TableKaiFuLeiChong::Instance().GetData(player.firstPurchaseAddUpTodayId);
    if (!row) {
        return;
    }
    // The row names the background to show; a name that matches none of the three hides them all.
    for (const std::string_view ground : { "FR_Bg_1", "FR_Bg_2", "FR_Bg_3" }) {
        Ui(ground).Show(ground == row->FR_Bg);
    }
    Ui("LB_Title").Text(Kit::Words(row->LB_NameID));
    Ui("LB_Target").Text(Kit::Words(kTarget, row->Recharge));
    ShowPayTarget(
        Ui("FR_Page"), { row->Reward, player.TotalPurchaseRMB, row->Recharge, player.firstPurchaseAddUpState > 0 },
        [this] { Send([] { NetManager::RequestFirstPurchaseAddUp(); }); }, GoToRebates);
}

void UI_EventPurchaseDailyFirst::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RefreshEvent });
    Screen::OnPanelOpen(param);
}

void UI_EventPurchaseDailyFirst::Refresh()
{
    constexpr int kTarget = 3319201;
    const EventData& events = EventData::Instance();
    const auto row
        = TableEvent11_DailyFirstRecharge::Instance().GetDataByGroup(NumberOr<int>(events.dailyGroupNew, -1));
    if (!row) {
        return;
    }
    Ui("LB_Target").Text(Kit::Words(kTarget, row->Progress));
    // buyWeekCardNew is read when the button is tapped, not when the page is drawn, so a change in
    // between still decides where the player is sent.
    ShowPayTarget(
        Ui("FR_Page"), { row->RewardString, events.dailyRechargeCount, row->Progress, events.dailyRechargeState > 0 },
        [this] { Send([] { NetManager::RequestDailyRechagePurchaseAward(); }); },
        [] { EventData::Instance().buyWeekCardNew ? GoToRebates() : OpenHubAt(HubPage::DailyDeals); });
}
