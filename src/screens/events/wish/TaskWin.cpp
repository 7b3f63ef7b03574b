#include "screens/events/wish/TaskWin.h"

#include "engine/controls/Slider.h"
#include "ui/framework/UIHelp.h"
#include "util/LogManager.h"
#include "util/goods/Costs.h"

namespace {

void SetBar(Maybe<Node> node, std::string_view path, float value)
{
    if (const auto bar = UIHelp::GetComponent<Slider>(node, path)) {
        bar->SetValue(value);
    }
}

}

Maybe<Node> TaskWin::Grid()
{
    const auto grid = UIHelp::GetChild(GetNode(), "Scroll View/Grid");
    if (!grid) {
        LogManager::LogError("TaskWin has no grid");
    }
    return grid;
}

Maybe<Node> TaskWin::Row(int row)
{
    const auto grid = Grid();
    return grid ? Maybe<Node>(UIHelp::GridItem(*grid, row)) : nullptr;
}

void TaskWin::BeginUpdate(int count)
{
    for (int row = 0; row < count; ++row) {
        UIHelp::SetActive(Row(row), true);
    }
    EndUpdate(count);
}

void TaskWin::EndUpdate(int count)
{
    const auto grid = Grid();
    if (!grid) {
        return;
    }
    UIHelp::SetGridElementActive(*grid, count);
    if (const auto layout = grid->Get<Layout>()) {
        layout->Reposition();
    }
}

void TaskWin::UpdateTask(int row, const Task& task)
{
    const auto cell = Row(row);
    const int id = task.id;
    for (const char* button : { "BT_Go", "SP_Bg" }) {
        UIHelp::RegEvent(cell, button, [this, id](Node&) { OnGoToBtnClickCallback(id); });
    }
    UIHelp::RegEvent(cell, "BT_Get", [this, id](Node&) { OnRequestAwardCallback(id); });
    UIHelp::SetActive(cell, "BT_Go", task.state == State::Open);
    UIHelp::SetActive(cell, "BT_Get", task.state == State::Done);
    UIHelp::SetActive(cell, "BT_HaveGot", task.state == State::Fetched);
    UIHelp::UpdateLabelText(cell, "LB_Name", task.name);
    UIHelp::UpdateLabelText(cell, "LB_GoalName", task.goal);
    UIHelp::UpdateLabelText(cell, "LB_ActivityNum", Util::PetMoneyConvert(task.active));
    UIHelp::UpdateLabelText(cell, "LB_Num", Util::PetMoneyConvert(task.goalNum));
    SetBar(cell, "SP_BarBg", task.progress);
}

void TaskWin::UpdateData(int row, int slot, const WishItem& item)
{
    if (const auto cell = UIHelp::GetChild(Row(row), Format("FR_Item_{0}", slot + 1))) {
        ShowItem(*cell, item);
    }
}

void TaskWin::UpdateText(int row, std::string_view path, std::string_view text)
{
    UIHelp::UpdateLabelText(Row(row), path, text);
}

void TaskWin::UpdateProcess(float value) { SetBar(GetNode(), "FR_Bar/SP_BarBg", value); }

void TaskWin::UpdateProcessCondition(int slot, int num, int maxNum)
{
    const auto mark = UIHelp::GetChild(GetNode(), Format("FR_Bar/FR_Progress/Progress_{0}", slot + 1));
    UIHelp::SetActive(mark, "NotAchieve", num < maxNum);
    UIHelp::SetActive(mark, "Achieve", num >= maxNum);
    for (const char* label : { "NotAchieve/LB_Num", "Achieve/LB_Num" }) {
        UIHelp::UpdateLabelText(mark, label, ToText(maxNum));
    }
}

void TaskWin::UpdateProcessAward(int slot, const WishItem& item, State state)
{
    const auto award = UIHelp::GetChild(GetNode(), Format("FR_Bar/FR_Award/FR_Item_{0}", slot + 1));
    if (!award) {
        return;
    }
    ShowItem(*award, item);
    UIHelp::SetActive(award, "SP_Got", state == State::Fetched);
    UIHelp::SetActive(award, "SP_Notice", state == State::Done);
    UIHelp::RegEvent(award, "SP_Icon", [this, slot](Node&) { OnRequestProcessAwardCallback(slot); });
}
