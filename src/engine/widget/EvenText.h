#pragma once

#include "engine/widget/Widget.h"

#include <string>

/// Labels of neighbouring buttons or tabs shrink together: those with the same box and size of letters below the same
/// ancestor all take the size at which the longest fits.
class EvenText : public Component {
public:
    void Describe(Settings& settings) override { settings("up", _up); }
    void OnEnable() override { _measured = false; }
    void OnLateFrame() override;

private:
    Maybe<Node> Ancestor() const;
    void Level();

    int _up = 2; // steps to the ancestor
    bool _measured = false;
    std::string _text; // what `_fitting` was measured for
    Vec2 _box;
    int _wanted = 0; // the size that layout or code gave
    int _fitting = 0;
    int _given = 0; // the size that the label has from here
};
