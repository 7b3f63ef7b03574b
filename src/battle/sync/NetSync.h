#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

#include <string>

/// Keeps both sides of an online battle alike.
class NetSync : public Component {
public:
    static NetSync& Instance();

    /// A shot begins: sends and stores the state of both sides, first of the objects that are shot at.
    void SendSyncOnAttack(
        Weapon& weapon, const std::vector<Ref<Node>>& targets, Node& attacker, Vec2 direction, float magnitude);
    void SendSyncOnAttackOver();
    /// Gives an object the physics that the other side has sent. Bodies below the field stay as they are when told so.
    void SetInfo(const RigidbodyStateInfo& info, Node& object, bool ignoreOutWorldBody);
    /// Takes over the state at a turn's end and moves on; without a text it only moves on.
    void AttackOverNetSet(const std::string& infoStr, const std::string& infoStr2, bool forceInsNewTree);
};
