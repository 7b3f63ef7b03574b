/*
 * Draws the running drawables below the node by their order, equal ones as they were found, and
 * fades the result.
 */
#include "engine/widget/DrawableSlot.h"

#include "engine/render/Camera.h"

void DrawableSlot::DrawItself(DrawList& list)
{
    std::vector<Ref<Drawable>> drawables = GetNode().AllBelow<Drawable>(false);
    std::erase_if(drawables, [](const Ref<Drawable>& drawable) { return !drawable->Running(); });
    std::ranges::stable_sort(drawables, {}, [](const Ref<Drawable>& drawable) { return drawable->Order(); });
    for (const Ref<Drawable>& drawable : drawables) {
        drawable->Draw(list);
    }
    const float alpha = FinalAlpha();
    // Fades every vertex in the list, so the list must arrive empty, as DepthGroup::Draw provides
    // it.
    for (Vertex& vertex : list.EditVertices()) {
        vertex.color = FadeColor(vertex.color, alpha);
    }
}
