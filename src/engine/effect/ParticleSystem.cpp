/*
 * Sends out, moves and draws short-lived pictures. Frame time goes through Run, which cuts it into
 * steps: Move ages the living particles and removes the finished ones, then SendOut counts what
 * bursts and rate bring and has Emit add them. World particles take up the node's pose when they
 * are made, local ones only when drawn, so Emit and Draw must agree on the space. OnSettings
 * prepares curves and tints, and OnEnable sees to it that there is at least one picture and one
 * tint to pick from.
 */
#include "engine/effect/ParticleSystem.h"

#include "base/Numbers.h"
#include "engine/effect/Sharpness.h"
#include "engine/object/Clock.h"
#include "engine/object/Tilt.h"
#include "engine/render/Pictures.h"

#include <charconv>

namespace {

constexpr float kLongestStep = 1 / 20.f; // a long frame is gone through in pieces

constexpr std::string_view kShapes[] = { "point", "disc", "ring", "box" };
constexpr std::string_view kSpaces[] = { "world", "local" };
constexpr std::string_view kScalings[] = { "hierarchy", "local", "shape" };

template <class F> void ForEach(ParticleSystem& first, bool withChildren, F&& visit)
{
    visit(first);
    if (!withChildren) {
        return;
    }
    for (const Ref<ParticleSystem>& system : first.GetNode().AllBelow<ParticleSystem>(false)) {
        if (system != &first) {
            visit(*system);
        }
    }
}

/// Straight stretches between (time, value) points.
Curve Through(const std::vector<Vec2>& points)
{
    Curve curve;
    for (size_t i = 0; i < points.size(); ++i) {
        // A key gets the slope of the stretch before it and of the one after: (0, 1), (0.5, 2),
        // (1, 0) give the middle one 2 and -4. Points at the same time get 0 instead of a division
        // by zero.
        const auto slope = [&](size_t a, size_t b) {
            return b < points.size() && points[b].x > points[a].x
                ? (points[b].y - points[a].y) / (points[b].x - points[a].x)
                : 0;
        };
        curve.AddKey({ points[i].x, points[i].y, i > 0 ? slope(i - 1, i) : 0, slope(i, i + 1) });
    }
    return curve;
}

Color ReadColor(std::string_view text)
{
    uint32_t rgb = 0xFFFFFF;
    if (text.starts_with('#')) {
        std::from_chars(text.data() + 1, text.data() + text.size(), rgb, 16);
    }
    return Color::Hex(rgb);
}

}

void ParticleSystem::Play(bool withChildren)
{
    ForEach(*this, withChildren, [](ParticleSystem& system) {
        if (!system._playing && system.Running()) {
            system._playing = true;
            // Below 0 the clock is still in the delay, and SendOut makes nothing. The owed part is
            // dropped so that an earlier round can't bring the first particle forward.
            system._time = -system._delay;
            system._owed = 0;
        }
    });
}

void ParticleSystem::Stop(bool withChildren)
{
    ForEach(*this, withChildren, [](ParticleSystem& system) { system._playing = false; });
}

void ParticleSystem::Clear(bool withChildren)
{
    ForEach(*this, withChildren, [](ParticleSystem& system) { system._particles.clear(); });
}

void ParticleSystem::Advance(float seconds, bool withChildren)
{
    ForEach(*this, withChildren, [=](ParticleSystem& system) { system.Run(seconds); });
}

void ParticleSystem::Emit(int count)
{
    const Affine toSpace = _space == Space::World ? Pose() : Affine();
    for (int i = 0; i < count; ++i) {
        // Each gets its own slice of 0 to 1 and a random place in it: the second of 4 with a draw
        // of 0.5 gets 0.375. So a burst has no big gaps and yet no regular pattern.
        Add(toSpace, (static_cast<float>(i) + Random()) / static_cast<float>(count));
    }
}

bool ParticleSystem::Alive(bool withChildren) const
{
    bool alive = false;
    ForEach(const_cast<ParticleSystem&>(*this), withChildren,
        [&](const ParticleSystem& system) { alive |= system._playing || !system._particles.empty(); });
    return alive;
}

void ParticleSystem::OnFrame() { Run(_unscaledTime ? Clock::UnscaledDelta() : Clock::Delta()); }

