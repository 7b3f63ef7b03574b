/*
 * Answers questions about two event games, the scratch cards and the WuZi missions, from the
 * player's daily data, stored progress and tables. The scratch card part reads its steps of wins
 * and cards anew from one client setting at each call. In the WuZi part, progress is compared with
 * each mission's target, and a line is judged by counting its done missions. The update only sends
 * requests and leaves wuziProgressDic as it is.
 */
#include "features/events/EventData.h"

#include "core/player/PlayerDaily.h"
#include "net/requests/FestivalRequests.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "tables/missions/NewcomerTables.h"
#include "util/Witness.h"
#include "util/text/ServerText.h"

namespace {

struct StreakStep {
    int wins, cards;
};

std::vector<StreakStep> StreakSteps()
{
    constexpr uint32_t kStepsRow = 10167;
    std::vector<StreakStep> steps;
    if (const auto row = TableClientConfig::Instance().GetData(kStepsRow)) {
        for (const auto& step : ServerText::Entries(row->value, 2)) {
            steps.push_back({ step[0], step[1] });
        }
    }
    return steps;
}

}

bool EventData::IsSuperAward(const ScratchCardEvent& cell) const
{
    // The running event's parameter names the card row; without an event or a row no prize is
    // super.
    const auto event = TableEventActive::Instance().GetCurData(EEventType::ScratchCard);
    const auto card = event ? TableScratchCard::Instance().GetData(event->eventParam) : nullptr;
    return card && std::ranges::any_of(card->superList, [&](const auto& prize) {
        return !prize.empty() && prize[0] == cell.itemId;
    });
}

int EventData::GetGGLWinTarget() const
{
    int wins = 0;
    for (const StreakStep& step : StreakSteps()) {
        wins += step.wins;
    }
    return wins;
}

bool EventData::GetIsAward() const
{
    const auto steps = StreakSteps();
    const PlayerDaily& player = PlayerDaily::Instance();
    // An index past the end stays on the last step: with wins of 2 and 3, index 5 asks for 3. The
    // empty case is tested first, as the size minus one would wrap.
    const auto next = static_cast<size_t>(std::max(player.TodayWinStreakGetScratchCardIndex, 0));
    return !steps.empty() && player.ToadyAcradeWinStreak_ScratchCard >= steps[std::min(next, steps.size() - 1)].wins;
}

std::string EventData::GetAwardCount() const
{
    const PlayerDaily& player = PlayerDaily::Instance();
    int awarded = player.TodayArcadeStreakWin == 0 ? 0 : player.TodayWinStreakGetScratchCardIndex;
    int collected = 0, total = 0;
    for (const StreakStep& step : StreakSteps()) {
        total += step.cards;
        // Counts down, so only the first `awarded` steps add to the collected sum: cards of 1, 2
        // and 3 with two awarded give 3/6.
        collected += awarded-- > 0 ? step.cards : 0;
    }
    return Format("{0}/{1}", collected, total);
}

// The ids are those of lines, not of missions, as CheckWuziGetState passes them.
bool EventData::CheckWuZiLianZhuGet(int wuziId) const { return std::ranges::count(wuziGetList, wuziId) > 0; }

int EventData::CountWuZiDone(const std::vector<int32_t>& missions) const
{
    return static_cast<int>(std::ranges::count_if(missions, [this](int id) {
        const auto mission = TableMissionDetail_WuZi::Instance().GetData(id);
        const auto progress = wuziProgressDic.Find(id);
        return mission && progress && *progress >= mission->Target();
    }));
}

void EventData::UpdateWuZiLianZhuProgress(int type, int step, int param)
{
    if (!TableEventActive::Instance().GetCurData(EEventType::WuZiLianZhu)) {
        return;
    }
    const auto& missions = TableMissionDetail_WuZi::Instance();
    for (const int id : missions.GetDataListByType(type)) {
        if (CountWuZiDone({ id }) > 0) {
            continue;
        }
        const auto& detail = missions.GetData(id)->missionDetail;
        // Fewer than three lists means no condition on the parameter, so 0 is sent for it.
        // Otherwise the third list must name the parameter and hold at most two entries, or
        // nothing is sent.
        if (detail.size() < 3) {
            NetManager::RequestWuZiLianZhuUpdate(id, step, 0);
        } else if (detail[2].size() <= 2 && std::ranges::count(detail[2], param) > 0) {
            NetManager::RequestWuZiLianZhuUpdate(id, step, param);
        }
    }
}

bool EventData::CheckWuziGetState() const
{
    constexpr int kLineLength = 5;
    return Witness::Any(TableMissionExtra_WuZi::Instance().Values(), [this](const DataMissionExtra_WuZi& line) {
        // At least five of the line's missions must be done, so a line that requires fewer gives
        // no notice.
        return CountWuZiDone(line.require) >= kLineLength && !CheckWuZiLianZhuGet(static_cast<int>(line.id));
    });
}
