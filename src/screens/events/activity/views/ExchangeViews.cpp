/*
 * Fills a list with one row for each trade of the event and sends the player's two actions,
 * switching the red mark and claiming, to the server. Opening subscribes to the exchange event
 * before the first fill, and that event leads to the same complete refill. The handlers of a row
 * keep a copy of its trade as it stood at the fill.
 */
#include "screens/events/activity/views/ExchangeViews.h"

#include "core/events/Events.h"
#include "features/home/NoticeManager.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/kit/Kit.h"

void BaseExchangeView::OnPanelOpen()
{
    Listen(EID_UpdateExchange, [this](Maybe<EventParam>) { EventDataChanged(); });
    RefreshView();
    Kit::ScrollTo(Ui("ScrollView"));
}

void BaseExchangeView::RefreshView()
{
    Kit::Fill(Ui("ScrollView"), ReadData(SubViewType()),
        [this](View row, const ExchangeConfig& trade) { UpdateChildInfo(row, trade); });
}

void BaseExchangeView::UpdateChildInfo(View row, const ExchangeConfig& trade)
{
    const DataEvent19Exchange& config = *trade.config;
    // A cost is a pair, the ticket's id and then the number needed, so both entries must exist.
    Kit::ShowItem(row["FR_ItemPrefabBefore"], config.Cost[0], config.Cost[1]);
    Kit::ShowItems(row["FR_List"], config.AwardList);
    row["LB_Mission"].Text(Kit::Words(config.DesId));
    row["LB_Progress"].Text(Format("{0}/{1}", trade.ExchangeData.limitCount, config.LimitCount));
    GetBtnState(row, trade);
}

void BaseExchangeView::GetBtnState(View row, const ExchangeConfig& trade)
{
    const View mark = row["SP_OK"].Show(trade.ExchangeData.IsRed > 0);
    row["FR_Hidden"].Click([this, mark, trade] { onClickChangeRed(mark, trade); });
    Kit::ShowClaim(
        row["Claim"], Kit::ClaimOf(trade.IsAffordable(), trade.IsUsedUp()), [this, trade] { onClickGetAward(trade); });
}

void BaseExchangeView::onClickChangeRed(View mark, const ExchangeConfig& trade)
{
    const auto& record = trade.ExchangeData;
    if (Send([&] { NetManager::CostExchangeRedSetting(record.Id, record.TypeId); }, [this] { RefreshView(); })) {
        // The mark flips without waiting for a refill: IsRed 0 shows it and IsRed 1 hides it, the
        // reverse of the test in GetBtnState.
        mark.Show(record.IsRed < 1);
    }
}

void BaseExchangeView::onClickGetAward(const ExchangeConfig& trade)
{
    constexpr int kTooFewTickets = 3310009;
    if (trade.IsAffordable()) {
        Send([&] { NetManager::CostExchangeForGift(trade.ExchangeData.Id); });
    } else {
        Kit::Say(Kit::Words(kTooFewTickets));
    }
    const Ints& cost = trade.config->Cost;
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "harvestgiven_use_ticket", { { "ticket_id", cost[0] }, { "ticket_num", cost[1] } });
}

void BumperHavestExchangeView::EventDataChanged()
{
    // The rows are refilled first; the notices are refreshed only for this exchange.
    BaseExchangeView::EventDataChanged();
    NoticeManager::Instance().RefreshNotice();
}
