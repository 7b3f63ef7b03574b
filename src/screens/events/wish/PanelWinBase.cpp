/*
 * Gives the wish event's views their shared drawing: item cells, rows, bars and the marks and
 * rewards along a step bar. State comes in as arguments and goes straight to the widgets, so
 * nothing is stored here.
 */
#include "screens/events/wish/PanelWinBase.h"

#include "engine/widget/Sprite.h"
#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"
#include "util/goods/Costs.h"

WishItem WishItem::At(const std::vector<std::vector<int>>& rewards, int index)
{
    const auto place = static_cast<size_t>(index);
    // A negative index turns into a huge size_t and fails the same test as one past the end.
    return place < rewards.size() && rewards[place].size() > 1 ? WishItem { rewards[place][0], rewards[place][1] }
                                                               : WishItem();
}

void PanelWinBase::ShowItem(View cell, WishItem item)
{
    Kit::ShowItem(cell, item.id, item.num);
    cell["LB_Num"].Text("X" + Util::PetMoneyConvert(item.num));
}

void PanelWinBase::ShowRows(View grid, int count)
{
    Kit::FillRows(grid, count, [](View, int) { });
}

void PanelWinBase::SetBar(View bar, float value)
{
    if (const auto fill = bar["SP_Value"].Get<Sprite>()) {
        fill->SetFillAmount(std::clamp(value, 0.f, 1.f));
    }
}

void PanelWinBase::SpreadSteps(int count) const
{
    const float length = Ui("FR_Bar/SP_BarBg").Get<Widget>()->Width();
    for (int step = 0; step < WishManager::WishProcessSize; ++step) {
        // Measured from the bar's middle: with a length of 600 and three steps, they stand at
        // -100, 100 and 300, the last on the right end. The max keeps an empty list from dividing
        // by zero.
        const float x = length * (static_cast<float>(step + 1) / static_cast<float>(std::max(count, 1)) - 0.5f);
        for (const View& part : { Mark(step + 1), StepAward(step) }) {
            Node& node = part.Show(step < count).GetNode();
            node.SetPosition({ x, node.Position().y });
        }
    }
}

void PanelWinBase::ShowMarkNumber(int mark, int number) const
{
    for (const char* label : { "NotAchieve/LB_Num", "Achieve/LB_Num" }) {
        Mark(mark)[label].Text(Util::PetMoneyConvert(number));
    }
}

void PanelWinBase::ShowMarkReached(int mark, bool reached) const
{
    Mark(mark)["NotAchieve"].Show(!reached);
    Mark(mark)["Achieve"].Show(reached);
}

void PanelWinBase::ShowStepState(int step, WishState state) const
{
    StepAward(step)["SP_Got"].Show(state == WishState::Taken);
    StepAward(step)["SP_Notice"].Show(state == WishState::Ready);
}
