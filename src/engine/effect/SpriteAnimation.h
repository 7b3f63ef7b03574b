#pragma once

#include "engine/object/Node.h"

/// Shows the pictures whose names begin with a prefix one after another, in order of name, on the sprite beside it.
class SpriteAnimation : public Component {
public:
    void SetLoop(bool loop) { _loop = loop; }
    void Play();
    void Pause() { _playing = false; }
    void ResetToBeginning();
    bool Playing() const { return _playing; }
    const std::vector<std::string>& Frames();

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnFrame() override;

private:
    void Show();

    std::string _namePrefix;
    int _framesPerSecond = 30;
    bool _loop = true;
    bool _snap = true;
    bool _playing = true;
    std::vector<std::string> _frames;
    bool _framesValid = false;
    size_t _frame = 0;
    float _time = 0;
};
