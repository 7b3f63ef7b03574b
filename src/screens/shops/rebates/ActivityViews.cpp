/*
 * Joins table rows with the player's records to draw an event's missions and its ticket trades.
 * Both ReadData methods start from the rows of the running activity and lay over each the record
 * with the same Id and TypeId, so an entry without a record still appears. The red dot checks and
 * the drawing code read through the same ReadData. No list is kept between calls: Refresh reads
 * again, and the buttons send requests without editing the records here.
 */
#include "screens/shops/rebates/ActivityViews.h"

#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

namespace {

// When EventType[0][0] holds this number, the mission takes its target from EventType[1][0]
// instead of Count, and it gets no button that leads elsewhere.
constexpr int kLoginCondition = 18;

// Done and Claimed both count as reached, and Claimed alone counts as taken.
Kit::Claim TaskClaim(const MissionConfig& task)
{
    return Kit::ClaimOf(task.taskData.State != MissionConfig::Open, task.taskData.State == MissionConfig::Claimed);
}

// Rows may hold fewer lists or numbers than asked for, so a missing place reads as 0. With
// EventType {{18}, {7, 3}}, place (1, 0) gives 7 and place (2, 0) gives 0.
int ConditionNumber(const DataEvent15_Mission& row, size_t entry, size_t place)
{
    return entry < row.EventType.size() && place < row.EventType[entry].size() ? row.EventType[entry][place] : 0;
}

// Cost holds an item id and then an amount. Both are read unchecked, which relies on ReadData
// having dropped the rows with a shorter Cost.
Kit::Claim TradeClaim(const ExchangeConfig& trade)
{
    const Ints& cost = trade.config->Cost;
    return Kit::ClaimOf(Kit::Owned(cost[0]) >= cost[1], trade.ExchangeData.limitCount >= trade.config->LimitCount);
}

}

std::vector<MissionConfig> BaseTaskView::ReadData(int type)
{
    std::vector<MissionConfig> tasks;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return tasks;
    }
    const auto& progress = PlayerData::Instance().eventActivityData;
    for (const auto* row : TableEvent15_Mission::Instance().getList(type, *activity)) {
        // The task starts with only its ids filled in, so a mission that has no record yet is
        // still listed, with the defaults of TaskData for the rest.
        tasks.push_back({ row, { .Id = static_cast<int>(row->Id), .TypeId = row->TypeId } });
        auto& task = tasks.back().taskData;
        // A null progress skips the loop and leaves the defaults. The whole record is copied, but
        // its ids equal the task's, so the comparison stays valid and the last matching record
        // wins.
        for (size_t i = 0; progress && i < progress->TaskList.size(); ++i) {
            if (const auto& record = *progress->TaskList[i]; record.Id == task.Id && record.TypeId == task.TypeId) {
                task = record;
            }
        }
    }
    return tasks;
}

bool BaseTaskView::HasDoneTask(int type)
{
    return std::ranges::any_of(
        ReadData(type), [](const auto& task) { return task.taskData.State == MissionConfig::Done; });
}

void BaseTaskView::ShowItems(int type, bool leadOn)
{
    std::vector<MissionConfig> tasks = ReadData(type);
    // The order of Kit::Claim's values decides the order of the rows; the stable sort keeps the
    // table's order among missions in the same state.
    std::ranges::stable_sort(tasks, {}, TaskClaim);
    ShowRestOf(type);
    Kit::Fill(Ui("FR_Rewards"), tasks, [this, leadOn](View row, const MissionConfig& task) {
        const DataEvent15_Mission* mission = task.config;
        const bool byLogin = ConditionNumber(*mission, 0, 0) == kLoginCondition;
        const Callback<> go = [mission] { Util::SkipCommonFunction(mission->UI_Type); };
        row["LB_Target"].Text(Kit::Words(mission->Des));
        Kit::ShowProgress(
            row["FR_Progress"], task.taskData.Step, byLogin ? ConditionNumber(*mission, 1, 0) : mission->Count);
        Kit::ShowItems(row["FR_List"], mission->award);
        // The click handler can run after the local task list is gone, so it holds the pointer to
        // the table row and not a reference to the task.
        const auto claim = [this, mission] {
            Send([mission] {
                NetManager::Instance().GetTaskActivityAward(
                    static_cast<int>(mission->Id), mission->TypeId, ConditionNumber(*mission, 1, 1));
            });
        };
        Kit::ShowClaim(row["Claim"], TaskClaim(task), claim, leadOn && !byLogin ? go : Callback<>());
    });
}

