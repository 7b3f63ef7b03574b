#pragma once

#include "engine/widget/DrawableSlot.h"

#include <vector>

/// The topmost plane of the interface, for effects: those that lie in it, and those of the world that have to be seen
/// above the interface.
class ParticlePlane : public DrawableSlot {
public:
    /// Made on first use; gone after `Drop`, with all that lies in it.
    static ParticlePlane& Instance();
    static void Drop();

    /// Shows a node of the world here instead of through the cameras.
    void ShowFromWorld(Node& effect);
    void DrawItself(DrawList& list) override;

private:
    std::vector<Ref<Node>> _fromWorld;
};
