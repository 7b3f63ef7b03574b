/*
 * Compares child indices as signed numbers, so a place past the last child hides them all too.
 */
#include "screens/stages/StageWidgets.h"

void StageWidgets::ShowOnly(View parent, int place)
{
    const Node& node = parent.GetNode();
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        node.Child(i)->SetActive(static_cast<int>(i) == place);
    }
}
