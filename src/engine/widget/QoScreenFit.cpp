/*
 * Takes a widget's width by height at creation and restores that ratio late in each frame.
 */
#include "engine/widget/QoScreenFit.h"

#include "engine/widget/QoScreenOffset.h"
#include "engine/widget/Widget.h"

void QoScreenFit::OnCreate()
{
    const Maybe<Widget> widget = GetNode().Get<Widget>();
    // Without a widget or a height the ratio is 0, and OnLateFrame does nothing.
    _ratio = widget && widget->Height() > 0 ? widget->Width() / widget->Height() : 0;
}

void QoScreenFit::OnLateFrame()
{
    const Maybe<Widget> widget = _ratio > 0 ? GetNode().Get<Widget>() : nullptr;
    if (!widget) {
        return;
    }
    if (QoScreenOffset::IsHairHead()) {
        widget->SetHeight(widget->Width() / _ratio);
    } else {
        widget->SetWidth(widget->Height() * _ratio);
    }
}
