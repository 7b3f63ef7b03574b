#pragma once

#include "engine/object/Node.h"

/// How what hangs from a balloon moves. All of it runs in physics steps.
namespace Floating {

inline constexpr float flyDuration = 2; // seconds of every move

/// A straight move at an even pace.
class Drift {
public:
    void Begin(const Node& node, Vec2 target);
    bool Runs() const { return _moveTimer > 0; }
    void Step(Node& node);

private:
    Vec2 _lastPos, _posChangeTarget;
    float _moveTimer = 0; // seconds left
};

/// A balloon's picture gives way to a hit and comes back.
class Wobble {
public:
    void Begin(Vec2 dir);
    void Step(Node& root);

private:
    float _beAttackedMoveTimer = -1;
    Vec2 _beAttackDir;
};

/// Up and out of the field.
void Rise(Node& node);
/// A place of the tables in the world.
Vec2 InWorld(Vec2 field);
/// The sound and the burst of a boss's or bomb's balloon.
void Pop(Node& root);

}
