/*
 * Resolves a list's row template by path, below its own node or its parent, and files it with the
 * sizes in the inherited `setup`.
 */
#include "ui/lists/ListKinds.h"

#include "ui/framework/UIHelp.h"

void PresetScroller::UseChild(std::string_view prefab, int groupSize, Vec2 itemSize)
{
    Use(UIHelp::GetChild(GetNode(), prefab), groupSize, itemSize);
}

void PresetScroller::UseSibling(std::string_view prefab, Vec2 itemSize)
{
    Use(UIHelp::GetChild(GetNode().Parent(), prefab), 1, itemSize);
}

void PresetScroller::Use(Maybe<Node> prefab, int groupSize, Vec2 itemSize)
{
    setup.Prefab = prefab.Get();
    setup.groupSize = groupSize;
    setup.itemSize = itemSize;
    // Being a live node of the layout, the template would otherwise show beside its copies.
    if (prefab) {
        prefab->SetActive(false);
    }
}
