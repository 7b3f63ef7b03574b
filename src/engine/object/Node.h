#pragma once

#include "base/Maybe.h"
#include "engine/object/Affine.h"
#include "engine/object/Component.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// One object of a scene or screen: a name, a place in the tree, a transform and components. Its parent owns it, the
/// world owns the topmost. A look-up gives a `Maybe` for use at once; keep a `Ref`.
class Node final : public Tracked {
public:
    /// A new active node below `parent`, or at the top.
    static Node& Make(std::string_view name, Node* parent = nullptr);
    ~Node();

    const std::string& Name() const { return _name; }
    void SetName(std::string_view name) { _name = name; }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string_view tag) { _tag = tag; }
    int Layer() const { return _layer; }
    void SetLayer(int layer, bool withChildren = false);
    /// Names from the top down, joined by '/'.
    std::string Path() const;

    // --- tree

    Maybe<Node> Parent() const { return _parent; }
    /// Null makes it a topmost node. Its place, turn and size in the world stay, or with `keepWorld` off the local
    /// ones.
    void SetParent(Node* parent, bool keepWorld = true);
    size_t ChildCount() const { return _children.size(); }
    Maybe<Node> Child(size_t index) const;
    size_t Index() const; // among its siblings
    void SetIndex(size_t index);
    bool IsBelow(const Node& other) const; // or the same
    /// Grows whenever any node that was in the tree already takes another place there: for what remembers its order.
    static uint32_t Rearrangements();
    /// A child by its path of names; the empty path is the node itself. Hidden ones count.
    Maybe<Node> Find(std::string_view path) const;
    /// The first node of that name below this one, depth first.
    Maybe<Node> FindDeep(std::string_view name) const;
    /// Calls `visit` for this node and all below, depth first. The tree must not change meanwhile.
    template <class F> void Walk(F&& visit, bool withInactive = true);

    bool Active() const { return _active; }
    bool ActiveInTree() const { return _activeInTree; }
    void SetActive(bool active);

    /// A copy with its components' settings below `parent`; references inside the copy point into the copy.
    Node& Copy(Node* parent) const;
    /// Leaves the tree now, lets every `Ref` to it and to what is below test false, and frees it at the frame's end.
    void Destroy();
    /// Topmost nodes only: outlives scene changes.
    void KeepAcrossScenes() { _keep = true; }
    bool KeptAcrossScenes() const { return _keep; }

    // --- transform; y grows upward, angles are degrees counter-clockwise

    Vec2 Position() const { return _position; }
    void SetPosition(Vec2 position);
    Vec2 Scale() const { return _scale; }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale({ scale, scale }); }
    float Angle() const { return _angle; }
    void SetAngle(float degrees);
    void SetPose(Vec2 position, float degrees); // one change instead of two

    const Affine& Matrix() const; // from here to the world
    Vec2 WorldPosition() const;
    void SetWorldPosition(Vec2 position);
    float WorldAngle() const { return Matrix().Angle(); }
    void SetWorldAngle(float degrees);
    void SetWorldPose(Vec2 position, float degrees);
    Vec2 WorldScale() const { return Matrix().Scale(); }
    Vec2 ToWorld(Vec2 local) const { return Matrix() * local; }
    Vec2 ToLocal(Vec2 world) const { return Matrix().Inverse() * world; }

    // --- components; T may be a base class

    template <class T> T& Add() { return static_cast<T&>(Attach(kClassOf<T>)); }
    /// By class name; nothing and a log line when no class has it.
    Maybe<Component> Add(std::string_view className);
    bool Has(std::string_view className) const; // a component of just that class
    template <class T> Maybe<T> Get() const;
    template <class T> T& GetOrAdd()
    {
        Maybe<T> found = Get<T>();
        return found ? *found : Add<T>();
    }
    /// The first in this node and below, depth first.
    template <class T> Maybe<T> GetBelow(bool withInactive = true) const;
    template <class T> std::vector<Ref<T>> AllBelow(bool withInactive = true) const;
    /// The nearest in this node and above.
    template <class T> Maybe<T> GetAbove() const;
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }

private:
    friend class Component;
    friend class World;
    friend class TreeBuilder;
    friend class Scheduler;

    explicit Node(std::string_view name);
    Component& Attach(const ComponentClass& componentClass);
    void Detach(Component& component);
    std::unique_ptr<Node> Release(); // out of its parent's hands
    void Insert(std::unique_ptr<Node> self, Node* parent);
    std::vector<std::unique_ptr<Node>>& Siblings() const;
    void RefreshActive(bool parentActive);
    void Activate(Component& component);
    void Deactivate(Component& component);
    void RunDestroySteps();
    void RetireTree();
    void Moved();

    std::string _name;
    std::string _tag;
    int _layer = 0;
    Node* _parent = nullptr;
    std::vector<std::unique_ptr<Node>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Vec2 _position;
    Vec2 _scale { 1, 1 };
    float _angle = 0;
    mutable Affine _matrix;
    mutable bool _matrixValid = false;
    bool _active = true;
    bool _activeInTree = false;
    bool _keep = false;
    bool _wantsMoved = false; // a component asks for `OnMoved`
    uint32_t _routines = 0;
};

template <class F> void Node::Walk(F&& visit, bool withInactive)
{
    if (!withInactive && !_active) {
        return;
    }
    visit(*this);
    for (const auto& child : _children) {
        child->Walk(visit, withInactive);
    }
}

template <class T> Maybe<T> Node::Get() const
{
    for (const auto& component : _components) {
        if (T* found = dynamic_cast<T*>(component.get())) {
            return found;
        }
    }
    return nullptr;
}

template <class T> Maybe<T> Node::GetBelow(bool withInactive) const
{
    if (!withInactive && !_active) {
        return nullptr;
    }
    if (Maybe<T> own = Get<T>()) {
        return own;
    }
    for (const auto& child : _children) {
        if (Maybe<T> found = child->GetBelow<T>(withInactive)) {
            return found;
        }
    }
    return nullptr;
}

template <class T> std::vector<Ref<T>> Node::AllBelow(bool withInactive) const
{
    std::vector<Ref<T>> found;
    const_cast<Node*>(this)->Walk(
        [&](Node& node) {
            for (const auto& component : node._components) {
                if (T* match = dynamic_cast<T*>(component.get())) {
                    found.push_back(match);
                }
            }
        },
        withInactive);
    return found;
}

template <class T> Maybe<T> Node::GetAbove() const
{
    for (const Node* node = this; node; node = node->_parent) {
        if (Maybe<T> found = node->Get<T>()) {
            return found;
        }
    }
    return nullptr;
}

template <class T> Node* Settings::GetReference(const void* field)
{
    T* target = static_cast<const Ref<T>*>(field)->Get();
    if constexpr (std::is_same_v<T, Node>) {
        return target;
    } else {
        return target ? &target->GetNode() : nullptr;
    }
}

template <class T> void Settings::SetReference(void* field, Node* node)
{
    auto& ref = *static_cast<Ref<T>*>(field);
    if constexpr (std::is_same_v<T, Node>) {
        ref = Ref<T>(node);
    } else {
        ref = node ? Ref<T>(node->Get<T>().Get()) : Ref<T>();
    }
}
