#pragma once

#include "engine/input/Input.h"

/// Plays a sound of the interface when its node is clicked, while the game has sounds on.
class TouchSound : public Component, public Touchable {
public:
    void Describe(Settings& settings) override { settings("sound", _sound); }
    void OnClick(Touch&) override { Input::PlaySound(_sound); }

private:
    std::string _sound;
};
