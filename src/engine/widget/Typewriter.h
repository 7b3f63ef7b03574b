#pragma once

#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

#include <string>
#include <vector>

/// Lets the letters of its node's label appear one after the other. A new text begins anew.
class Typewriter : public Component {
public:
    float Speed() const { return _speed; }
    void SetSpeed(float lettersPerSecond) { _speed = lettersPerSecond; }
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
    std::string _text;
    std::vector<int> _ends; // of each letter in the text, in UTF-16 units; tags come with the letter behind them
    float _shown = 0;
    bool _typing = false;
};