// The first mission's row names the button. The fixed caption covers the time without missions,
// when front() would have no element to read.
std::string EventEveryDayLoginView::ButtonName()
{
    const auto tasks = ReadData(EEventType::EveryDayLogin);
    return tasks.empty() ? Kit::Words("登录有礼") : Kit::Words(tasks.front().config->title_icon);
}

void EventEveryDayLoginView::Refresh()
{
    if (const auto tasks = ReadData(EEventType::EveryDayLogin); !tasks.empty()) {
        Ui("LB_Title_1").Text(Kit::Words(tasks.front().config->missionTypeDes));
    }
    ShowItems(EEventType::EveryDayLogin, false);
}

std::vector<ExchangeConfig> FestivalExchangeView::ReadData(int type)
{
    std::vector<ExchangeConfig> trades;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return trades;
    }
    for (const auto* row : TableEvent19Exchange::Instance().GetListByTypeIdAndGroup(type, *activity)) {
        // TradeClaim and UpdateChildInfo index Cost[0] and Cost[1], so a row with a shorter price
        // is logged and left out here.
        if (row->Cost.size() < 2) {
            Log::Error("TableEvent19Exchange 价格结构不对");
            continue;
        }
        // IsRed starts at 1, so a trade without a record may light the red dot; a matching record
        // then replaces this choice.
        trades.push_back({ row, { .Id = static_cast<int>(row->Id), .TypeId = row->TypeId, .IsRed = 1 } });
        for (const auto& record : PlayerData::Instance().ExchangeBoxList) {
            if (record->Id == static_cast<int>(row->Id) && record->TypeId == row->TypeId) {
                trades.back().ExchangeData = *record;
            }
        }
    }
    return trades;
}

bool FestivalExchangeView::HasRed()
{
    return std::ranges::any_of(ReadData(EEventType::FestivalExchangeEvent),
        [](const auto& trade) { return trade.ExchangeData.IsRed > 0 && TradeClaim(trade) == Kit::Claim::Ready; });
}

void FestivalExchangeView::Refresh()
{
    ShowRestOf(EEventType::FestivalExchangeEvent);
    Kit::Fill(Ui("FR_Rewards"), ReadData(EEventType::FestivalExchangeEvent),
        [this](View row, const ExchangeConfig& trade) { UpdateChildInfo(row, trade); });
}

void FestivalExchangeView::UpdateChildInfo(View row, const ExchangeConfig& trade)
{
    const DataEvent19Exchange* config = trade.config;
    const int id = trade.ExchangeData.Id;
    Kit::ShowItem(row["FR_ItemPrefabBefore"], config->Cost[0], config->Cost[1]);
    Kit::ShowItems(row["FR_List"], config->AwardList);
    row["LB_Mission"].Text(Kit::Words(config->DesId));
    row["LB_Progress"].Text(Format("{0}/{1}", trade.ExchangeData.limitCount, config->LimitCount));
    row["SP_OK"].Show(trade.ExchangeData.IsRed > 0);
    // The click sends only the trade's ids and leaves SP_OK alone; the mark changes when the page
    // is drawn again from a changed record.
    row["FR_Hidden"].Click(
        [this, id, config] { Send([=] { NetManager::Instance().CostExchangeRedSetting(id, config->TypeId); }); });
    // The analytics event is logged on the click, whatever the server answers. Its ticket_num is
    // the price of a single trade.
    Kit::ShowClaim(row["Claim"], TradeClaim(trade), [this, id, config] {
        Send([id] { NetManager::Instance().CostExchangeForGift(id); });
        QoDataAnalyticsManager::Instance().OnTAEvent(
            "harvestgiven_use_ticket", { { "ticket_id", config->Cost[0] }, { "ticket_num", config->Cost[1] } });
    });
}
