#include "engine/input/Input.h"

#include "engine/input/Button.h"
#include "engine/input/TouchArea.h"
#include "engine/input/Untouchable.h"
#include "engine/object/Layers.h"
#include "engine/object/TreePlace.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

#include <algorithm>
#include <climits>

namespace {

struct Hit {
    TouchArea* area;
    bool inside; // not just within the finger's reach
    size_t group; // place in the drawing order
    int depth;
    std::vector<size_t> treePlace;

    bool IsAbove(const Hit& other) const
    {
        if (group != other.group) {
            return group > other.group;
        }
        return depth != other.depth ? depth > other.depth : treePlace > other.treePlace;
    }
    bool IsButton() const
    {
        const Maybe<Button> button = area->GetNode().Get<Button>();
        return button && button->Running();
    }
    float Surface() const
    {
        const Vec2 size = area->Box().Size();
        return size.x * size.y * std::abs(area->GetNode().Matrix().Determinant());
    }
};

/// A node without a widget lies where the lowest one below it does.
int DepthOf(Node& node)
{
    if (const Maybe<Widget> own = node.Get<Widget>()) {
        return own->Depth();
    }
    int lowest = INT_MAX;
    for (const Ref<Widget>& widget : node.AllBelow<Widget>(false)) {
        lowest = std::min(lowest, widget->Depth());
    }
    return lowest == INT_MAX ? 0 : lowest;
}

size_t DrawingPlace(const Node& node)
{
    const Maybe<DepthGroup> group = node.GetAbove<DepthGroup>();
    const auto& groups = DepthGroup::InOrder();
    return static_cast<size_t>(std::find(groups.begin(), groups.end(), group.Get()) - groups.begin());
}

/// Whether nothing above keeps fingers off, and no group there cuts the point off or has faded out.
bool CanBeTouched(const Node& node, Vec2 world)
{
    for (Maybe<const Node> at = node; at; at = at->Parent()) {
        const Maybe<DepthGroup> group = at->Get<DepthGroup>();
        if (group && (group->Alpha() < 0.001f || (group->Clips() && !group->ClipBox().Contains(at->ToLocal(world))))) {
            return false;
        }
        if (const Maybe<const Untouchable> off = at->Get<Untouchable>(); off && off->Running()) {
            return false;
        }
    }
    return true;
}

/// Topmost first.
std::vector<Hit> GatherHits(Vec2 world)
{
    std::vector<Hit> hits;
    for (TouchArea* area : TouchArea::All()) {
        Node& node = area->GetNode();
        const TouchArea::Cover cover = area->Covers(world);
        if (cover != TouchArea::Cover::None && CanBeTouched(node, world)) {
            hits.push_back(
                { area, cover == TouchArea::Cover::Inside, DrawingPlace(node), DepthOf(node), TreePlace(node) });
        }
    }
    std::sort(hits.begin(), hits.end(), [](const Hit& a, const Hit& b) { return a.IsAbove(b); });
    return hits;
}

/// A small thing may be touched next to its edge when what lies there is much larger, like a window behind its close
/// button. It never takes from a neighbour or another button.
void DropWhatOnlyReaches(std::vector<Hit>& hits)
{
    const auto inside = std::find_if(hits.begin(), hits.end(), [](const Hit& hit) { return hit.inside; });
    const float below = inside == hits.end() ? INFINITY : inside->IsButton() ? 0 : inside->Surface();
    const auto drop = [=](const Hit& hit) { return !hit.inside && below < 4 * hit.Surface(); };
    hits.erase(std::remove_if(hits.begin(), hits.end(), drop), hits.end());
}

}

Maybe<Node> Input::HitAt(Vec2 position)
{
    const Vec2 world = Interface::Root().ToWorld(position);
    std::vector<Hit> hits = GatherHits(world);
    DropWhatOnlyReaches(hits);
    for (const Hit& hit : hits) {
        bool passes = false;
        Guarded("Hit check", [&] { passes = hit.area->PassesCheck(world); });
        if (passes) {
            return hit.area->GetNode();
        }
    }
    return nullptr;
}

std::vector<Ref<Node>> Input::HitsAt(Vec2 position)
{
    std::vector<Ref<Node>> nodes;
    for (const Hit& hit : GatherHits(Interface::Root().ToWorld(position))) {
        if (hit.inside) {
            nodes.push_back(hit.area->GetNode());
        }
    }
    return nodes;
}