void ParticleSystem::Run(float seconds)
{
    if (!_playing && _particles.empty()) {
        return;
    }
    // after that long a time nothing of before is left
    seconds = std::min(seconds, _delay + _duration + LongestLife() + kLongestStep);
    for (; seconds > 0; seconds -= kLongestStep) {
        const float step = std::min(seconds, kLongestStep);
        Move(step);
        if (_playing) {
            SendOut(step);
        }
    }
}

void ParticleSystem::Move(float seconds)
{
    const Vec2 pull = _gravity * (_space == Space::World ? ShownScale() : Vec2 { 1, 1 }) * seconds;
    // The share of speed kept depends on the time alone, not on how it is cut: a drag of 1 keeps
    // about 0.966 over 0.05 s, and twenty such steps leave half.
    const float keep = _drag > 0 ? std::exp2(-_drag * seconds) : 1;
    bool ended = false;
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.velocity = (particle.velocity + pull) * keep;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
        ended |= particle.age >= particle.life;
    }
    if (ended) {
        std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
    }
}

void ParticleSystem::SendOut(float seconds)
{
    const float from = _time;
    _time += seconds;
    if (_time < 0) {
        return;
    }
    int count = 0;
    // A step takes in its start but not its end, so a burst on the border of two steps isn't sent
    // twice: one at 0.1 belongs to the step from 0.1, not to the one up to it.
    for (const Vec2& burst : _bursts) {
        // the one at the very beginning belongs to the first step of a round
        const bool due = burst.x < _time && (burst.x >= from || (burst.x <= 0 && from <= 0));
        count += due ? ToInt(burst.y) : 0;
    }
    // Only the part of the step after the delay counts: from -0.03 to 0.02 that is 0.02 s.
    // Fractions carry over: 30 a second owe 1.5 after 0.05 s, and the half is left for the next
    // step.
    _owed += _rate * std::min(seconds, _time);
    count += ToInt(_owed);
    _owed -= std::floor(_owed);
    if (_emits) {
        Emit(count);
    }
    if (_time >= _duration) {
        // A new round starts at 0, without the delay, and so gets the bursts at 0 again.
        _playing = _looping;
        _time = 0;
    }
}

void ParticleSystem::Add(const Affine& toSpace, float turn)
{
    // When full, new ones are dropped and the living stay; this also holds for bursts and for Emit
    // called by hand.
    if (Count() >= _maxCount) {
        return;
    }
    const Vec2 scale = toSpace.Scale();
    const float heading = _direction + _spread * (turn - 0.5f);
    const Vec2 place = PointOfShape(turn);
    Particle made;
    made.position = toSpace * place;
    // out of a disc or ring they fly away from its middle
    const bool outward = _shape == Shape::Disc || _shape == Shape::Ring;
    const Vec2 out = outward && _spread >= 360 ? place.Normalized() : Rotate({ 1, 0 }, heading);
    made.velocity = toSpace.Direction(out * Between(_speed));
    // Draw divides by the life, so it may not be 0.
    made.life = std::max(Between(_life), 0.001f);
    // A mirrored node has a negative scale, but the size has to stay positive. In local space the
    // scale here is 1, and the pose brings it in when drawing.
    made.size = Between(_size) * std::abs(scale.x);
    made.angle = Between(_angle) + TiltOf(toSpace);
    made.spin = Between(_spin);
    made.picture = static_cast<uint16_t>(Random() * _pictures.size());
    made.color = static_cast<uint16_t>(Random() * _tints.size());
    _particles.push_back(made);
}

Vec2 ParticleSystem::PointOfShape(float turn)
{
    // with `Shape` scaling the pose doesn't grow with the nodes, so the shape does here
    const Vec2 size = _scaling == Scaling::Shape ? _shapeSize * GetNode().WorldScale() : _shapeSize;
    switch (_shape) {
    case Shape::Point:
        return {};
    case Shape::Disc:
        // The root spreads points evenly over the area: a draw of 0.25 lands at half the radius,
        // inside which a quarter of the disc lies.
        return Rotate({ std::sqrt(Random()), 0 }, 360 * turn) * size;
    case Shape::Ring:
        return Rotate({ 1, 0 }, 360 * turn) * size;
    case Shape::Box:
        return Vec2 { Random() - 0.5f, Random() - 0.5f } * size;
    }
    return {};
}

Vec2 ParticleSystem::ShownScale() const
{
    switch (_scaling) {
    case Scaling::Hierarchy:
        return GetNode().WorldScale();
    case Scaling::Local:
        return GetNode().Scale();
    case Scaling::Shape:
        break;
    }
    return { 1, 1 };
}

