/*
 * Writes a task's row and the step rewards to their widgets and hands presses on with a task's id
 * or a step.
 */
#include "screens/events/wish/TaskWin.h"

#include "util/goods/Costs.h"

void TaskWin::Init(int row, int id)
{
    for (const char* button : { "BT_Go", "SP_Bg" }) {
        Row(row)[button].Click([this, id] { OnGoToBtnClickCallback(id); });
    }
    Row(row)["BT_Get"].Click([this, id] { OnRequestAwardCallback(id); });
}

void TaskWin::UpdateState(int row, WishState state)
{
    // One button for one state, so two are never shown together.
    Row(row)["BT_Go"].Show(state == WishState::Open);
    Row(row)["BT_Get"].Show(state == WishState::Ready);
    Row(row)["BT_HaveGot"].Show(state == WishState::Taken);
}

void TaskWin::UpdateActiveNum(int row, int num) { UpdateText(row, "LB_ActivityNum", Util::PetMoneyConvert(num)); }

void TaskWin::UpdateProcessCondition(int mark, int num, int maxNum)
{
    ShowMarkReached(mark, num >= maxNum);
    ShowMarkNumber(mark, maxNum);
}

void TaskWin::UpdateProcessAward(int step, WishItem item, WishState state)
{
    ShowItem(StepAward(step), item);
    // Replaces the count that ShowItem wrote with an "X" before it, as the bar shows the bare
    // number.
    StepAward(step)["LB_Num"].Text(Util::PetMoneyConvert(item.num));
    ShowStepState(step, state);
    StepAward(step).Click([this, step] { OnRequestProcessAwardCallback(step); });
}
