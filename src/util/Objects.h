#pragma once

#include "engine/object/Node.h"

#include <vector>

/// Looking things up around a node.
namespace Util {

/// Below the parent at its origin, unscaled and unturned.
void ReturnToZero(Node& child, Node& parent, bool setLayer = true);

namespace GameObjectManager {

    /// Whether a name has one of the vegetables of the field in it.
    bool chk(std::string_view name);
    /// At once, or after so many seconds.
    void DestoryObject(Node& obj, float t = 0);

}

template <class T> Maybe<T> FindInParents(const Node& node) { return node.GetAbove<T>(); }

/// All components of a kind here and below, depth first. Those on hidden nodes count only with `includeInActive`; their
/// children are searched in either case.
template <class T> void GetComponentsInChildren(Node& node, std::vector<Ref<T>>& found, bool includeInActive = false)
{
    node.Walk([&](Node& each) {
        if (includeInActive || each.Active()) {
            for (const auto& component : each.Components()) {
                if (T* match = dynamic_cast<T*>(component.get())) {
                    found.push_back(match);
                }
            }
        }
    });
}
template <class T> std::vector<Ref<T>> GetComponentsInChildren(Node& node, bool includeInActive = false)
{
    std::vector<Ref<T>> found;
    GetComponentsInChildren(node, found, includeInActive);
    return found;
}
template <class T> Maybe<T> GetComponentInChildren(Node& node, bool includeInActive = false)
{
    const auto found = GetComponentsInChildren<T>(node, includeInActive);
    return found.empty() ? nullptr : found.front().Get();
}
template <class T> T& GetOrAddComponent(Node& node) { return node.GetOrAdd<T>(); }

/// The component of a node that carries a handle for it: the handle adds it first when its own turn hasn't come yet.
template <class T, class Handle> Maybe<T> GetComponentByHandle(Node& node)
{
    if (const Maybe<T> found = node.Get<T>()) {
        return found;
    }
    if (const Maybe<Handle> handle = node.Get<Handle>()) {
        handle->Initialize();
    }
    return node.Get<T>();
}

}
