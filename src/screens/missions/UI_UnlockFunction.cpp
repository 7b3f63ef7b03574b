/*
 * Lists the functions whose section the player's level has reached, with details, tasks and an
 * award for the selected one. Opening builds the list of ids in infos and picks an entry; later
 * redraws read infos and _selected, which must stay a valid index while the list is not empty.
 * Each frame compares the first visible entry with the last one checked, and updates the arrows
 * that point to awards and news outside the view.
 */
#include "screens/missions/UI_UnlockFunction.h"

#include "core/events/Missions.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "features/missions/Handbook.h"
#include "net/requests/MissionRequests.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/missions/MissionParam.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/text/FixedText.h"

namespace {

using Entry = DataUnlockFunctionConfig;

constexpr int kEntriesInView = 5;

// The result is dereferenced unchecked, so the id must exist in the table. The ids in infos come
// from its own rows.
const Entry& EntryOf(int id) { return *TableUnlockFunctionConfig::Instance()[static_cast<uint32_t>(id)]; }

// Conditions are read by place: 1 holds the id of an unlock level row, 2 an event type. A place
// that the row lacks reads as 0.
int EntryCondition(const Entry& row, size_t place)
{
    return place < row.CondType.size() ? NumberOr(row.CondType[place]) : 0;
}

std::string EntryLevel(const Entry& row)
{
    constexpr int kLevel = 3311001;
    const auto function = TableUnlockLevel::Instance()[static_cast<uint32_t>(EntryCondition(row, 1))];
    return Kit::Words(kLevel, function ? function->unlockParam : 0);
}

/// Two events look open from their level on, also between their runs.
bool EntryLooksOpen(const Entry& row)
{
    const int event = EntryCondition(row, 2);
    const auto runs = TableMainActivity::Instance().GetEventDataListByType(event);
    // The test for runs must stand before runs[0] is read. This looser answer only tints the icon;
    // the unlock label and the tasks go by Handbook::IsOpen.
    return Handbook::IsOpen(row)
        || ((event == 51 || event == 55) && !runs.empty() && PlayerLevel::Instance().Level >= runs[0]->unlockLevel);
}

void onClickUnlockTip(const Entry& row)
{
    constexpr int kOpensWithEvent = 3319162;
    Kit::Say(EntryCondition(row, 2) > 0 ? Kit::Words(kOpensWithEvent) : Kit::Words("{0}解锁", EntryLevel(row)));
}

}

void UI_UnlockFunction::Initialize()
{
    for (const int direction : { -1, 1 }) {
        Ui(direction < 0 ? "SP_ArrowUp" : "SP_ArrowDown").Click([this, direction] {
            const int next = std::clamp<int>(FirstInView() + direction, 0, std::ssize(infos) - 1);
            // Jumps to the nearest waiting award outside the view, or else moves by one entry:
            // from 3 the down arrow goes to 4.
            Kit::ScrollTo(Ui("FR_List"), FindBeyond(direction, Handbook::AwardWaits).value_or(next));
        });
    }
}

void UI_UnlockFunction::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_UpateFunctionTask, EID_UpateFunctionAward });
    infos.clear();
    for (const Entry& row : TableUnlockFunctionConfig::Instance().Values()) {
        if (row.Section <= PlayerLevel::Instance().Level) {
            infos.push_back(static_cast<int>(row.Id));
        }
    }
    const auto waiting = std::ranges::find_if(infos, Handbook::AwardWaits, EntryOf);
    const auto wanted = param.As<OpenParamEventPanel>();
    // The caller's target_frame is an index into infos, not an id. If nothing waits, the search
    // yields the size of the list, which the next line turns into 0 like any other index out of
    // range.
    const int first = wanted ? wanted->target_frame : static_cast<int>(waiting - infos.begin());
    _selected = first >= 0 && first < std::ssize(infos) ? first : 0;
    Screen::OnPanelOpen(param);
    onSelectIndex(_selected);
    Kit::ScrollTo(Ui("FR_List"), _selected);
}

void UI_UnlockFunction::OnShow()
{
    Screen::OnShow();
    Refresh();
}

void UI_UnlockFunction::onSelectIndex(int index)
{
    // Also covers the empty list, where even index 0 has no entry.
    if (index >= std::ssize(infos)) {
        return;
    }
    _selected = index;
    Refresh();
    // The request goes out only for an entry still marked as new, so selecting a known one sends
    // nothing.
    if (const int id = infos[static_cast<size_t>(index)]; Handbook::IsNew(EntryOf(id))) {
        NetManager::requestGetFunctionlookState(id);
    }
}

void UI_UnlockFunction::Refresh()
{
    Kit::FillRows(Ui("FR_List"), static_cast<int>(infos.size()), [this](View tab, int i) { SetTabTitleName(tab, i); });
    // With an empty list the panel is hidden and infos is not read at _selected.
    if (Ui("FR_Information").Show(!infos.empty()).Shown()) {
        ShowPanel(EntryOf(infos[static_cast<size_t>(_selected)]));
    }
    // FirstInView never returns -1, so the next frame checks the arrows again even if the list has
    // not moved. Awards and news may have changed.
    _firstChecked = -1;
}

