#pragma once

#include "engine/object/Node.h"

/// On displays less wide than 16:9 everything is drawn smaller, and more of the height is free. A region at an edge
/// that has this grows by a part of that, round its corner, so that its words stay readable.
class EdgeGrowth : public Component {
public:
    static float Factor(); // 1 on displays from 16:9 on
    static bool IsNarrow() { return Factor() > 1.05f; } // some of what lies at the edges has no room then

    void OnCreate() override { Apply(); }
    void OnFrame() override;

private:
    void Apply();

    uint32_t _appliedFor = 0; // version of the display
};
