#pragma once

#include "engine/object/Node.h"

/// On what shows by itself for a moment, whatever the player is doing. Where it would lie on words or buttons it takes
/// the nearest free place, also when they come while it shows.
class PassingNotice : public Component {
public:
    /// Where it would like to be; at first that is its place in the layout.
    void SetHome(Vec2 design);

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

private:
    Vec2 _size { 100, 100 };
    Vec2 _home; // local
    float _untilLook = 0; // seconds
};
