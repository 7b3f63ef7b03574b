#include "services/ParticlePlane.h"

#include "engine/object/Layers.h"
#include "engine/render/Camera.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Veil.h"

namespace {

constexpr std::string_view kName = "ParticleUponUI";
constexpr int kAboveAllPanels = 1 << 24;

Ref<ParticlePlane> plane;

}

ParticlePlane& ParticlePlane::Instance()
{
    if (!plane) {
        Node& node = Node::Make(kName, &Interface::Root());
        node.Add<DepthGroup>().SetDepth(kAboveAllPanels);
        plane = node.Add<ParticlePlane>();
    }
    return *plane;
}

void ParticlePlane::Drop()
{
    if (plane) {
        plane->GetNode().Destroy();
    }
}

void ParticlePlane::ShowFromWorld(Node& effect)
{
    effect.SetLayer(Layers::Number(kName), true);
    std::erase_if(_fromWorld, [&](const Ref<Node>& other) { return !other || other == &effect; });
    _fromWorld.push_back(effect);
}

void ParticlePlane::DrawItself(DrawList& list)
{
    // What happens on the field has no business over a window.
    const Maybe<Camera> camera = Veil::Topmost() ? nullptr : Camera::Main();
    for (const Ref<Node>& effect : _fromWorld) {
        if (!effect || !effect->ActiveInTree() || !camera) {
            continue;
        }
        const size_t first = list.Vertices().size();
        for (const Ref<Drawable>& drawable : effect->AllBelow<Drawable>(false)) {
            drawable->Draw(list);
        }
        for (Vertex& vertex : list.EditVertices().subspan(first)) {
            vertex.position = Interface::FromScreen(camera->ToScreen(vertex.position));
        }
    }
    DrawableSlot::DrawItself(list);
}
