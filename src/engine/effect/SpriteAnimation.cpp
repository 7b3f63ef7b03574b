/*
 * Changes the picture of the sprite on the same node at a steady rate, by the unscaled clock. The
 * list of names is built on first need and again after new settings. OnFrame gathers time measured
 * in frames, moves on by the whole ones, keeps the rest for later and shows the result.
 */
#include "engine/effect/SpriteAnimation.h"

#include "engine/object/Clock.h"
#include "engine/storage/Files.h"
#include "engine/widget/Sprite.h"

const std::vector<std::string>& SpriteAnimation::Frames()
{
    if (!_framesValid) {
        // The folder is read once and the list shared by all animations, so pictures added later
        // aren't found.
        static const std::vector<std::string> pictures = Files::List(Files::ContentRoot() + "/pictures");
        _framesValid = true;
        _frames.clear();
        for (const std::string& file : pictures) {
            if (file.starts_with(_namePrefix)) {
                _frames.push_back(file.substr(0, file.rfind('.')));
            }
        }
    }
    return _frames;
}

void SpriteAnimation::Play()
{
    if (!_loop && _frame + 1 >= Frames().size()) {
        ResetToBeginning();
    }
    _playing = true;
}

void SpriteAnimation::ResetToBeginning()
{
    _playing = true;
    _frame = 0;
    _time = 0;
    Show();
}

void SpriteAnimation::OnFrame()
{
    if (!_playing || _framesPerSecond <= 0 || Frames().size() < 2) {
        return;
    }
    _time += Clock::UnscaledDelta() * _framesPerSecond;
    const auto passed = static_cast<size_t>(_time);
    if (passed == 0) {
        return;
    }
    _time -= passed;
    _frame += passed;
    if (_frame >= _frames.size()) {
        _playing = _loop;
        // With 5 frames, going on to 6 comes round to 1 in a loop; otherwise the last one stays
        // and playing ends.
        _frame = _loop ? _frame % _frames.size() : _frames.size() - 1;
    }
    Show();
}

void SpriteAnimation::Show()
{
    const Maybe<Sprite> sprite = GetNode().Get<Sprite>();
    if (sprite && _frame < Frames().size()) {
        sprite->SetSpriteName(_frames[_frame]);
        if (_snap) {
            sprite->MakePixelPerfect();
        }
    }
}

void SpriteAnimation::Describe(Settings& settings)
{
    settings("prefix", _namePrefix);
    settings("rate", _framesPerSecond);
    settings("loop", _loop);
    settings("snap", _snap);
}

void SpriteAnimation::OnSettings() { _framesValid = false; }
