#include "screens/events/activity/views/ExchangeViews.h"

#include "core/player/PlayerData.h"
#include "features/home/NoticeManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/kit/Kit.h"

bool ExchangeConfig::IsUsedUp() const { return ExchangeData.limitCount >= config->LimitCount; }

bool ExchangeConfig::IsAffordable() const { return Kit::Owned(config->Cost[0]) >= config->Cost[1]; }

std::vector<ExchangeConfig> BaseExchangeView::ReadData(int type)
{
    std::vector<ExchangeConfig> trades;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return trades;
    }
    const auto& records = PlayerData::Instance().ExchangeBoxList;
    for (const auto* row : TableEvent19Exchange::Instance().GetListByTypeIdAndGroup(type, *activity)) {
        if (row->Cost.size() < 2) {
            Log::Error("TableEvent19Exchange 价格结构不对");
            continue;
        }
        const PlayerData::LimitDataWithRed fresh { .Id = static_cast<int>(row->Id), .TypeId = row->TypeId, .IsRed = 1 };
        const auto own = std::ranges::find_if(
            records, [&](const auto& record) { return record->Id == fresh.Id && record->TypeId == fresh.TypeId; });
        trades.push_back({ row, own == records.end() ? fresh : **own });
    }
    return trades;
}

bool BaseExchangeView::AnyReminds(int type)
{
    return std::ranges::any_of(ReadData(type),
        [](const auto& trade) { return trade.ExchangeData.IsRed > 0 && !trade.IsUsedUp() && trade.IsAffordable(); });
}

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
    if (Send([&] { NetManager::Instance().CostExchangeRedSetting(record.Id, record.TypeId); },
            [this] { RefreshView(); })) {
        mark.Show(record.IsRed < 1);
    }
}

void BaseExchangeView::onClickGetAward(const ExchangeConfig& trade)
{
    constexpr int kTooFewTickets = 3310009;
    if (trade.IsAffordable()) {
        Send([&] { NetManager::Instance().CostExchangeForGift(trade.ExchangeData.Id); });
    } else {
        Kit::Say(Kit::Words(kTooFewTickets));
    }
    const Ints& cost = trade.config->Cost;
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "harvestgiven_use_ticket", { { "ticket_id", cost[0] }, { "ticket_num", cost[1] } });
}

void BumperHavestExchangeView::EventDataChanged()
{
    BaseExchangeView::EventDataChanged();
    NoticeManager::Instance().RefreshNotice();
}
