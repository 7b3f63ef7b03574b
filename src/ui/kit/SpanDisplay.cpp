/*
 * Widens a list's clip window to the interface's full width about its own centre; a window already
 * that wide is left alone.
 */
#include "ui/kit/SpanDisplay.h"

#include "engine/controls/ScrollView.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

void Kit::SpanDisplay(ScrollView& list)
{
    DepthGroup& window = list.Group();
    if (window.ClipSize().x != Interface::Size().x) {
        window.SetClip(window.ClipCenter(), { Interface::Size().x, window.ClipSize().y });
        list.RestrictWithinBounds(true);
    }
}
