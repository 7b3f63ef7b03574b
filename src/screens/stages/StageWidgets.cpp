#include "screens/stages/StageWidgets.h"

#include "engine/controls/ScrollView.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

namespace StageWidgets {

void ShowOnly(View parent, int place)
{
    const Node& node = parent.GetNode();
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        node.Child(i)->SetActive(static_cast<int>(i) == place);
    }
}

void SpanDisplay(ScrollView& list)
{
    DepthGroup& window = list.Group();
    if (window.ClipSize().x != Interface::Size().x) {
        window.SetClip(window.ClipCenter(), { Interface::Size().x, window.ClipSize().y });
        list.RestrictWithinBounds(true);
    }
}

}
