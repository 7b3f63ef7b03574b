/*
 * Collects the widgets below a group's node, turns their geometry into lists of triangles in
 * pixels and hands these to the device. Draw calls Update, which first brings the widget list up
 * to date and then either patches vertices in place or rebuilds the lists, depending on the marks
 * that setters, settings and widgets left behind. Each widget keeps its geometry in its own
 * coordinates, so a move or fade only needs Place. The groups themselves share one list, which is
 * sorted when InOrder is next asked for it.
 */
#include "engine/widget/DepthGroup.h"

#include "base/Log.h"
#include "engine/object/TreePlace.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Veil.h"

namespace {

// VisibleBox returns exactly this when no group clips; Rebuild compares with it to leave the clip
// unset.
constexpr Rect kEverywhere { { -1e6f, -1e6f }, { 1e6f, 1e6f } };

// InOrder hands out this very vector, so enabling or disabling a group while walking through it
// changes it underfoot.
std::vector<Ref<DepthGroup>> groups;
bool groupsInOrder = true;
uint32_t groupsVersion = 0;
uint32_t newParents = 0;
int64_t rebuilds = 0;
int64_t patches = 0;

/// Changes whenever what widgets drew may have become wrong without their doing.
uint32_t DrawVersion() { return Pictures::Instance().Version() + LetterVersion() + Interface::Version(); }

Rect BoundsOf(const Affine& matrix, const Rect& box)
{
    // All four corners count because the matrix may turn the box: (0, 0) to (2, 1) turned by 90
    // degrees spans (-1, 0) to (0, 2).
    const Vec2 first = matrix * box.min;
    return Rect { first, first }
        .With(matrix * box.max)
        .With(matrix * Vec2 { box.min.x, box.max.y })
        .With(matrix * Vec2 { box.max.x, box.min.y });
}

/// Long lists draw only the rows in their window. Letters and pictures may reach a little out of their widget's box.
bool IsOutside(const Widget& widget, const Rect& visible)
{
    constexpr Vec2 kOverhang { 40, 40 };
    const Rect box = BoundsOf(widget.GetNode().Matrix(), widget.LocalBox());
    // Widgets that draw themselves are never left out, as what they draw isn't bound to their box.
    return !widget.DrawsItself() && !visible.Overlaps({ box.min - kOverhang, box.max + kOverhang });
}

/// Whether one list can take the other's place vertex by vertex.
bool SameShape(const DrawList& a, const DrawList& b)
{
    // Positions, colours and texture coordinates may differ, since Place writes them anew. Indices
    // and commands stay as they are in the group's list and must match.
    const auto sameCommand = [](const DrawCommand& x, const DrawCommand& y) {
        return x.texture == y.texture && x.blend == y.blend && x.indexCount == y.indexCount;
    };
    return a.Vertices().size() == b.Vertices().size() && std::ranges::equal(a.Indices(), b.Indices())
        && std::ranges::equal(a.Commands(), b.Commands(), sameCommand);
}

}

// --- settings

void DepthGroup::SetDepth(int depth)
{
    groupsInOrder = groupsInOrder && depth == _depth;
    _depth = depth;
}

void DepthGroup::SetAlpha(float alpha)
{
    // Marking the widgets as moved is enough: their colours are written again without new
    // triangles.
    if (alpha != _alpha) {
        _alpha = alpha;
        FadeBelow(GetNode());
    }
}

float DepthGroup::FinalAlpha() const { return _alpha * AlphaAbove(*this); }

void DepthGroup::SetClips(bool clips)
{
    if (clips != _clips) {
        _clips = clips;
        MarkRegionChanged();
    }
}

void DepthGroup::SetClip(Vec2 center, Vec2 size)
{
    if (!(center == _clipCenter && size == _clipSize)) {
        _clipCenter = center;
        _clipSize = size;
        MarkRegionChanged();
    }
}

void DepthGroup::SetClipOffset(Vec2 offset)
{
    if (!(offset == _clipOffset)) {
        _clipOffset = offset;
        MarkRegionChanged();
    }
}

