#pragma once

#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

#include <string>
#include <vector>

/// Plays pictures one after the other on its node's sprite.
class FrameAnimation : public Component {
public:
    const std::vector<std::string>& Frames() const { return _frames; }
    void SetFrames(std::vector<std::string> names);
    /// All pictures whose names are this and a number, in its order.
    void SetPrefix(std::string_view prefix);
    void SetRate(float framesPerSecond) { _rate = framesPerSecond; }
    void Restart();
    Handlers<> onFinished; // without a loop: the last frame stays

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnEnable() override { Restart(); }
    void OnFrame() override;

private:
    void Show(size_t frame);

    std::vector<std::string> _frames;
    std::string _prefix;
    float _rate = 12;
    bool _loops = true;
    float _time = 0;
    bool _playing = true;
};
