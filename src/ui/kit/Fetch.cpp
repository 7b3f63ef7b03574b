/*
 * Fills the geometry of widgets below a node into a list that is dropped.
 */
#include "ui/kit/Fetch.h"

#include "engine/render/DrawList.h"
#include "engine/widget/Widget.h"

void Kit::FetchPictures(const Node& node)
{
    DrawList unseen;
    for (const Ref<Widget>& widget : node.AllBelow<Widget>()) {
        widget->FillGeometry(unseen);
    }
}
