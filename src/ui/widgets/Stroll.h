#pragma once

#include "engine/object/Node.h"

class Puppet;

/// Lets the figure below its node walk about near its place: it stands and looks for a while, then goes on. It waits
/// while somebody else has it play something.
class Stroll : public Component {
public:
    void Describe(Settings& settings) override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Walk();
    void Rest();

    float _reach = 70; // design pixels to each side
    float _speed = 46; // a second
    float _home = 0, _target = 0;
    float _rest = 0; // seconds left to stand
    Ref<Puppet> _walker; // while it walks
};
