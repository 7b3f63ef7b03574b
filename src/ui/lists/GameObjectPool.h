#pragma once

#include "engine/object/Node.h"

#include <vector>

/// Copies of a template for a screen that shows a varying number of them: on every refresh it returns all and takes as
/// many as it needs. The first is the template itself.
class GameObjectPool {
public:
    explicit GameObjectPool(Node& defaultObject);

    Ref<Node> Parent; // of the items that are taken; at first the template's

    /// An active one.
    Node& GetItem();
    void Release(Node& item);
    void Release(); // all
    /// Destroys all but the template.
    void Reset();
    size_t TotalCount() const { return _using.size() + _free.size(); }

private:
    Ref<Node> _default;
    std::vector<Ref<Node>> _using;
    std::vector<Ref<Node>> _free;
};