Rect DepthGroup::VisibleBox() const
{
    // Starts with the group's own region and cuts it with each one above: 0 to 100 within 50 to
    // 300 leaves 50 to 100. A turned region counts as the upright box around it.
    Rect visible = kEverywhere;
    for (Maybe<const Node> node = GetNode(); node; node = node->Parent()) {
        if (const Maybe<DepthGroup> group = node->Get<DepthGroup>(); group && group->_clips) {
            visible = visible.Cut(BoundsOf(node->Matrix(), group->ClipBox()));
        }
    }
    return visible;
}

void DepthGroup::Describe(Settings& settings)
{
    settings("depth", _depth);
    settings("alpha", _alpha);
    settings("clips", _clips);
    settings("clipCenter", _clipCenter);
    settings("clipSize", _clipSize);
    settings("whole", _whole);
}

void DepthGroup::OnSettings()
{
    // Settings fill the fields without going through the setters, so order and triangles both
    // count as stale.
    groupsInOrder = false;
    _rebuild = true;
}

// --- what lies above and below

uint32_t DepthGroup::TreeVersion() { return Node::Rearrangements() + newParents; }
void DepthGroup::NoteNewParent() { ++newParents; }

float DepthGroup::AlphaAbove(const Component& component)
{
    float alpha = 1;
    for (Maybe<Node> node = component.GetNode(); node; node = node->Parent()) {
        const Maybe<DepthGroup> group = node->Get<DepthGroup>();
        if (group && group.Get() != &component) {
            alpha *= group->_alpha;
        }
        const Maybe<Widget> widget = node->Get<Widget>();
        // Widgets on the component's own node are left out. For a group, Place multiplies these in
        // through the `_above` chain, and they would otherwise count twice.
        if (widget && node.Get() != &component.GetNode()) {
            alpha *= widget->Alpha();
        }
    }
    return alpha;
}

void DepthGroup::FadeBelow(Node& node)
{
    node.Walk(
        [](Node& below) {
            for (const auto& component : below.Components()) {
                if (auto* widget = dynamic_cast<Widget*>(component.get())) {
                    widget->MarkMoved();
                }
            }
        },
        false);
}

void DepthGroup::MarkRegionChanged()
{
    // Groups below cut their visible box with this region, so their clips and their choice of
    // widgets are stale too.
    for (const Ref<DepthGroup>& group : groups) {
        if (group && group->GetNode().IsBelow(GetNode())) {
            group->_rebuild = true;
        }
    }
}

// --- the list of groups

const std::vector<Ref<DepthGroup>>& DepthGroup::InOrder()
{
    if (groupsInOrder && groupsVersion == TreeVersion()) {
        return groups;
    }
    std::vector<std::pair<std::vector<size_t>, Ref<DepthGroup>>> sorted;
    for (const Ref<DepthGroup>& group : groups) {
        if (group) {
            sorted.emplace_back(TreePlace(group->GetNode()), group);
        }
    }
    // Equal depths are settled by the places in the tree, compared number by number: {0, 2} comes
    // before {0, 2, 1}, and that before {1}.
    std::ranges::sort(sorted, [](const auto& a, const auto& b) {
        return a.second->_depth != b.second->_depth ? a.second->_depth < b.second->_depth : a.first < b.first;
    });
    groups.clear();
    for (const auto& entry : sorted) {
        groups.push_back(entry.second);
    }
    groupsInOrder = true;
    groupsVersion = TreeVersion();
    return groups;
}

int64_t DepthGroup::Rebuilds() { return rebuilds; }
int64_t DepthGroup::Patches() { return patches; }

// A new group takes over widgets that belonged to one above it; the new version makes that one
// gather again.
void DepthGroup::OnCreate() { NoteNewParent(); }

void DepthGroup::OnEnable()
{
    groups.push_back(*this);
    groupsInOrder = false;
    // Forces a rebuild at the next Update. The lists emptied by OnDisable would otherwise look to
    // Patch like a group out of sight.
    _gather = true;
    _shown = false;
}

void DepthGroup::OnDisable()
{
    std::erase(groups, Ref<DepthGroup>(this));
    _widgets.clear();
    _lists.clear();
    _foreign.clear();
}

void DepthGroup::OnMoved()
{
    // The region travels with the node, so the clip and the choice of widgets outside it must be
    // found again.
    if (_clips) {
        _rebuild = true;
    }
}

// --- drawing

const std::vector<Widget*>& DepthGroup::InDrawOrder()
{
    if (_gather || _treeVersion != TreeVersion()) {
        GatherWidgets();
    }
    return _widgets;
}

