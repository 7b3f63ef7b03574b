#pragma once

#include "engine/widget/DrawableSlot.h"

/// The topmost plane of the interface, for effects that lie in it.
class ParticlePlane : public DrawableSlot {
public:
    /// Made on first use; gone after `Drop`, with all that lies in it.
    static ParticlePlane& Instance();
    static void Drop();
};