Affine ParticleSystem::Pose() const
{
    return Affine::Of(GetNode().WorldPosition(), ShownScale(), GetNode().WorldAngle());
}

float ParticleSystem::Random()
{
    _random ^= _random << 13;
    _random ^= _random >> 17;
    _random ^= _random << 5;
    // The upper 24 bits fit a float exactly, so the result can be 0 but never 1; Add needs that to
    // pick a picture or tint by multiplying with their number.
    return static_cast<float>(_random >> 8) / (1 << 24);
}

void ParticleSystem::Draw(DrawList& list)
{
    if (_particles.empty()) {
        return;
    }
    const float width = WidthForMany(GetNode(), std::max(_size.x, _size.y) * std::abs(ShownScale().x));
    std::vector<Picture> pictures;
    for (const std::string& name : _pictures) {
        pictures.push_back(Pictures::Instance().Get(name, width));
    }
    const Affine toWorld = _space == Space::World ? Affine() : Pose();
    const Blend blend = _add ? Blend::Add : Blend::Normal;
    for (const Particle& particle : _particles) {
        const float share = particle.age / particle.life;
        const float size = particle.size * (_sizeCurve.Empty() ? 1 : _sizeCurve.Evaluate(share));
        const float alpha = _alphaCurve.Empty() ? 1 : _alphaCurve.Evaluate(share);
        // As a film, 4 pictures at 0.6 of the life show the third; otherwise a particle keeps the
        // one drawn in Add.
        const Picture& picture
            = pictures[_playsPictures ? static_cast<size_t>(share * pictures.size()) : particle.picture];
        // The longer side gets the full size and the other keeps the proportion: a 64 by 32
        // picture at size 2 has half sides of 1 and 0.5.
        const Vec2 half = picture.size * (0.5f * size / std::max(picture.size.x, picture.size.y));
        const Vec2 toward = particle.velocity;
        const float angle = particle.angle + (_facesMotion ? std::atan2(toward.y, toward.x) * kDegrees : 0);
        const Affine place = toWorld * Affine::Of(particle.position, half, angle);
        const Vec2 corners[]
            = { place * Vec2 { -1, 1 }, place * Vec2 { 1, 1 }, place * Vec2 { 1, -1 }, place * Vec2 { -1, -1 } };
        const Color color = _tints[particle.color] * _color;
        list.AddQuad(picture.texture, corners, picture.uv, PackColor(color.WithAlpha(color.a * alpha)), blend);
    }
}

void ParticleSystem::Describe(Settings& settings)
{
    Drawable::Describe(settings);
    settings("play", _playOnEnable);
    settings("loop", _looping);
    settings("emit", _emits);
    settings("unscaled", _unscaledTime);
    settings("delay", _delay);
    settings("duration", _duration);
    settings("rate", _rate);
    settings("bursts", _bursts);
    settings("max", _maxCount);
    settings("space", _space, kSpaces);
    settings("scaling", _scaling, kScalings);
    settings("shape", _shape, kShapes);
    settings("area", _shapeSize);
    settings("direction", _direction);
    settings("spread", _spread);
    settings("speed", _speed);
    settings("life", _life);
    settings("size", _size);
    settings("angle", _angle);
    settings("spin", _spin);
    settings("gravity", _gravity);
    settings("drag", _drag);
    settings("heading", _facesMotion);
    settings("add", _add);
    settings("pictures", _pictures);
    settings("film", _playsPictures);
    settings("colors", _colors);
    settings("sizes", _sizeOverLife);
    settings("alphas", _alphaOverLife);
}

void ParticleSystem::OnSettings()
{
    Drawable::OnSettings();
    _sizeCurve = Through(_sizeOverLife);
    _alphaCurve = Through(_alphaOverLife);
    _tints.clear();
    for (const std::string& color : _colors) {
        _tints.push_back(ReadColor(color));
    }
}

void ParticleSystem::OnEnable()
{
    Drawable::OnEnable();
    static uint32_t seed = 0;
    // Setting the lowest bit keeps the state from being 0, from which the shifts in Random would
    // never get away.
    _random = ++seed * 2654435761u | 1;
    if (_pictures.empty()) {
        _pictures.push_back("field-trail");
    }
    if (_tints.empty()) {
        _tints.push_back({});
    }
    if (_playOnEnable) {
        Play(false);
    }
}

void ParticleSystem::OnDisable()
{
    Drawable::OnDisable();
    _playing = false;
    _particles.clear();
}