void DepthGroup::GatherWidgets()
{
    const std::vector<Widget*> before = std::exchange(_widgets, {});
    _widgets.reserve(before.size());
    Gather(GetNode(), nullptr);
    // Stable, so widgets of equal depth keep the order of the tree: depths 2, 0, 2 become 0, the
    // first 2, the second 2.
    std::ranges::stable_sort(_widgets, {}, &Widget::_depth);
    // A rearrangement elsewhere also changes the tree version. If the same widgets come out in the
    // same order, the triangles stay.
    _rebuild = _rebuild || _gather || _widgets != before;
    _gather = false;
    _treeVersion = TreeVersion();
    for (Widget* widget : _widgets) {
        widget->_group = this;
        widget->_groupVersion = _treeVersion;
        // Update looks only at the group's own mark, so marks that widgets already carry are taken
        // over here.
        _changed = _changed || widget->_moved;
    }
}

void DepthGroup::Gather(const Node& node, Widget* above)
{
    Widget* own = nullptr;
    const size_t first = _widgets.size();
    for (const auto& component : node.Components()) {
        if (auto* widget = dynamic_cast<Widget*>(component.get())) {
            if (widget->Running()) {
                widget->_above = above;
                _widgets.push_back(widget);
                // The first running widget of a node stands above all widgets of its children;
                // others on the same node get the same `above` as it does.
                own = own ? own : widget;
            }
        } else if (component.get() != this && dynamic_cast<DepthGroup*>(component.get())) {
            // Drops widgets of this node that were listed before its group turned up among the
            // components. The nodes below are skipped as well.
            _widgets.resize(first); // from here on it is that group's business
            return;
        }
    }
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        if (const Maybe<Node> child = node.Child(i); child->Active()) {
            Gather(*child, own ? own : above);
        }
    }
}

void DepthGroup::Draw(Device& device)
{
    // Runs even while the group still waits, because filling the widgets is what asks for missing
    // pictures and sets `_lacks`.
    Update();
    if (Lacks()) {
        return;
    }
    _shown = true;
    const Affine toScreen = Interface::ScreenMatrix();
    for (size_t i = 0; i < _lists.size(); ++i) {
        if (!_lists[i].Indices().empty()) {
            device.Draw(_lists[i]);
        }
        if (Widget* foreign = _foreign[i]) {
            DrawList list;
            list.SetClip(_lists[i].Clip());
            Guarded(foreign->GetNode().Name(), [&] { foreign->DrawItself(list); });
            // A widget draws itself in design coordinates and anew at each call, whereas the
            // group's lists are already in pixels.
            for (Vertex& vertex : list.EditVertices()) {
                vertex.position = toScreen * vertex.position;
            }
            device.Draw(list);
        }
    }
}

void DepthGroup::Update()
{
    // Three rounds at most; marks that are still left then wait for the next call.
    InDrawOrder();
    // What is drawn for the first time may push other pictures or letters to new places.
    for (int i = 0; i < 3 && (_rebuild || _changed || _drawVersion != DrawVersion()); ++i) {
        const uint64_t gaps = Pictures::Instance().Gaps();
        const bool rebuild = _rebuild || _drawVersion != DrawVersion();
        // Widgets that aren't filled again don't report their gaps again, so an earlier lack
        // stands until the version changes.
        _lacks = _lacks && _drawVersion == DrawVersion(); // else every widget asks anew
        // Taken after the comparisons with the old version and before any filling: a picture that
        // moves the others while widgets are filled leaves a difference, and another round
        // follows.
        _drawVersion = DrawVersion();
        _rebuild = false;
        _changed = false;
        // A patch that gives up halfway does no harm, as Rebuild places every visible widget again
        // and refills only those still marked or of an older version.
        if (rebuild || !Patch()) {
            Rebuild();
        }
        _lacks = _lacks || Pictures::Instance().Gaps() != gaps;
    }
}

void DepthGroup::Fill(Widget& widget)
{
    // Cleared before the filling, so that a mark set during it is kept.
    widget._changed = false;
    widget._drawVersion = _drawVersion;
    widget._geometry.Clear();
    Guarded(widget.GetNode().Name(), [&] { widget.FillGeometry(widget._geometry); });
}

