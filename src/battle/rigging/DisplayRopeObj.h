#pragma once

#include "engine/object/Node.h"
#include "services/MaterialManager.h"

/// The look of a rope: a chain of bones with a picture along them.
class DisplayRopeObj : public Component {
public:
    /// Lays each bone from one marker to the next.
    void LayAlong(const std::vector<Ref<Node>>& markers);
    void SetMaterial(const std::optional<Material>& material);

    void OnCreate() override;

private:
    Ref<Node> tBackParent;
    std::vector<Ref<Node>> bones;
};
