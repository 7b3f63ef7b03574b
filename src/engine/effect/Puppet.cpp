/*
 * Plays motions on jointed figures. SetFile picks the figure and empties the tracks; a track then
 * holds a running motion, the one it replaced and a queue. OnFrame lets their times run on and
 * starts what is due, while Draw has Poses lay the tracks over the rest pose, lowest first, and
 * then places each part on its parent. Until a file is set, animations come up empty and nothing
 * is drawn.
 */
#include "engine/effect/Puppet.h"

#include "base/Log.h"
#include "engine/effect/Sharpness.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"

namespace {

constexpr float kFlowTime = 0.15f; // from one animation into the next

}

std::vector<Puppet::Animation> Puppet::Animations() const
{
    std::vector<Animation> animations;
    if (_figure) {
        for (const Motion& motion : _figure->motions) {
            animations.push_back({ motion.name, motion.length });
        }
    }
    return animations;
}

bool Puppet::SetAnimation(int track, std::string_view name, bool loop)
{
    if (track < 0) {
        return false;
    }
    _tracks.resize(std::max<size_t>(_tracks.size(), track + 1));
    _tracks[track].next.clear();
    Begin(_tracks[track], name, loop);
    return static_cast<bool>(_tracks[track].now.motion);
}

void Puppet::AddAnimation(int track, std::string_view name, bool loop, float delay)
{
    if (Current(track).empty() && delay <= 0) {
        SetAnimation(track, name, loop);
    } else if (track >= 0) {
        _tracks.resize(std::max<size_t>(_tracks.size(), track + 1));
        _tracks[track].next.push_back({ std::string(name), loop, delay });
    }
}

std::string Puppet::Current(int track) const
{
    const bool plays = track >= 0 && static_cast<size_t>(track) < _tracks.size() && _tracks[track].now.motion;
    return plays ? _tracks[track].now.motion->name : std::string();
}

void Puppet::Begin(Track& track, std::string_view name, bool loop)
{
    // Only one earlier motion is kept: a change during a flow drops the one that was still flowing
    // out.
    track.before = track.now;
    track.now = { _figure ? _figure->Find(name) : nullptr, loop };
    track.sinceChange = 0;
}

void Puppet::Move(Track& track, float seconds)
{
    track.now.time += seconds;
    track.before.time += seconds;
    track.sinceChange += seconds;
    while (!track.next.empty()) {
        // Copied, as the entry is erased before its name is used. Several can fall due within one
        // long frame, so the loop goes on until one isn't.
        const Queued next = track.next.front();
        const float due = next.delay > 0 ? next.delay : track.now.motion ? track.now.motion->length : 0;
        if (track.now.time < due) {
            return;
        }
        // Starting with the time overrun keeps a chain in step: at 1.03 s of a motion 1 s long,
        // the next begins at 0.03.
        const float late = track.now.time - due;
        track.next.erase(track.next.begin());
        Begin(track, next.name, next.loop);
        track.now.time = track.sinceChange = late;
    }
}

void Puppet::OnFrame()
{
    const float seconds = (_unscaledTime ? Clock::UnscaledDelta() : Clock::Delta()) * _speed;
    for (Track& track : _tracks) {
        Move(track, seconds);
    }
}

void Puppet::Lay(const Playback& playback, float weight, float unit, std::vector<Pose>& poses)
{
    if (!playback.motion || weight <= 0) {
        return;
    }
    const float time = playback.motion->Within(playback.time, playback.loop);
    for (const MotionChannel& channel : *playback.motion->channels) {
        if (channel.part < 0) {
            continue;
        }
        Pose& pose = poses[channel.part];
        const float value = channel.curve.Evaluate(time);
        // What multiplies is drawn towards 1, which changes nothing: 0.5 at half weight becomes
        // 0.75. Sums just shrink towards 0.
        const float factor = 1 + (value - 1) * weight;
        switch (channel.value) {
        case MotionValue::X:
            pose.offset.x += value * weight / unit;
            break;
        case MotionValue::Y:
            pose.offset.y += value * weight / unit;
            break;
        case MotionValue::Angle:
            pose.angle += value * weight;
            break;
        case MotionValue::ScaleX:
            pose.scale.x *= factor;
            break;
        case MotionValue::ScaleY:
            pose.scale.y *= factor;
            break;
        case MotionValue::Alpha:
            pose.alpha *= factor;
            break;
        case MotionValue::Shown:
            // On and off can't be mixed, so it changes over halfway, as the picture does.
            pose.alpha *= weight < 0.5f || value > 0.5f;
            break;
        case MotionValue::Picture:
            pose.picture = weight < 0.5f ? pose.picture : &channel.PictureAt(time);
            break;
        }
    }
}

