#pragma once

#include "engine/object/Node.h"

/// Lets a figure walk about near its place: it stands and looks for a while, then goes on. Touched, it is glad.
class Stroll : public Component {
public:
    void Describe(Settings& settings) override;
    void OnFrame() override;
    void OnDisable() override { _rest = 0; }

private:
    void Walk();
    void Stand();

    float _reach = 70; // design pixels to each side
    float _speed = 46; // a second
    float _target = 0;
    float _rest = 0; // seconds left to stand
    bool _walks = false;
};
