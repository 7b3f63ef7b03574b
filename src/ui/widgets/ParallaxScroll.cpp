/*
 * Each frame this takes how far the scroll view's node has moved along its axis, scales that
 * distance and moves its own node by the result. OnEnable must have run first, as it finds the
 * view and notes the position from which the first distance is measured. Without a view or a
 * Widget on the node, OnFrame does nothing.
 */
#include "ui/widgets/ParallaxScroll.h"

#include "engine/widget/Bounds.h"
#include "ui/lists/ScrollAxis.h"

void ParallaxScroll::Describe(Settings& settings)
{
    settings("_scrollView", _scrollView);
    settings("Scale", Scale);
    settings("isVertical", isVertical);
    settings("loop", loop);
}

float ParallaxScroll::ViewPosition() const
{
    return ScrollAxis { isVertical }.Along(_scrollView->GetNode().WorldPosition());
}

void ParallaxScroll::OnEnable()
{
    if (!GetNode().Get<Widget>()) {
        Log::Error("没有背景");
        return;
    }
    if (!_scrollView) {
        _scrollView = GetNode().GetAbove<ScrollView>().Get();
    }
    if (_scrollView) {
        _lastPos = ViewPosition();
    } else {
        Log::Error("没有 UIScrollView");
    }
}

void ParallaxScroll::OnFrame()
{
    const auto picture = GetNode().Get<Widget>();
    if (!_scrollView || !picture) {
        return;
    }
    const float position = ViewPosition();
    // The new position is stored before any return below, so a step refused at the edge is not
    // made up later. With Scale 0.5 a move from 100 to 110 gives 5.
    const float way = (position - std::exchange(_lastPos, position)) * Scale;
    if (way == 0) {
        return;
    }
    const ScrollAxis axis { isVertical };
    const Node& view = _scrollView->GetNode();
    const Rect window = Bounds::Moved(view.Matrix(), _scrollView->Window());
    const Rect box = Bounds::Moved(GetNode().Matrix(), picture->LocalBox());
    const auto covers = [&](float moved) {
        return axis.Along(box.min) + moved <= axis.Along(window.min)
            && axis.Along(box.max) + moved >= axis.Along(window.max);
    };
    const float half = axis.Along(box.Size()) / 2;
    // The step is kept within the jump: a box 1000 long and a step of 5 give 5 - 500 = -495.
    const float jump = way > 0 ? way - half : way + half;
    if (covers(way)) {
        GetNode().SetWorldPosition(GetNode().WorldPosition() + axis.Make(way, 0));
    } else if (loop && covers(jump)) {
        GetNode().SetWorldPosition(GetNode().WorldPosition() + axis.Make(jump, 0));
    }
}
