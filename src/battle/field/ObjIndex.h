#pragma once

#include "engine/object/Node.h"

/// Which unit a rope, board or animal of a formation is, and where it hangs. The battle lists all of them.
class ObjIndex : public Component {
public:
    int typeID = 0; // the unit's real id
    int posID = 0; // its place in the formation, on the left side 100 more

    void OnCreate() override;
    void OnDestroy() override;
};
