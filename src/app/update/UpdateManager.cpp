/*
 * Compares the box of each listed Visibility with the view once a frame and switches its node to
 * match. A Visibility enters the list in its first frame and leaves it when destroyed. The manager
 * must have had its own first frame before that, since AddVisibility does nothing while current is
 * unset.
 */
#include "app/update/UpdateManager.h"

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Widget.h"
#include "util/Shortcuts.h"

namespace {

Ref<UpdateManager> current;

}

Maybe<UpdateManager> UpdateManager::Instance() { return current.Get(); }

void UpdateManager::AddVisibility(Visibility& v)
{
    if (current) {
        current->visibilities.push_back(v);
    }
}

void UpdateManager::RemoveVisibility(Visibility& v)
{
    if (current) {
        auto& all = current->visibilities;
        const auto found = std::find(all.begin(), all.end(), &v);
        if (found != all.end()) {
            all.erase(found);
        }
    }
}

void UpdateManager::Clear()
{
    if (current) {
        current->visibilities.clear();
    }
}

Vec2 UpdateManager::ViewportPoint(Vec2 world) const
{
    if (!Camera) {
        const Vec2 size = Interface::Size();
        // The interface has its origin in the middle: at a width of 800, x = 0 gives 0.5 and x =
        // 400 gives 1.
        return { world.x / size.x + 0.5f, world.y / size.y + 0.5f };
    }
    const Rect view = Camera->VisibleWorld();
    return { (world.x - view.min.x) / view.Size().x, (world.y - view.min.y) / view.Size().y };
}

void UpdateManager::OnFirstFrame() { current = this; }

void UpdateManager::OnFrame()
{
    const bool guiding = Util::IsGuiding(); // a guide may lead to what is out of view
    // Going backwards, an erased entry moves only those already visited.
    for (size_t i = visibilities.size(); i-- > 0;) {
        if (i >= visibilities.size()) {
            continue; // switching one off may take others along
        }
        const Ref<Visibility> visibility = visibilities[i];
        if (visibility && visibility->IsVailed()) {
            visibility->SetActive(guiding || visibility->IsInScreen());
        } else {
            visibilities.erase(visibilities.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
}

void UpdateManager::Describe(Settings& settings) { settings("Camera", Camera); }

bool Visibility::IsInScreen() const
{
    const Maybe<UpdateManager> manager = UpdateManager::Instance();
    if (!manager) {
        return true;
    }
    const Vec2 low = manager->ViewportPoint(GetNode().ToWorld(center - halfSize));
    const Vec2 high = manager->ViewportPoint(GetNode().ToWorld(center + halfSize));
    // Any overlap counts, edges included: a box from -0.2 to 0.1 is in view, one from 1.1 to 1.3
    // isn't.
    return low.x <= 1 && low.y <= 1 && high.x >= 0 && high.y >= 0;
}

void Visibility::SetActive(bool active)
{
    // For a hidden animal the node is left as it is, neither switched on nor off.
    if (!isActor || !bHideMainAnimal) {
        GetNode().SetActive(active);
    }
}

void Visibility::CheckSize()
{
    // A widget goes before a collider and leaves center alone; with neither, the box keeps its
    // values.
    if (const Maybe<Widget> widget = GetNode().Get<Widget>()) {
        halfSize = widget->Size() / 2;
    } else if (const Maybe<BoxCollider> box = GetNode().Get<BoxCollider>()) {
        center = box->At();
        halfSize = box->Size() / 2;
    }
}

void Visibility::OnFirstFrame()
{
    UpdateManager::AddVisibility(*this);
    CheckSize();
}

void Visibility::OnDestroy()
{
    isDestroyed = true;
    UpdateManager::RemoveVisibility(*this);
}
