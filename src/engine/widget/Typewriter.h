#pragma once

#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

class Label;

/// Lets the letters of its node's label appear one after the other.
class Typewriter : public Component {
public:
    float Speed() const { return _speed; }
    void SetSpeed(float lettersPerSecond) { _speed = lettersPerSecond; }
    /// From the first letter of the label's text as it is then.
    void Restart();
    /// Shows everything now.
    void Finish();
    bool Typing() const { return _typing; }
    Handlers<> onFinished;

    void Describe(Settings& settings) override { settings("speed", _speed); }
    void OnEnable() override { Restart(); }
    void OnFrame() override;

private:
    float _speed = 20;
    float _shown = 0;
    bool _typing = false;
};
