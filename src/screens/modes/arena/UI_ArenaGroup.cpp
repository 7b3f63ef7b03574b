/*
 * Shows the group stage: a table for each group, and a box with the fights of one group at a time.
 * Opening requests the groups, their replays and the knockout, since the knockout's players tell
 * who got through. News of the groups redraws everything, but news of the replays redraws only the
 * box. `_group` is the group that the box shows; both the play buttons and the box's tabs set it
 * and then call RefreshLog.
 */
#include "core/events/Modes.h"
#include "core/player/PlayerProfile.h"
#include "engine/controls/Toggle.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "ui/kit/Kit.h"

using namespace ArenaViews;

namespace {

std::string NumberToChinese(int number)
{
    constexpr const char* kNumerals[] = { "一", "二", "三", "四", "五", "六", "七", "八", "九", "十" };
    // Numbers outside 1 to 10 stay digits: 3 takes the numeral at index 2, while 11 is written as
    // "11".
    return number >= 1 && number <= std::ssize(kNumerals) ? Kit::Words(kNumerals[number - 1]) : ToText(number);
}

std::string GroupName(int group) { return Kit::Words("第{0}组", NumberToChinese(group)); }

bool SortByScore(const ArenaBattleInfo& a, const ArenaBattleInfo& b)
{
    // Equal scores fall back on the lower user id, so tied players keep their order from one
    // refresh to the next.
    return a.score != b.score ? a.score > b.score : a.userId < b.userId;
}

}

void UI_ArenaGroup::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
}

void UI_ArenaGroup::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    _dataType = DataTypeOf(param);
    RefreshOn({ EID_ArenaBattleUpdate });
    Listen<&UI_ArenaGroup::RefreshLog>(EID_ArenaLogUpdate);
    const bool running = _dataType == Arena().curBattleType;
    if (running || Arena().GetGroupBattleDic(_dataType).Empty()) {
        NetManager::RequestArenaBattleInfo(1, _dataType);
    }
    if (running) { // with each news of the groups come their replays
        Listen(EID_ArenaBattleUpdate,
            EventCallBack(this, [this](Maybe<EventParam>) { NetManager::RequestArenaLogInfo(2, _dataType); }));
    } else if (Arena().GetGroupLogDic(_dataType).Empty()) {
        NetManager::RequestArenaLogInfo(2, _dataType);
    }
    // Needed for the mark in ShowGroup that tells who reached the knockout.
    if (Arena().GetArenaBattleDic(_dataType).Empty()) {
        NetManager::RequestArenaBattleInfo(2, _dataType);
    }
    Screen::OnPanelOpen(param);
}

void UI_ArenaGroup::Refresh()
{
    // The widest range of keys takes in all the groups.
    const auto groups = InOrder(Arena().GetGroupBattleDic(_dataType), INT32_MIN, INT32_MAX);
    Ui("LB_Session").Text(SessionOf(_dataType));
    Kit::Fill(Ui("Groups"), groups, [this](View cell, const auto& players) { ShowGroup(cell, players); });
    RefreshLog();
}

// Takes the players by value, so sorting them leaves Arena's own order alone. There has to be at
// least one, as the group's number is read from the first.
void UI_ArenaGroup::ShowGroup(View cell, ArenaBattleManager::Players players)
{
    // A type that is not this week's is finished; this week's is once Group_3 has ended. Until
    // then nobody is marked as through, even if the knockout is already filled.
    const bool over = _dataType != Arena().curBattleType || Reached(EndOf(ArenaStepType::Group_3));
    const int group = players.front().group;
    std::ranges::sort(players, SortByScore);
    cell["LB_Group"].Text(GroupName(group));
    Kit::Fill(cell["Grid"], players, [this, over](View row, const ArenaBattleInfo& player) {
        ShowPlayer(row["Head"], row["LB_Name"], _dataType, player);
        row["SP_Myself"].Show(player.userId == PlayerProfile::Instance().ID);
        row["LB_Score"].Number(player.score);
        row["SP_Type"].Show(
            over && ArenaBattleManager::GetBattleInfoByUserId(Arena().GetArenaBattleDic(_dataType), player.userId));
    });
    cell["BT_Play"].Show(over || BeforeSeason()).Click([this, group] {
        // Has to be set before RefreshLog, which draws the tabs, the title and the fights from it.
        _group = group;
        Kit::Pop(Ui("FR_ScoreTips"));
        RefreshLog();
    });
}

void UI_ArenaGroup::RefreshLog()
{
    const View box = Ui("FR_ScoreTips");
    Kit::Fill(box["TopGrid"], InOrder(Arena().GetGroupBattleDic(_dataType), INT32_MIN, INT32_MAX),
        [this](View tab, const auto& players) {
            const int group = players.front().group;
            tab.Number(group)["SP_Selected"].Number(group);
            // The tabs are set from `_group` at each redraw, so the selection follows it whether a
            // tab or a play button changed it.
            tab.Get<Toggle>()->SetOn(group == _group);
            tab.Click([this, group] {
                _group = group;
                RefreshLog();
            });
        });
    box["LB_Title"].Text(GroupName(_group));
    // Players and replays are looked up by the same group key, so both belong to the tab selected.
    const auto fights = ArenaBattleManager::GetLogList(
        Arena().GetGroupBattleDic(_dataType).Get(_group), Arena().GetGroupLogDic(_dataType).Get(_group));
    ShowFights(box["FR_RecordList"], Ui("FR_Detail"), _dataType, fights, false);
}
