/*
 * Draws an activity's missions as rows with their progress and a button that fits their state. A
 * subclass decides in RefreshView what to list and can hand it to ShowItems, which fills a row
 * through the virtual UpdateOtherInfo and GetBtnState. A claim is sent to the server without
 * touching the row; the list is redrawn when EID_UpdateTasks arrives.
 */
#include "screens/events/activity/views/BaseTaskView.h"

#include "core/events/Events.h"
#include "net/requests/ShopRequests.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

BaseTaskView::Missions BaseTaskView::Sort(Missions missions)
{
    // Stable, so missions with the same claim state keep the order they came in.
    std::ranges::stable_sort(missions, {}, [](const MissionConfig& mission) {
        const int state = mission.taskData.State;
        return Kit::ClaimOf(state != MissionConfig::Open, state == MissionConfig::Claimed);
    });
    return missions;
}

void BaseTaskView::OnPanelOpen()
{
    Listen(EID_UpdateTasks, [this](Maybe<EventParam>) { RefreshView(); });
    RefreshView();
    Kit::ScrollTo(Ui("Scroll View"));
}

void BaseTaskView::ShowItems(View parent, Missions configs)
{
    Kit::Fill(
        parent, std::move(configs), [this](View row, const MissionConfig& mission) { UpdateOtherInfo(row, mission); });
}

std::string BaseTaskView::EarnedText(const MissionConfig& mission)
{
    // With 2 of 5 done and 10 per completion this gives 20/50. The 64-bit factor makes both
    // products 64-bit as well.
    const int64_t each = mission.FirstAwardCount();
    return Format("{0}/{1}", mission.Times() * each, mission.config->Count * each);
}

void BaseTaskView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    constexpr int kEarnedToday = 3301009, kEarnedInAll = 3301010;
    const DataEvent15_Mission& config = *mission.config;
    row["LB_Title"].Text(Kit::Words(config.Des));
    row["SP_Icon"].Picture(config.Icon);
    // A Cycle above 1 is worded as a total, otherwise as today's earnings.
    row["LB_Goal"].Text(Kit::Words(config.Cycle > 1 ? kEarnedInAll : kEarnedToday));
    row["LB_Goal/SP_Currency"].Picture(config.title_icon);
    row["LB_Goal/LB_Num"].Text(EarnedText(mission));
    GetBtnState(row, mission);
}

void BaseTaskView::GetBtnState(View parent, const MissionConfig& mission)
{
    const int state = mission.taskData.State;
    // The state equals at most one of the three values, so no two buttons show together. The
    // handlers hold a copy of the mission, as they run after this call has ended.
    parent["BT_Go"].Show(state == MissionConfig::Open).Click([mission] { onClickGoto(mission); });
    parent["BT_Get"].Show(state == MissionConfig::Done).Click([this, mission] { onClickGet(mission); });
    parent["BT_HaveGot"].Show(state == MissionConfig::Claimed);
}

void BaseTaskView::onClickGet(const MissionConfig& mission)
{
    Send([&] {
        NetManager::GetTaskActivityAward(mission.taskData.Id, mission.config->TypeId, mission.Parameter(1, 1));
    });
}

void BaseTaskView::onClickGoto(const MissionConfig& mission) { Util::SkipCommonFunction(mission.config->UI_Type); }
