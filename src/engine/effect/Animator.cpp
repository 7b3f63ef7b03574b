/*
 * Samples the channels of a motion at the current time and writes the results to the nodes they
 * name. Play picks the motion, Bind ties each of its channels to a record of the node and value it
 * changes, and Pose evaluates and writes. Each frame Advance moves the time on and poses again.
 * The records outlast a change of motion, so motions that move the same value share one rest.
 */
#include "engine/effect/Animator.h"

#include "base/Log.h"
#include "engine/object/Clock.h"
#include "engine/render/Drawables.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Sprite.h"

namespace {

// Looks in the same order as SetAlphaOf, so that Pose reads back the very alpha it wrote. A node
// with none of the three counts as opaque.
float AlphaOf(const Node& node)
{
    if (const Maybe<DepthGroup> group = node.Get<DepthGroup>()) {
        return group->Alpha();
    }
    if (const Maybe<Widget> widget = node.Get<Widget>()) {
        return widget->Alpha();
    }
    const Maybe<Drawable> drawable = node.Get<Drawable>();
    return drawable ? drawable->GetColor().a : 1;
}

void SetAlphaOf(const Node& node, float alpha)
{
    if (const Maybe<DepthGroup> group = node.Get<DepthGroup>()) {
        group->SetAlpha(alpha);
    } else if (const Maybe<Widget> widget = node.Get<Widget>()) {
        widget->SetAlpha(alpha);
    } else if (const Maybe<Drawable> drawable = node.Get<Drawable>()) {
        drawable->SetColor(drawable->GetColor().WithAlpha(alpha));
    }
}

void SetPictureOf(const Node& node, const std::string& picture)
{
    if (const Maybe<Sprite> sprite = node.Get<Sprite>()) {
        sprite->SetSpriteName(picture);
    } else if (const Maybe<PictureDrawable> drawable = node.Get<PictureDrawable>()) {
        drawable->SetPictureName(picture);
    }
}

float Read(const Node& node, MotionValue value)
{
    switch (value) {
    case MotionValue::X:
        return node.Position().x;
    case MotionValue::Y:
        return node.Position().y;
    case MotionValue::Angle:
        return node.Angle();
    case MotionValue::ScaleX:
        return node.Scale().x;
    case MotionValue::ScaleY:
        return node.Scale().y;
    case MotionValue::Alpha:
        return AlphaOf(node);
    case MotionValue::Shown:
    case MotionValue::Picture:
        break;
    }
    return 0;
}

void Write(Node& node, MotionValue value, float amount)
{
    switch (value) {
    case MotionValue::X:
        return node.SetPosition({ amount, node.Position().y });
    case MotionValue::Y:
        return node.SetPosition({ node.Position().x, amount });
    case MotionValue::Angle:
        return node.SetAngle(amount);
    case MotionValue::ScaleX:
        return node.SetScale({ amount, node.Scale().y });
    case MotionValue::ScaleY:
        return node.SetScale({ node.Scale().x, amount });
    case MotionValue::Alpha:
        return SetAlphaOf(node, amount);
    case MotionValue::Shown:
        return node.SetActive(amount > 0.5f);
    case MotionValue::Picture:
        return;
    }
}

}

std::vector<Animator::Clip> Animator::Clips() const
{
    std::vector<Clip> clips;
    if (_motions) {
        for (const Motion& motion : _motions->motions) {
            clips.push_back({ motion.name, motion.length, motion.loop });
        }
    }
    return clips;
}

bool Animator::Play(std::string_view clip, float normalizedTime)
{
    const Maybe<const Motion> motion = _motions ? _motions->Find(clip) : nullptr;
    if (!motion) {
        Log::Error("{0} has no animation {1}", GetNode().Path(), clip);
        return false;
    }
    // The same motion played again keeps its bindings and only starts over.
    if (_motion != motion) {
        _motion = motion;
        Bind();
    }
    // 0.25 of a clip of 2 seconds starts at 0.5; a negative start counts as 0.
    _time = std::max(0.f, normalizedTime) * motion->length;
    _playing = true;
    Pose();
    return true;
}

