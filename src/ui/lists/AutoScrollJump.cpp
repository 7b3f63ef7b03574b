/*
 * Turns a row's number into a scroll amount from 0 to 1 and moves the list there. Both ways in
 * collect the rows and start Jump in place of the request before. Jump waits for the frame's end
 * and divides the length before the row by the length that can be scrolled. It then shows the
 * amount at once, or sets a target towards which OnLateFrame glides.
 */
#include "ui/lists/AutoScrollJump.h"

#include "engine/object/Clock.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Table.h"
#include "ui/widgets/TableContainer.h"

#include <algorithm>
#include <cmath>

void AutoScrollJump::Setup::Describe(Settings& settings)
{
    settings("ScrollView", ScrollView);
    settings("_uiGrid", _uiGrid);
    settings("speed", speed);
    settings("HasEffect", HasEffect);
}

AutoScrollJump& AutoScrollJump::ILAddComponent(Node& node, const Setup& setup)
{
    auto& jump = node.Add<AutoScrollJump>();
    jump._setup = setup;
    if (!jump._setup.ScrollView) {
        jump._setup.ScrollView = node.GetAbove<ScrollView>().Get();
    }
    return jump;
}

void AutoScrollJump::AutoScroll(int index)
{
    if (!_setup.ScrollView) {
        Log::Error(" parent is null");
        return;
    }
    const Node& list = _setup.ScrollView->GetNode();
    std::vector<Ref<Node>> rows;
    for (size_t i = 0; i < list.ChildCount(); ++i) {
        rows.push_back(list.Child(i).Get());
    }
    _request.Stop();
    _request = Start(Jump(std::move(rows), index));
}

void AutoScrollJump::AutoScrollToggle(int index, TableContainer& container)
{
    std::vector<Ref<Node>> rows;
    for (const auto& button : container.Buttons()) {
        rows.push_back(button->GetNode());
    }
    _request.Stop();
    _request = Start(Jump(std::move(rows), index));
}

Routine AutoScrollJump::Jump(std::vector<Ref<Node>> rows, int index)
{
    co_await EndOfFrame(); // what was just filled has its place then
    // Looked at again after the wait; AutoScrollToggle hasn't looked at all.
    if (!_setup.ScrollView) {
        co_return;
    }
    const ScrollAxis axis { IsVertical() };
    const float rest
        = axis.Along(_setup.ScrollView->ContentBounds().Size()) - axis.Along(_setup.ScrollView->Window().Size());
    // With 1000 of content in a window of 400, 600 can be scrolled: a row after 300 gives 0.5, and
    // one after 900 is held at 1. Content that fits gives 0 and is never divided by.
    const float amount = rest > 0 ? std::min(OffsetOf(rows, index) / rest, 1.f) : 0;
    if (_setup.HasEffect) {
        // The glide sets out from the previous target.
        _curPercent = std::exchange(_target, amount);
    } else {
        Show(amount);
    }
}

/// The length of the rows before it.
float AutoScrollJump::OffsetOf(const std::vector<Ref<Node>>& rows, int index) const
{
    const ScrollAxis axis { IsVertical() };
    const Node& list = _setup.ScrollView->GetNode();
    const auto table = list.Get<Table>();
    const auto grid = _setup._uiGrid ? Maybe<Grid>(_setup._uiGrid.Get()) : list.Get<Grid>();
    float offset = 0;
    // An index beyond the rows counts them all, a negative one none.
    for (int i = 0; i < std::min(index, static_cast<int>(rows.size())); ++i) {
        // A table goes before a grid: its rows are measured one by one, each with the padding
        // added, whereas a grid adds the same cell size for each.
        if (grid && !table) {
            offset += axis.Along(grid->CellSize());
        } else if (rows[static_cast<size_t>(i)]) {
            const auto box = Bounds::Below(*rows[static_cast<size_t>(i)], list);
            offset += (box ? axis.Along(box->Size()) : 0) + (table ? axis.Along(table->Padding()) : 0);
        }
    }
    return offset;
}

void AutoScrollJump::Show(float amount)
{
    _setup.ScrollView->SetDragAmount(IsVertical() ? 0 : amount, IsVertical() ? amount : 0, false);
}

void AutoScrollJump::OnLateFrame()
{
    if (_setup.ScrollView && _setup.HasEffect && _curPercent != _target) {
        // At speed 2 a frame of 0.02 seconds moves 0.04, so the whole list takes half a second.
        // The clamp shortens the last step, which would otherwise swing past the target.
        const float step = _setup.speed * Clock::Delta();
        _curPercent += std::clamp(_target - _curPercent, -step, step);
        Show(_curPercent);
    }
}

float AutoScrollJump::GetScrollPercent(bool inverted) const
{
    const Vec2 amount = _setup.ScrollView ? _setup.ScrollView->DragAmount() : Vec2();
    return inverted ? amount.y : amount.x;
}
