/*
 * Fits the widget to the display when enabled and again whenever the interface's version changes.
 */
#include "engine/widget/Cover.h"

#include "engine/widget/Interface.h"

void Cover::OnFrame()
{
    if (_fittedFor != Interface::Version()) {
        Fit();
    }
}

void Cover::Fit()
{
    _fittedFor = Interface::Version();
    const Maybe<Widget> widget = GetNode().Get<Widget>();
    if (widget && widget->Width() > 0 && widget->Height() > 0) {
        const Vec2 display = Interface::Size();
        // The larger ratio covers both directions: 1000 x 500 on 1280 x 720 gives 1.28 and 1.44,
        // hence 1440 x 720.
        const float scale = std::max(display.x / widget->Width(), display.y / widget->Height());
        widget->SetSize(_keepsShape ? widget->Size() * scale : display);
    }
}
