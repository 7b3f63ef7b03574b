/*
 * Keeps one node below the interface's root, with a depth group far above ordinary panels, and
 * builds it anew when it is asked for after being destroyed.
 */
#include "services/ParticlePlane.h"

#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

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