std::vector<Puppet::Pose> Puppet::Poses() const
{
    std::vector<Pose> poses(_figure->parts.size());
    for (size_t i = 0; i < poses.size(); ++i) {
        // Poses point to names kept here or in the motion's channels, so they must not outlive a
        // change of file.
        poses[i].picture = &_pictures[i];
    }
    for (const Track& track : _tracks) {
        const float arrived = std::min(track.sinceChange / kFlowTime, 1.f);
        // After 0.06 s the old motion weighs 0.6 and the new one 0.4. With nothing before it, the
        // new one has its full weight at once.
        Lay(track.before, 1 - arrived, _figure->unit, poses);
        Lay(track.now, track.before.motion ? arrived : 1, _figure->unit, poses);
    }
    return poses;
}

void Puppet::Draw(DrawList& list)
{
    if (!_figure || _alpha <= 0) {
        return;
    }
    std::vector<Pose> poses = Poses();
    std::vector<Affine> places(poses.size());
    const Affine& toWorld = GetNode().Matrix();
    const float pixels = std::abs(toWorld.Scale().x) * PixelsInUnit(GetNode());
    for (size_t i = 0; i < poses.size(); ++i) {
        const PuppetPart& part = _figure->parts[i];
        const Pose& pose = poses[i];
        // Read from the right: the pivot goes to the origin, the part grows and turns there, then
        // moves back with its offset. Otherwise it would swing round the figure's feet.
        places[i] = Affine::Of(part.pivot + pose.offset, pose.scale, pose.angle)
            * Affine { 1, 0, 0, 1, -part.pivot.x, -part.pivot.y };
        // The parent comes earlier in the list, so its place and alpha are ready. Both are worked
        // out even for a part that isn't drawn, since others may hang on it.
        places[i] = (part.parent < 0 ? toWorld : places[part.parent]) * places[i];
        poses[i].alpha *= part.parent < 0 ? _alpha : poses[part.parent].alpha;
        if (pose.picture->empty() || pose.alpha <= 0) {
            continue;
        }
        const Picture& picture = Pictures::Instance().Get(*pose.picture, part.size.x * pixels);
        const Rect box = Rect::Around(part.center, part.size);
        const Vec2 corners[] = { places[i] * Vec2 { box.min.x, box.max.y }, places[i] * box.max,
            places[i] * Vec2 { box.max.x, box.min.y }, places[i] * box.min };
        list.AddQuad(picture.texture, corners, picture.uv, PackColor(_color.WithAlpha(_color.a * pose.alpha)));
    }
}

void Puppet::SetPicture(std::string_view part, std::string_view picture)
{
    if (const int at = _figure ? _figure->PartAt(part) : -1; at >= 0) {
        // Changes this puppet's own list; the loaded file stays as it is, and SetFile goes back to
        // its pictures.
        _pictures[at] = picture;
    }
}

void Puppet::SetFile(std::string_view name)
{
    _file = name;
    _tracks.clear(); // they point into the old file
    _figure = MotionFile::Load(name);
    _pictures.clear();
    for (const PuppetPart& part : _figure->parts) {
        _pictures.push_back(part.picture);
    }
}

void Puppet::Describe(Settings& settings)
{
    Drawable::Describe(settings);
    settings("file", _file);
    settings("animation", _first);
    settings("looks", _looks);
    settings("speed", _speed);
    settings("unscaled", _unscaledTime);
}

void Puppet::OnSettings()
{
    Drawable::OnSettings();
    if (_file.empty()) {
        return;
    }
    SetFile(_file);
    for (const std::string& look : _looks) {
        // "hat=straw" puts straw on hat; without '=' the picture is empty and the part is taken
        // off. The bounds keep substr from starting past the end, where it throws.
        const size_t equals = std::min(look.find('='), look.size());
        SetPicture(look.substr(0, equals), look.substr(std::min(equals + 1, look.size())));
    }
    if (!_first.empty()) {
        SetAnimation(0, _first, true);
    }
}
