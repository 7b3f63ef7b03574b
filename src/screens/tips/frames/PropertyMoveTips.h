#pragma once

#include "engine/object/Component.h"

/// The frame for icons that fly from a reward to the bag. None flies: it stays hidden, and callers go on at once.
class PropertyMoveTips : public Component {
public:
    float totalTime = 3; // of a flight, in seconds
};
