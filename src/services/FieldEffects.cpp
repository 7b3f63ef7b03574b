/*
 * Draws chosen world nodes as part of the interface. `Show` puts them into one list shared by all
 * widgets of this class, and `DrawItself` draws the living, active ones in that order.
 */
#include "services/FieldEffects.h"

#include "engine/object/Layers.h"
#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"

namespace {

std::vector<Ref<Node>> shown;

}

void FieldEffects::Show(Node& effect)
{
    effect.SetLayer(Layers::Number("ParticleUponUI"), true);
    // Showing an effect again moves it to the end, so it is drawn once and last.
    std::erase_if(shown, [&](const Ref<Node>& other) { return !other || other == &effect; });
    shown.push_back(effect);
}

void FieldEffects::DrawItself(DrawList& list)
{
    const Maybe<Camera> camera = Camera::Main();
    for (const Ref<Node>& effect : shown) {
        if (!effect || !effect->ActiveInTree() || !camera) {
            continue;
        }
        const size_t first = list.Vertices().size();
        for (const Ref<Drawable>& drawable : effect->AllBelow<Drawable>(false)) {
            drawable->Draw(list);
        }
        // Only the vertices just added are in world coordinates; those before `first` must stay as
        // they are.
        for (Vertex& vertex : list.EditVertices().subspan(first)) {
            vertex.position = Interface::FromScreen(camera->ToScreen(vertex.position));
        }
    }
}