void UI_UnlockFunction::SetTabTitleName(View tab, int index)
{
    const Entry& row = EntryOf(infos[static_cast<size_t>(index)]);
    tab["SP_Selected"].Show(index == _selected);
    tab["SP_Icon"].Picture(row.Icon).Tint(EntryLooksOpen(row) ? "white" : "lilac-shade");
    tab["LB_List"].Text(Util::WordsOf(row.UnlockName));
    tab["LB_Unlock"].Show(!Handbook::IsOpen(row)).Text(EntryLevel(row));
    tab["FR_New"].Show(Handbook::IsNew(row));
    tab["SP_Finish"].Show(Handbook::IsTaken(row));
    tab.Dot(Handbook::AwardWaits(row)).Click([this, index] { onSelectIndex(index); });
}

void UI_UnlockFunction::ShowPanel(const Entry& row)
{
    const View detail = Ui("FR_Information");
    detail["LB_Titile"].Text(Kit::Words("{0}解锁：[ffd800]{1}", EntryLevel(row), Util::WordsOf(row.UnlockName)));
    detail["LB_Detail"].Text(Kit::Words(row.Des));
    detail["SP_Screenshot"].Picture(row.ScreenShot);
    Kit::ShowItems(detail["AwardGrid"], row.Award);
    Kit::ShowClaim(detail["FR_Award"], Kit::ClaimOf(Handbook::CheckTaskState(row), Handbook::IsTaken(row)),
        [this, id = static_cast<int>(row.Id)] { Send([id] { NetManager::requestGetFunctionAward(id); }); });
    ShowTasks(row);
}

void UI_UnlockFunction::ShowTasks(const Entry& row)
{
    const bool open = Handbook::IsOpen(row);
    Kit::Fill(Ui("MissionGrid"), Handbook::TasksOf(row), [&](View cell, const Handbook::Task& task) {
        const UnlockTask& config = *TableUnlockFunctionConfig::Instance().GetConfig(task.id);
        const PlayerEvents::TaskData state = Handbook::StateOfTask(task.id);
        const int target = MissionParam::Count(config.ParamLst);
        cell["LB_Misson"].Text(Format(Util::WordsOf(task.text), target));
        Kit::ShowProgress(cell["FR_Progress"], state.Step, target);
        // A closed function shows BT_CanntGoto, which explains the lock. An open one shows
        // BT_Getted for a finished task and BT_Goto for state 0.
        cell["BT_Getted"].Show(open && state.State == Handbook::kTaskFinished);
        cell["BT_CanntGoto"].Show(!open).Click([id = config.FunctionId] { onClickUnlockTip(EntryOf(id)); });
        cell["BT_Goto"].Show(open && state.State == 0).Click([this, jump = config.JumpTo] {
            if (Util::SkipCommonFunction(jump)) {
                Close();
            }
        });
    });
}

// --- the arrows, which tell what lies outside the view

void UI_UnlockFunction::OnFrame()
{
    Screen::OnFrame();
    // The searches behind the arrows run only when the first visible entry changes, not on every
    // frame.
    if (const int first = FirstInView(); first != std::exchange(_firstChecked, first)) {
        CheckArrow(Ui("SP_ArrowUp").Show(first > 0), -1);
        // With 8 entries and the first visible at 3, 3 + 5 reaches the end and the down arrow
        // hides.
        CheckArrow(Ui("SP_ArrowDown").Show(first + kEntriesInView < std::ssize(infos)), 1);
    }
}

int UI_UnlockFunction::FirstInView() const
{
    constexpr float kHalfHeight = 250, kStep = 100; // of the list, and from one entry to the next
    if (infos.empty()) {
        return 0;
    }
    const View list = Ui("FR_List");
    // Measures how far entry 0 lies above the top edge. At y = 200 this is -50, which floors to -1
    // and gives entry 0; scrolled to y = 320 it is 70, which gives entry 1.
    const float above = list.GetNode().ToLocal(list["0"].GetNode().WorldPosition()).y - kHalfHeight;
    return std::max(ToInt(std::floor(above / kStep)) + 1, 0);
}

std::optional<int> UI_UnlockFunction::FindBeyond(int direction, bool (*test)(const Entry&)) const
{
    // Starts just outside the view and walks away from it, so the nearest match wins. With the
    // first visible at 3, it starts at 2 going up and at 8 going down.
    for (int i = FirstInView() + (direction < 0 ? -1 : kEntriesInView); i >= 0 && i < std::ssize(infos);
        i += direction) {
        if (test(EntryOf(infos[static_cast<size_t>(i)]))) {
            return i;
        }
    }
    return {};
}

void UI_UnlockFunction::CheckArrow(View arrow, int direction)
{
    arrow.Dot(FindBeyond(direction, Handbook::AwardWaits).has_value());
    arrow["FR_New"].Show(FindBeyond(direction, Handbook::IsNew).has_value());
}
