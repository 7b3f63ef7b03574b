#pragma once

#include "engine/object/Node.h"

/// Notes where its node stood in its first frame, for whoever inspects it.
class DebugPath : public Component {
public:
    void Describe(Settings& settings) override { settings("path", path); }
    void OnFirstFrame() override
    {
        if (path.empty()) {
            path = GetNode().Path();
        }
    }

    std::string path;
};
