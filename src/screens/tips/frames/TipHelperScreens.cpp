/*
 * Two small layout components and the function that enters them in the component table by name.
 * One corrects a widget once, in its first frame. The other collects its list and its cells in the
 * first frame and then compares the shared floating tip with the list's window in each later
 * check.
 */
#include "families/TipHelperScreens.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Widget.h"
#include "settings/GameDefines.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatGoodsItemInstance.h"

namespace {

/// Moves its widget's left edge, once, on displays that may have a notch.
class UI_ViewScreenFit final : public Component {
public:
    void Describe(Settings& settings) override { settings("mPositive", mPositive); }

    void OnFirstFrame() override
    {
        constexpr float kNotch = 80;
        const Maybe<Widget> widget = GetNode().Get<Widget>();
        if (!widget || !GameDefines::IsHairHead()) {
            return;
        }
        // A positive shift narrows the widget, a negative one widens it.
        const float shift = mPositive ? kNotch : -kNotch;
        const float right = widget->LocalBox().max.x;
        widget->SetWidth(widget->Width() - shift);
        // The node moves by as much as the right edge has slipped, so that this edge stays put. A
        // centred box 400 wide shrinks to 320, its right edge goes from 200 to 160, and moving by
        // 40 brings it back.
        GetNode().SetPosition(GetNode().Position() + Vec2 { right - widget->LocalBox().max.x, 0 });
    }

private:
    bool mPositive = true; // to the right
};

/// Lies in a list and tells the item cells below it whether their tip has been scrolled far out of the list's window.
class TooltipWithScrollViewListener final : public Component {
public:
    void OnFirstFrame() override
    {
        mParentPanel = GetNode().Parent()->GetAbove<ScrollView>().Get();
        mTooltipItems = GetNode().AllBelow<FloatGoodsItemInstance>(false);
        for (const Ref<FloatGoodsItemInstance>& cell : mTooltipItems) {
            cell->Locked = false;
        }
    }

    void OnFrame() override
    {
        constexpr float kSlack = 0.1f;
        const Ref<Node>& tip = UIFactory::Instance().Floattip;
        if (!mParentPanel || !tip) {
            return;
        }
        const Rect window = mParentPanel->Window();
        // The tip's place is brought into the list's own coordinates first, as the window is given
        // in those.
        const Vec2 offset = mParentPanel->GetNode().ToLocal(tip->WorldPosition()) - window.Center();
        // The distance from the centre is held against the whole size, not half of it: with a
        // window 400 wide the edge lies at 200, but the tip counts as visible until 400.1.
        const bool visible
            = std::abs(offset.x) < window.Size().x + kSlack && std::abs(offset.y) < window.Size().y + kSlack;
        for (const Ref<FloatGoodsItemInstance>& cell : mTooltipItems) {
            if (cell) {
                cell->Visible = visible;
            }
        }
    }

private:
    Ref<ScrollView> mParentPanel;
    std::vector<Ref<FloatGoodsItemInstance>> mTooltipItems;
};

}

void AddTipHelperScreens(ComponentTable& all)
{
    all.Add<UI_ViewScreenFit>("UI_ViewScreenFit");
    all.Add<TooltipWithScrollViewListener>("TooltipWithScrollViewListener");
}
