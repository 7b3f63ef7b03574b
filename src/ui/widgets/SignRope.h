#pragma once

#include "engine/object/Component.h"

/// A rope on which tabs hang as signs, beside it in the same parent. It ends with the lowest one that shows.
class SignRope : public Component {
public:
    void OnLateFrame() override;
};
