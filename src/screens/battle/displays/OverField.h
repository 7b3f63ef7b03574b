#pragma once

#include "engine/object/Node.h"

/// On a widget that lies over a battle's field: an animal behind it is seen through it.
class OverField final : public Component {
public:
    void OnLateFrame() override;
};
