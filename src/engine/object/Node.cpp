/*
 * Keeps the tree of nodes and passes its changes on to the components. Release and Insert move a
 * node between owners, either a parent or the world's list of roots, and Destroy ends by handing
 * it to the world's list of destroyed nodes. World matrices are worked out on demand by Matrix and
 * dropped by Moved, while RefreshActive carries activity downward and starts or stops components
 * through Activate and Deactivate. Component steps can call back into the tree, so flags are set
 * before a step runs and checked again after it.
 */
#include "engine/object/Node.h"

#include "base/Log.h"
#include "engine/object/Scheduler.h"
#include "engine/object/World.h"

#include <algorithm>

namespace {

// Counts SetIndex and SetParent only; a new node raises the world's `_treeVersion` but not this.
uint32_t rearrangements = 0;

/// What is held now, for passes during which a step may add, move or destroy some of it.
template <class T> std::vector<Ref<T>> RefsTo(const std::vector<std::unique_ptr<T>>& held)
{
    std::vector<Ref<T>> refs(held.size());
    std::ranges::transform(held, refs.begin(), [](const auto& each) { return each.get(); });
    return refs;
}

}

Node::Node(std::string_view name)
    : _name(name)
{
}

Node::~Node() = default;

Node& Node::Make(std::string_view name, Node* parent)
{
    // The constructor is private, so make_unique could not call it.
    std::unique_ptr<Node> made(new Node(name));
    Node& node = *made;
    node._layer = parent ? parent->_layer : 0;
    node.Insert(std::move(made), parent);
    return node;
}

std::string Node::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

void Node::SetLayer(int layer, bool withChildren)
{
    _layer = layer;
    if (withChildren) {
        for (const auto& child : _children) {
            child->SetLayer(layer, true);
        }
    }
}

// --- tree

std::vector<std::unique_ptr<Node>>& Node::Siblings() const
{
    // The choice hangs on `_parent`: Release has to ask before it clears that, and Insert has to
    // set it before asking.
    return _parent ? _parent->_children : World::Instance()._roots;
}

size_t Node::Index() const
{
    const auto& siblings = Siblings();
    return static_cast<size_t>(std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) {
        return s.get() == this;
    }) - siblings.begin());
}

void Node::SetIndex(size_t index)
{
    auto& siblings = Siblings();
    ++rearrangements;
    const auto from = siblings.begin() + static_cast<ptrdiff_t>(Index());
    // An index past the end means the last place.
    const auto to = siblings.begin() + static_cast<ptrdiff_t>(std::min(index, siblings.size() - 1));
    // Rotating keeps the others in order: in a b c d, moving b from 1 to 3 gives a c d b, and
    // moving d from 3 to 1 gives a d b c.
    if (from < to) {
        std::rotate(from, from + 1, to + 1);
    } else {
        std::rotate(to, from, from + 1);
    }
    ++World::Instance()._treeVersion;
    Matrix(); // so that the listeners to movement hear of the new order in any case
    Moved();
}

std::unique_ptr<Node> Node::Release()
{
    auto& siblings = Siblings();
    const auto place = siblings.begin() + static_cast<ptrdiff_t>(Index());
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    _parent = nullptr;
    return self;
}

void Node::Insert(std::unique_ptr<Node> self, Node* parent)
{
    _parent = parent;
    ++World::Instance()._treeVersion;
    Siblings().push_back(std::move(self));
    Moved();
    // Comes last because it may run component steps, which then find the node in its new place.
    RefreshActive(!parent || parent->_activeInTree);
}

void Node::SetParent(Node* parent, bool keepWorld)
{
    if (parent == _parent || IsRetired()) {
        return;
    }
    // IsBelow counts the node itself, so neither it nor a descendant can become its parent.
    // Otherwise the tree would close into a ring, and Path and Matrix would climb it without end.
    if (parent && (parent->IsBelow(*this) || parent->IsRetired())) {
        Log::Error("{0} can't go below {1}", Path(), parent->Path());
        return;
    }
    if (keepWorld) {
        // Has to come before Release, since Matrix climbs through the old parent. A node at world
        // x 5 that goes below an unturned, unscaled parent at x 3 gets the local x 2.
        const Affine local = parent ? parent->Matrix().Inverse() * Matrix() : Matrix();
        _position = { local.tx, local.ty };
        _angle = local.Angle();
        _scale = local.Scale();
    }
    ++rearrangements;
    Insert(Release(), parent);
}

uint32_t Node::Rearrangements() { return rearrangements; }

