#pragma once

#include "engine/object/Node.h"

/// The biting flower on a knot.
class DazuihuaChangeTexture {
public:
    static void ChangeStrength(Node& knot, int level);
};