void Animator::SetTrigger(std::string_view trigger)
{
    for (const std::string& entry : _triggers) {
        const size_t equals = entry.find('=');
        if (std::string_view(entry).substr(0, equals) == trigger) {
            // Without a "=" `equals` is npos: the whole entry was compared, and the trigger itself
            // names the clip.
            Play(equals < entry.size() ? std::string_view(entry).substr(equals + 1) : trigger);
            return;
        }
    }
    Play(trigger);
}

float Animator::NormalizedTime() const
{
    if (!_motion) {
        return 0;
    }
    // The parser takes only lengths above 0, so this can be divided by. After 3 seconds a clip of
    // 2 gives 1.5 as a loop, otherwise 1.
    const double rounds = _time / _motion->length;
    return static_cast<float>(_motion->loop ? rounds : std::min(rounds, 1.0));
}

void Animator::Advance(float seconds)
{
    if (_playing) {
        _time += seconds * _speed;
        // Settled before posing: the step that passes the end still poses, at exactly the clip's
        // length, and only the next one does nothing.
        _playing = _motion->loop || _time < _motion->length;
        Pose();
    }
}

void Animator::Bind()
{
    _places.clear();
    for (const MotionChannel& channel : *_motion->channels) {
        const Maybe<Node> node = GetNode().Find(channel.target == "." ? std::string_view() : channel.target);
        if (!node) {
            Log::Error("{0}: {1} moves {2}, which isn't there", GetNode().Path(), _motion->name, channel.target);
        }
        const auto known = std::find_if(_moved.begin(), _moved.end(),
            [&](const Moved& moved) { return moved.node == node.Get() && moved.value == channel.value; });
        // For a new value this is the index that the push_back below fills. A missing node gets a
        // record too, which keeps `_places` parallel to the channels; Pose skips it.
        _places.push_back(known - _moved.begin());
        if (known == _moved.end()) {
            const float rest = node ? Read(*node, channel.value) : 0;
            _moved.push_back({ node.Get(), channel.value, rest, rest });
        }
    }
}

void Animator::Pose()
{
    const float time = _motion->Within(_time, _motion->loop);
    for (size_t i = 0; i < _places.size(); ++i) {
        const MotionChannel& channel = (*_motion->channels)[i];
        Moved& moved = _moved[_places[i]];
        if (!moved.node) {
            continue;
        }
        Node& node = *moved.node;
        const float amount = channel.curve.Evaluate(time);
        switch (channel.value) {
        case MotionValue::Picture:
            SetPictureOf(node, channel.PictureAt(time));
            break;
        case MotionValue::Shown:
            Write(node, channel.value, amount);
            break;
        default: {
            const float current = Read(node, channel.value);
            // A value other than the one last written was set by somebody else and becomes the
            // rest. With a rest of 10 and an amount of 5 the node shows 15; if it is then moved to
            // 20, the next pose starts from 20.
            moved.rest = current == moved.shown ? moved.rest : current;
            // X, Y and Angle are added to the rest, scale and alpha multiply it. This relies on
            // those three coming first in MotionValue.
            const bool added = channel.value <= MotionValue::Angle;
            Write(node, channel.value, added ? moved.rest + amount : moved.rest * amount);
            // Read back instead of taking the computed amount, so that the next comparison is with
            // what the node really holds.
            moved.shown = Read(node, channel.value);
        }
        }
    }
}

void Animator::SetFile(std::string_view name)
{
    _file = name;
    _playing = false;
    // It points into `_motions`, so it goes before the file does.
    _motion = nullptr;
    _motions = name.empty() ? Ptr<const MotionFile>() : MotionFile::Load(name);
}

// Passes a copy, because SetFile assigns to `_file` while its argument still refers to the old
// text.
void Animator::OnSettings() { SetFile(std::string(_file)); }

void Animator::OnEnable()
{
    if (!_first.empty()) {
        Play(_first);
    }
}

void Animator::OnFrame() { Advance(_unscaledTime ? Clock::UnscaledDelta() : Clock::Delta()); }

void Animator::Describe(Settings& settings)
{
    settings("file", _file);
    settings("play", _first);
    settings("triggers", _triggers);
    settings("speed", _speed);
    settings("unscaled", _unscaledTime);
}
