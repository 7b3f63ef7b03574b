#include "screens/events/activity/views/BaseTaskView.h"

#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

int MissionConfig::Parameter(size_t entry, size_t place) const
{
    const IntLists& numbers = config->EventType;
    return entry < numbers.size() && place < numbers[entry].size() ? numbers[entry][place] : 0;
}

int MissionConfig::FirstAwardCount() const
{
    return !config->award.empty() && config->award[0].size() > 1 ? config->award[0][1] : 0;
}

BaseTaskView::Missions BaseTaskView::ReadData(int type)
{
    Missions missions;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return missions;
    }
    const auto& records = PlayerData::Instance().eventActivityData->TaskList;
    for (const auto* row : TableEvent15_Mission::Instance().getList(type, *activity)) {
        const PlayerData::TaskData fresh { .Id = static_cast<int>(row->Id), .TypeId = row->TypeId };
        const auto own = std::ranges::find_if(
            records, [&](const auto& record) { return record->Id == fresh.Id && record->TypeId == fresh.TypeId; });
        missions.push_back({ row, own == records.end() ? fresh : **own });
    }
    return missions;
}

BaseTaskView::Missions BaseTaskView::Sort(Missions missions)
{
    std::ranges::stable_sort(missions, {}, [](const MissionConfig& mission) {
        const int state = mission.taskData.State;
        return Kit::ClaimOf(state != MissionConfig::Open, state == MissionConfig::Claimed);
    });
    return missions;
}

bool BaseTaskView::AnyDone(const Missions& missions)
{
    return std::ranges::any_of(missions, [](const auto& each) { return each.taskData.State == MissionConfig::Done; });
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
    const int64_t each = mission.FirstAwardCount();
    return Format("{0}/{1}", mission.Times() * each, mission.config->Count * each);
}

void BaseTaskView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    constexpr int kEarnedToday = 3301009, kEarnedInAll = 3301010;
    const DataEvent15_Mission& config = *mission.config;
    row["LB_Title"].Text(Kit::Words(config.Des));
    row["SP_Icon"].Picture(config.Icon);
    row["LB_Goal"].Text(Kit::Words(config.Cycle > 1 ? kEarnedInAll : kEarnedToday));
    row["LB_Goal/SP_Currency"].Picture(config.title_icon);
    row["LB_Goal/LB_Num"].Text(EarnedText(mission));
    GetBtnState(row, mission);
}

void BaseTaskView::GetBtnState(View parent, const MissionConfig& mission)
{
    const int state = mission.taskData.State;
    parent["BT_Go"].Show(state == MissionConfig::Open).Click([mission] { onClickGoto(mission); });
    parent["BT_Get"].Show(state == MissionConfig::Done).Click([this, mission] { onClickGet(mission); });
    parent["BT_HaveGot"].Show(state == MissionConfig::Claimed);
}

void BaseTaskView::onClickGet(const MissionConfig& mission)
{
    Send([&] {
        NetManager::Instance().GetTaskActivityAward(
            mission.taskData.Id, mission.config->TypeId, mission.Parameter(1, 1));
    });
}

void BaseTaskView::onClickGoto(const MissionConfig& mission) { Util::SkipCommonFunction(mission.config->UI_Type); }
