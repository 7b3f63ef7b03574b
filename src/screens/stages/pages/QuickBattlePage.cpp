/*
 * Shows what a quick battle on the hang-up stage can bring and offers the button that fits the
 * day's count: free, ticket, diamonds or used up. Refresh draws the awards and the buttons, while
 * a ticket event redraws the buttons alone. A click on one of the first three sends the request
 * through Fight.
 */
#include "screens/stages/pages/QuickBattlePage.h"

#include "core/events/Player.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "features/home/QuickBattles.h"
#include "net/requests/MissionRequests.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/road/StageRewards.h"
#include "settings/EquipmentSettings.h"
#include "settings/ModeSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"

namespace {

// Draws the plain item first, and for equipment then replaces its icon and number with the best
// quality and the gear level. The equipment row is found by `item->itemId`, not by the id passed
// in. An item without a row keeps the plain drawing.
void ShowIdleFind(View cell, int itemId, int bestQuality)
{
    Kit::ShowItem(cell, itemId);
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)];
    const auto piece = item && item->itemtype == GameDefines::DataEquipType
        ? TableEquipment::Instance()[static_cast<uint32_t>(item->itemId)]
        : nullptr;
    if (piece) {
        Kit::ShowIcon(cell, item->icon_little, bestQuality);
        cell["LB_Num"].Text(EquipLook::GearLevelText(piece->level));
    }
}

}

void QuickBattlePage::Initialize()
{
    Ui("SP_Close").Click([this] { Hide(); });
    Ui("SP_BgMask").Click([this] { Hide(); });
}

void QuickBattlePage::OnShow()
{
    Listen(EID_SweepingTickets, EventCallBack::Of<&QuickBattlePage::RefreshSweepingTickets>(this));
}

void QuickBattlePage::Refresh()
{
    const Maybe<const DataStage> stage = StageRows::Row(StageRows::HangUpStage());
    IntLists awards = stage ? stage->hang_up_stage_award : IntLists();
    // Works on a copy, so the stage table stays whole. Entries such as {} or {0, 5} go, which also
    // makes `award[0]` valid for each cell below.
    std::erase_if(awards, [](const Ints& award) { return award.empty() || award[0] < 1; });
    Ui("NoneFlag").Show(awards.empty());
    Kit::Fill(
        Ui("FR_Award"), awards, [best = stage ? StageRewards::BestQuality(*stage) : 1](View cell, const Ints& award) {
            ShowIdleFind(cell, award[0], best);
        });
    RefreshSweepingTickets();
}

void QuickBattlePage::RefreshSweepingTickets()
{
    constexpr int kUsedUp = 450375;
    const Ints& fees = GameDefines::PVEQuickBattleFeeArr;
    const auto done = static_cast<size_t>(PlayerDaily::Instance().TodayPVEQuickBattleCounts);
    // The list holds one fee for each quick battle of the day, and -1 stands for none left. With
    // fees {0, 50, 100}, the first is free, the second costs a ticket or, without tickets, 50
    // diamonds, and after three BT_Max is shown.
    const int fee = done < fees.size() ? fees[done] : -1, tickets = PlayerBag::Instance().SweepingTickets();
    const auto fight = [this] { Fight(); };
    Ui("BT_Free").Show(fee == 0).Click(fight);
    Ui("BT_Ticket").Show(fee > 0 && tickets > 0).Text(Format("{0}/{1}", tickets, 1)).Click(fight);
    // The price is set even while the button is hidden, so the -1 is raised to 0.
    Kit::ShowPrice(Ui("BT_Diamond").Show(fee > 0 && tickets == 0), { Kit::kDiamonds, std::max(fee, 0) }, fight);
    Ui("BT_Max").Show(fee < 0).Click([] { Kit::Say(Kit::Words(kUsedUp)); });
}

void QuickBattlePage::Fight()
{
    // The free, ticket and diamond buttons send this same request; it doesn't say which of them
    // was clicked.
    Send([] { NetManager::RequestOnHookAward(QuickBattles::kAwardType, 0); });
}
