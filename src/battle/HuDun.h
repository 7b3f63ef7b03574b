#pragma once

#include "engine/object/Component.h"

/// A shield in front of a formation.
class HuDun : public Component {
public:
    void ShowOff();
};
