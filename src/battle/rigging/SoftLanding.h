#pragma once

#include "engine/object/Node.h"

/// Raises a puff when its node falls into the clouds below the field. It only looks so: nothing stops there.
class SoftLanding : public Component {
public:
    void OnFixedStep() override; // in a long frame a weapon falls on until the edge of the field hides it
};
