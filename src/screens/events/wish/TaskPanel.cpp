/*
 * Draws the task tab from the tables and the player's progress, and turns its buttons into jumps
 * and reward requests. OnShow and EID_UpdateWishTask both lead to RefreshView, which redraws the
 * rows, the steps and the bar and then the tab notices. The score of the bar is WishTaskLiveCount
 * throughout.
 */
#include "screens/events/wish/TaskPanel.h"

#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "net/requests/FestivalRequests.h"
#include "screens/events/wish/UI_Wish.h"
#include "services/QoMath.h"
#include "tables/events/WishTables.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/goods/Costs.h"

namespace {

int ProgressOf(const DataWishTask& task)
{
    return PlayerEvents::Instance().WishTaskStepDic.Get(static_cast<int>(task.id));
}

float WishTaskStepProcess(const DataWishTask& task)
{
    return QoMath::Ratio(ProgressOf(task), WishManager::GetReqNum(task));
}

std::vector<const DataWishTaskProcess*> Milestones()
{
    auto steps = TableWishTaskProcess::Instance().List(WishManager::GetGroupID());
    // Cut to the number of marks the bar has; the min keeps resize from adding null entries to a
    // shorter list.
    steps.resize(std::min<size_t>(steps.size(), WishManager::WishProcessSize));
    return steps;
}

}

void TaskPanel::Initialize()
{
    TaskWin& win = Window();
    win.OnGoToBtnClickCallback = [](int id) {
        if (const auto task = TableWishTask::Instance().GetData(static_cast<uint32_t>(id))) {
            Util::SkipCommonFunction(task->JumpId);
        }
    };
    win.OnRequestAwardCallback = [this](int id) { Send([id] { NetManager::RequestWishReward(id); }); };
    win.OnRequestProcessAwardCallback
        = [this](int step) { Send([step] { NetManager::RequestWishTaskReward(WishManager::SlotID(step)); }); };
}

void TaskPanel::OnShow()
{
    Listen(EID_SecondTicking, EventCallBack::Of<&TaskPanel::Ticking>(this));
    Listen(EID_UpdateWishTask, EventCallBack::Of<&TaskPanel::RefreshView>(this));
    // Both are called at once, so that the tab is filled without waiting for an event.
    Ticking();
    RefreshView();
}

void TaskPanel::RefreshView()
{
    InitItemInfo();
    InitProcessInfo();
    UpdateAwardProcessInfo();
    Owner<UI_Wish>().UpdateTabNotice();
}

void TaskPanel::InitItemInfo()
{
    const auto tasks = WishManager::ShownTasks();
    // The rows must exist before they are looked up by number.
    Window().BeginUpdate(static_cast<int>(tasks.size()));
    for (int row = 0; const DataWishTask* task : tasks) {
        UpdateItemState(row, static_cast<int>(task->id));
        UpdateData(row++, *task);
    }
}

void TaskPanel::UpdateItemState(int gridIndex, int id)
{
    Window().Init(gridIndex, id);
    Window().UpdateState(gridIndex, WishManager::TaskState(id));
}

void TaskPanel::UpdateData(int gridIndex, const DataWishTask& task)
{
    TaskWin& win = Window();
    const int goal = WishManager::GetReqNum(task);
    for (int slot = 0; slot < TaskWin::kAwardsInRow; ++slot) {
        // A task with one reward gives an empty item for the second slot.
        win.UpdateData(gridIndex, slot, WishItem::At(task.Award, slot));
    }
    win.UpdateTaskName(gridIndex, Kit::Words(task.missonNameId));
    win.UpdateActiveNum(gridIndex, task.liveness);
    win.UpdateGoalName(gridIndex, Kit::Words(task.missionDes, Util::PetMoneyConvert(goal)));
    win.UpdateTaskProsee(gridIndex, WishTaskStepProcess(task));
}

void TaskPanel::InitProcessInfo()
{
    const int score = PlayerEvents::Instance().WishTaskLiveCount;
    const auto steps = Milestones();
    Window().SpreadSteps(static_cast<int>(steps.size()));
    // Mark 0 compares the score with itself, so it counts as reached and shows the score.
    Window().UpdateProcessCondition(0, score, score);
    for (int index = 0; const DataWishTaskProcess* step : steps) {
        Window().UpdateProcessCondition(index + 1, score, step->liveness);
        InitProcessItemInfo(index++, *step);
    }
}

void TaskPanel::InitProcessItemInfo(int index, const DataWishTaskProcess& step)
{
    const bool reached = PlayerEvents::Instance().WishTaskLiveCount >= step.liveness;
    // Shows the last reward of the list; an empty list gives index -1 and so an empty item.
    const WishItem last = WishItem::At(step.Award, static_cast<int>(step.Award.size()) - 1);
    Window().UpdateProcessAward(index, last, WishStateOf(reached, WishManager::HasAward(index)));
}

void TaskPanel::UpdateAwardProcessInfo()
{
    const int score = PlayerEvents::Instance().WishTaskLiveCount;
    const auto steps = Milestones();
    // With steps at 20, 50 and 100 and a score of 60, the loop stops at 100 with reached 2, from
    // 50 and to 100. Past the last step, from and to are both 100 and reached is 3. A score equal
    // to a step counts as reached.
    int reached = 0, from = 0, to = 0;
    for (const DataWishTaskProcess* step : steps) {
        to = step->liveness;
        if (score < to) {
            break;
        }
        from = to;
        ++reached;
    }
    Window().UpdateProcess(QoMath::Ratio(reached, static_cast<int>(steps.size()), score, from, to));
}
