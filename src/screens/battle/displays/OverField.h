#pragma once

#include "engine/object/Node.h"

/// On a widget that lies over a battle's field: an animal behind it is seen through it, and when the player may pull
/// that animal, his finger reaches it.
class OverField final : public Component {
public:
    void OnLateFrame() override;
};