void DepthGroup::Rebuild()
{
    ++rebuilds;
    const Rect visible = VisibleBox();
    std::vector<DrawList> old = std::exchange(_lists, {}); // their memory serves again
    _foreign.clear();
    // With nothing visible no list is started, and the widgets keep their marks until a later
    // rebuild.
    if (visible.Empty()) {
        return;
    }
    const float groupAlpha = FinalAlpha();
    const Rect clip = visible == kEverywhere ? Rect() : BoundsOf(Interface::ScreenMatrix(), visible);
    // Each list gets its entry in `_foreign`, so both vectors have the same length and Draw can
    // use one index.
    const auto startList = [&] {
        DrawList& list = _lists.emplace_back(_lists.size() < old.size() ? std::move(old[_lists.size()]) : DrawList());
        list.Clear();
        list.SetClip(clip);
        _foreign.push_back(nullptr);
    };
    startList();
    for (Widget* widget : _widgets) {
        widget->_outside = IsOutside(*widget, visible);
        // Its `_changed` mark stays, so it is filled once it comes into view. Clearing `_moved`
        // lets Patch notice later moves.
        if (widget->_outside) {
            widget->_moved = false;
            continue;
        }
        if (widget->_changed || widget->_drawVersion != _drawVersion) {
            Fill(*widget);
        }
        // Tells Place where to write. After a widget with 8 vertices at the start of a list, the
        // next one begins at 8.
        widget->_list = static_cast<uint32_t>(_lists.size() - 1);
        widget->_firstVertex = static_cast<uint32_t>(_lists.back().Vertices().size());
        _lists.back().Append(widget->_geometry);
        Place(*widget, groupAlpha);
        if (widget->DrawsItself()) {
            // Later widgets must lie above this one, so they go into a new list: A, F, B with F
            // drawing itself gives the lists A and B, and F is drawn between them.
            _foreign.back() = widget;
            startList();
        }
    }
}

bool DepthGroup::Patch()
{
    if (_lists.empty()) {
        return true; // out of sight
    }
    ++patches;
    const float groupAlpha = FinalAlpha();
    const Rect visible = VisibleBox();
    for (Widget* widget : _widgets) {
        if (widget->_outside) {
            // A widget left out has no vertices in the lists, so coming into view takes a rebuild.
            // One that moves out of view keeps its vertices and is merely clipped until the next
            // rebuild.
            if (std::exchange(widget->_moved, false) && !IsOutside(*widget, visible)) {
                return false;
            }
            continue;
        }
        if (widget->_changed) {
            const DrawList before = std::exchange(widget->_geometry, {});
            Fill(*widget);
            if (!SameShape(before, widget->_geometry)) {
                return false;
            }
        }
        if (widget->_moved) {
            Place(*widget, groupAlpha);
        }
    }
    return true;
}

void DepthGroup::Place(Widget& widget, float groupAlpha)
{
    widget._moved = false;
    float alpha = groupAlpha * Recedes::OpacityAt(widget.GetNode());
    // The chain ends within the group; `groupAlpha` already holds what lies above the group's
    // node.
    for (const Widget* above = widget._above; above; above = above->_above) {
        alpha *= above->Alpha();
    }
    Affine matrix = Interface::ScreenMatrix() * widget.GetNode().Matrix();
    const std::span<const Vertex> from = widget._geometry.Vertices();
    if (!from.empty() && matrix.b == 0 && matrix.c == 0 && matrix.a == Interface::PixelScale()) {
        // At its own size a widget lies on whole pixels: letters and thin lines stay sharp.
        const Vec2 first = matrix * from.front().position;
        // The whole widget shifts by what its first vertex lacks to a full pixel: 10.3 moves
        // everything by -0.3, so its shape is kept.
        matrix.tx += std::round(first.x) - first.x;
        matrix.ty += std::round(first.y) - first.y;
    }
    // Reads from the widget's own geometry and overwrites the list, so repeated moves and fades
    // don't add up.
    const std::span<Vertex> to = _lists[widget._list].EditVertices().subspan(widget._firstVertex, from.size());
    for (size_t i = 0; i < from.size(); ++i) {
        to[i] = { matrix * from[i].position, from[i].uv, alpha < 1 ? FadeColor(from[i].color, alpha) : from[i].color };
    }
}
