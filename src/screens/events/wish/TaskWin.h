#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// The event's tasks, with the bar of what they have brought so far. Tasks are shown in this order: `BeginUpdate`, each
/// row, `EndUpdate`.
class TaskWin : public PanelWinBase {
public:
    Callback<int> OnGoToBtnClickCallback; // a task's id
    Callback<int> OnRequestAwardCallback; // a task's id
    Callback<int> OnRequestProcessAwardCallback; // a place on the bar

    enum class State { Open, Done, Fetched };
    struct Task {
        int id = 0;
        State state = State::Open;
        std::string name;
        std::string goal;
        int active = 0; // what it adds to the bar
        int goalNum = 0;
        float progress = 0; // 0 to 1
    };

    void BeginUpdate(int count);
    void UpdateTask(int row, const Task& task);
    void UpdateData(int row, int slot, const WishItem& item);
    void UpdateText(int row, std::string_view path, std::string_view text);
    void EndUpdate(int count);

    void UpdateProcess(float value);
    void UpdateProcessCondition(int slot, int num, int maxNum);
    void UpdateProcessAward(int slot, const WishItem& item, State state);
    void UpdateTime(std::string_view text) { Text("LB_Times", text); }

private:
    Maybe<Node> Grid();
    Maybe<Node> Row(int row);
};