bool Node::IsBelow(const Node& other) const
{
    const Node* node = this;
    while (node && node != &other) {
        node = node->_parent;
    }
    return node != nullptr;
}

Maybe<Node> Node::Child(size_t index) const { return index < _children.size() ? _children[index].get() : nullptr; }

Maybe<Node> Node::Find(std::string_view path) const
{
    const Node* node = this;
    // Takes one name a round: "Body/Arm" first finds Body among the children, then Arm among those
    // of Body. Where siblings share a name, the first one is followed, with no way back to the
    // others.
    while (!path.empty()) {
        const size_t end = path.find('/');
        const std::string_view name = path.substr(0, end);
        const auto& children = node->_children;
        const auto found = std::find_if(
            children.begin(), children.end(), [name](const auto& child) { return child->_name == name; });
        if (found == children.end()) {
            return nullptr;
        }
        node = found->get();
        path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
    }
    return const_cast<Node*>(node);
}

Maybe<Node> Node::FindDeep(std::string_view name) const
{
    for (const auto& child : _children) {
        if (child->_name == name) {
            return child.get();
        }
        if (Maybe<Node> found = child->FindDeep(name)) {
            return found;
        }
    }
    return nullptr;
}

void Node::SetActive(bool active)
{
    if (_active == active || IsRetired()) {
        return;
    }
    // The wish is stored even below an inactive parent; the components then start when the parent
    // becomes active.
    _active = active;
    RefreshActive(!_parent || _parent->_activeInTree);
}

void Node::RefreshActive(bool parentActive)
{
    const bool active = parentActive && _active;
    // What lies below depends on this value alone and on its own flags, so the walk can end here.
    if (active == _activeInTree) {
        return;
    }
    _activeInTree = active;
    if (!active && _routines > 0) {
        Scheduler::Instance().StopOn(*this);
    }
    // A step may change the tree or switch this node again, so nothing here relies on what it saw before.
    for (const Ref<Component>& component : RefsTo(_components)) {
        // If the OnEnable of the first component switches the node off, the nested call has
        // already stopped what was running, and this test skips the rest of the outer loop.
        if (component && _activeInTree == active) {
            active ? Activate(*component) : Deactivate(*component);
        }
    }
    for (const Ref<Node>& child : RefsTo(_children)) {
        if (child && _activeInTree == active && child->_parent == this) {
            child->RefreshActive(active);
        }
    }
}

void Node::Destroy()
{
    if (IsRetired()) {
        return;
    }
    // Cleared first, so that a second Destroy called from an OnDisable skips the refresh and goes
    // straight to the destroy steps.
    const bool wasActive = std::exchange(_active, false);
    if (wasActive) {
        RefreshActive(false);
    }
    if (!IsRetired()) { // a step may have destroyed it meanwhile
        RunDestroySteps();
    }
    // An OnDestroy may have called Destroy as well, and that nested call has then retired and
    // released the node already.
    if (IsRetired()) {
        return;
    }
    // Retires only after all destroy steps have run, so references into this tree still hold
    // during them.
    RetireTree();
    World::Instance()._destroyedNodes.push_back(Release());
}

void Node::RunDestroySteps()
{
    for (const Ref<Component>& component : RefsTo(_components)) {
        // OnDestroy is the counterpart of OnCreate: a component whose node was never active in the
        // tree gets neither. Clearing the flag before the call keeps a nested pass from running
        // the step twice.
        if (component && component->_created) {
            component->_created = false;
            Guarded(_name, [&] { component->OnDestroy(); });
        }
    }
    for (const Ref<Node>& child : RefsTo(_children)) {
        if (child && child->_parent == this) {
            child->RunDestroySteps();
        }
    }
}

void Node::RetireTree()
{
    for (const auto& component : _components) {
        component->Retire();
    }
    for (const auto& child : _children) {
        child->RetireTree();
    }
    Retire();
}

// --- transform

void Node::Moved()
{
    // Matrix brings the parent's matrix up to date before its own, so a valid one implies valid
    // ones all the way up. It also means that OnMoved comes once and not again until somebody has
    // read the matrix.
    if (!_matrixValid) {
        return; // then nothing below has read its matrix either
    }
    _matrixValid = false;
    if (_wantsMoved) {
        // This runs over the live list, so an OnMoved must not attach or detach components on this
        // node.
        for (const auto& component : _components) {
            if (component->_class->steps & kStepMoved) {
                component->OnMoved();
            }
        }
    }
    for (const auto& child : _children) {
        child->Moved();
    }
}

