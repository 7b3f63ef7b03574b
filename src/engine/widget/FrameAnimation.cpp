/*
 * Adds up the time of each frame and turns it into an index into a list of picture names, which
 * Show puts on the sprite. New frames, a new prefix and enabling all start again at the first
 * picture.
 */
#include "engine/widget/FrameAnimation.h"

#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"

void FrameAnimation::Describe(Settings& settings)
{
    settings("frames", _frames);
    settings("prefix", _prefix);
    settings("rate", _rate);
    settings("loops", _loops);
}

void FrameAnimation::OnSettings()
{
    // Frames that are listed by name win over the prefix.
    if (_frames.empty() && !_prefix.empty()) {
        SetPrefix(_prefix);
    }
}

void FrameAnimation::SetFrames(std::vector<std::string> names)
{
    _frames = std::move(names);
    Restart();
}

void FrameAnimation::SetPrefix(std::string_view prefix)
{
    _prefix = prefix;
    std::vector<std::string> names;
    for (int number = 0; number < 100; ++number) {
        for (const std::string_view pattern : { "{0}{1}", "{0}{1:00}" }) {
            if (const std::string name = Format(pattern, prefix, number); Pictures::Instance().Exists(name)) {
                names.push_back(name);
                break;
            }
        }
        // Two missing numbers are let pass and the third ends the search: a row from 1 to 5 lacks
        // 0 and 6 and stops at 7.
        if (number > 1 && names.size() + 1 < static_cast<size_t>(number)) {
            break; // the row has ended
        }
    }
    SetFrames(std::move(names));
}

void FrameAnimation::Restart()
{
    _time = 0;
    _playing = true;
    Show(0);
}

void FrameAnimation::OnFrame()
{
    if (!_playing || _frames.empty() || _rate <= 0) {
        return;
    }
    const float length = static_cast<float>(_frames.size()) / _rate;
    _time += Clock::Delta();
    if (_time >= length) {
        if (!_loops) {
            // Cleared before the handlers run, so that one of them can call Restart.
            _playing = false;
            Show(_frames.size() - 1);
            onFinished();
            return;
        }
        // Keeps the remainder, so loops don't drift: 1.1 seconds into a loop of 1 second go on at
        // 0.1.
        _time = std::fmod(_time, length);
    }
    Show(static_cast<size_t>(_time * _rate));
}

void FrameAnimation::Show(size_t frame)
{
    const Maybe<Sprite> sprite = GetNode().Get<Sprite>();
    if (sprite && !_frames.empty()) {
        sprite->SetSpriteName(_frames[std::min(frame, _frames.size() - 1)]);
    }
}
