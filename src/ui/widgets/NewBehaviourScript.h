#pragma once

#include "engine/object/Node.h"

/// Lets its node outlive scene changes.
class NewBehaviourScript : public Component {
public:
    void OnFirstFrame() override { GetNode().KeepAcrossScenes(); }
};
