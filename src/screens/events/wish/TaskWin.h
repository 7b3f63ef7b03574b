#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// The event's tasks, with the bar of what they have brought so far.
class TaskWin : public PanelWinBase {
public:
    static constexpr int kAwardsInRow = 2;

    Callback<int> OnGoToBtnClickCallback; // a task's id
    Callback<int> OnRequestAwardCallback; // a task's id
    Callback<int> OnRequestProcessAwardCallback; // a step of the bar

    /// Comes before the rows are filled.
    void BeginUpdate(int count) { ShowRows(Ui("Scroll View/Grid"), count); }
    void Init(int row, int id);
    void UpdateState(int row, WishState state);
    void UpdateTaskName(int row, std::string_view name) { UpdateText(row, "LB_Name", name); }
    void UpdateGoalName(int row, std::string_view text) { UpdateText(row, "LB_GoalName", text); }
    /// What the task adds to the bar.
    void UpdateActiveNum(int row, int num);
    void UpdateTaskProsee(int row, float value) { SetBar(Row(row)["SP_BarBg"], value); }
    void UpdateData(int row, int slot, WishItem item) { ShowItem(Row(row)[Format("FR_Item_{0}", slot + 1)], item); }

    using PanelWinBase::SpreadSteps;
    void UpdateProcess(float value) { SetBar(Ui("FR_Bar/SP_BarBg"), value); }
    void UpdateProcessCondition(int mark, int num, int maxNum);
    void UpdateProcessAward(int step, WishItem item, WishState state);
    void UpdateTime(std::string_view text) { Ui("LB_Times").Text(text); }

private:
    View Row(int row) const { return Ui(Format("Scroll View/Grid/{0}", row)); }
    void UpdateText(int row, std::string_view path, std::string_view text) { Row(row)[path].Text(text); }
};
