#pragma once

#include "engine/object/Node.h"

#include <string>

/// Keeps both sides of an online battle alike.
class NetSync : public Component {
public:
    static NetSync& Instance();

    void SendSyncOnAttackOver();
    /// Takes over the state at a turn's end and moves on; without a text it only moves on.
    void AttackOverNetSet(const std::string& infoStr, const std::string& infoStr2, bool forceInsNewTree);
};