void Node::SetPosition(Vec2 position)
{
    if (!(position == _position)) {
        _position = position;
        Moved();
    }
}

void Node::SetScale(Vec2 scale)
{
    if (!(scale == _scale)) {
        _scale = scale;
        Moved();
    }
}

void Node::SetAngle(float degrees)
{
    if (degrees != _angle) {
        _angle = degrees;
        Moved();
    }
}

void Node::SetPose(Vec2 position, float degrees)
{
    if (!(position == _position) || degrees != _angle) {
        _position = position;
        _angle = degrees;
        Moved();
    }
}

const Affine& Node::Matrix() const
{
    if (!_matrixValid) {
        const Affine local = Affine::Of(_position, _scale, _angle);
        _matrix = _parent ? _parent->Matrix() * local : local;
        _matrixValid = true;
    }
    return _matrix;
}

Vec2 Node::WorldPosition() const
{
    const Affine& matrix = Matrix();
    return { matrix.tx, matrix.ty };
}

void Node::SetWorldPosition(Vec2 position) { SetPosition(_parent ? _parent->ToLocal(position) : position); }

// Passes the present world position along, so that only the turn changes.
void Node::SetWorldAngle(float degrees) { SetWorldPose(WorldPosition(), degrees); }

void Node::SetWorldPose(Vec2 position, float degrees)
{
    if (_parent) {
        const Affine inverse = _parent->Matrix().Inverse();
        // Turns a unit vector into the parent's space instead of subtracting angles, which also
        // holds when the parent is mirrored.
        const Vec2 direction = inverse.Direction(Rotate({ 1, 0 }, degrees));
        position = inverse * position;
        degrees = std::atan2(direction.y, direction.x) * kDegrees;
    }
    const bool flipped = _scale.x < 0; // then the node's own x axis points the other way
    // Below an unscaled parent turned by 90, a world angle of 120 becomes 30. With a negative x
    // scale -150 is stored, and the mirrored axis then points to 30 again.
    SetPose(position, flipped ? degrees - 180 : degrees);
}

// --- components

Component& Node::Attach(const ComponentClass& componentClass)
{
    Component& added = *_components.emplace_back(componentClass.make());
    // Both are set before Activate, because OnCreate may already ask for its node.
    added._node = this;
    added._class = &componentClass;
    // Stays on once set, even after that component is gone; Moved looks at each class anyway.
    _wantsMoved = _wantsMoved || (componentClass.steps & kStepMoved);
    if (_activeInTree) {
        Activate(added);
    }
    return added;
}

Maybe<Component> Node::Add(std::string_view className)
{
    const Maybe<const ComponentClass> entry = ComponentTable::Instance().Find(className);
    if (!entry) {
        Log::Error("{0}: no component class is called {1}", Path(), className);
        return nullptr;
    }
    return Attach(*entry);
}

bool Node::Has(std::string_view className) const
{
    const ComponentClass* wanted = ComponentTable::Instance().Find(className).Get();
    return std::ranges::any_of(_components, [=](const auto& component) { return component->_class == wanted; });
}

void Node::Activate(Component& component)
{
    if (!component._created) {
        component._created = true;
        Guarded(_name, [&] { component.OnCreate(); });
    }
    // Asks everything anew, since OnCreate may have disabled or detached the component or switched
    // off the node. `_running` goes along with Enlist and Delist, so a component is enlisted once
    // at a time.
    if (component._enabled && !component._running && _activeInTree && !component.IsRetired()) {
        component._running = true;
        World::Instance().Enlist(component);
        Guarded(_name, [&] { component.OnEnable(); });
    }
}

void Node::Deactivate(Component& component)
{
    if (component._running) {
        component._running = false;
        World::Instance().Delist(component);
        Guarded(_name, [&] { component.OnDisable(); });
    }
}

void Node::Detach(Component& component)
{
    if (component.IsRetired()) {
        return;
    }
    // Keeps the order OnDisable, OnDestroy, Retire.
    Deactivate(component);
    if (component._created) {
        component._created = false;
        Guarded(_name, [&] { component.OnDestroy(); });
    }
    component.Retire();
    // Looked up only now, because the steps above may have added or removed other components and
    // shifted the list.
    const auto place = std::find_if(
        _components.begin(), _components.end(), [&](const auto& held) { return held.get() == &component; });
    // The world takes over the object, so it outlives this call even when one of its own methods
    // asked for it.
    World::Instance()._destroyedComponents.push_back(std::move(*place));
    _components.erase(place);
}
