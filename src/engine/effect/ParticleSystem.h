#pragma once

#include "engine/effect/Particles.h"
#include "engine/render/Camera.h"

/// Sends out small pictures: splinters, stars, smoke. All settings come from its template. At rest it costs nothing.
class ParticleSystem : public Drawable {
public:
    enum class Shape { Point, Disc, Ring, Box };
    enum class Space { Local, World }; // whether living particles move along with the node
    /// What the sizes and speeds follow: all nodes above, its own node only, or nothing but the shape.
    enum class Scaling { Hierarchy, Local, Shape };

    /// Starts, or starts anew once it has ended. With children all systems below take part.
    void Play(bool withChildren = true);
    /// No new particles; the living ones finish their lives.
    void Stop(bool withChildren = true);
    /// Removes the living ones.
    void Clear(bool withChildren = true);
    /// Moves it on by hand, besides its own frame steps.
    void Advance(float seconds, bool withChildren = true);
    void Emit(int count);
    bool Playing() const { return _playing; }
    /// Still sending out, waiting to, or with living particles.
    bool Alive(bool withChildren = true) const;
    int Count() const { return static_cast<int>(_particles.size()); }

    bool Looping() const { return _looping; }
    void SetLooping(bool looping) { _looping = looping; }
    float Duration() const { return _duration; }
    bool Emits() const { return _emits; }
    void SetEmits(bool emits) { _emits = emits; }
    float Rate() const { return _rate.y; } // the most a second
    void SetRate(float perSecond) { _rate = { perSecond, perSecond }; }
    float StartDelay() const { return _delay.y; } // the longest
    float Lifetime() const { return _lifetime.y; } // the longest
    Scaling GetScaling() const { return _scaling; }
    void SetScaling(Scaling scaling) { _scaling = scaling; }
    /// Runs on while the game's time stands still or races.
    void SetUnscaledTime(bool unscaled) { _unscaledTime = unscaled; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void Run(float seconds);
    void SendOut(float seconds);
    void Add(Vec2 at, const Affine& toSpace);
    float ShownScale() const;

    // settings; pairs are the least and the most
    bool _playOnEnable = true;
    bool _looping = false;
    bool _emits = true;
    bool _unscaledTime = false;
    float _duration = 1;
    Vec2 _delay;
    Vec2 _rate;
    std::vector<Vec2> _bursts; // (seconds, count)
    int _maxCount = 200;
    Space _space = Space::World;
    Scaling _scaling = Scaling::Hierarchy;
    Shape _shape = Shape::Point;
    Vec2 _shapeSize; // disc and ring: radius in x
    float _direction = 90; // degrees; 90 is up
    float _spread = 360;
    Vec2 _speed;
    Vec2 _lifetime { 1, 1 };
    Vec2 _size { 1, 1 };
    Vec2 _angle;
    Vec2 _spin; // degrees a second
    Vec2 _gravity;
    float _drag = 0; // share of the speed lost in a second
    bool _facesMotion = false;
    bool _add = false;
    std::vector<std::string> _pictures; // each particle takes one of them, or plays them all in its life
    bool _playsPictures = false;
    std::vector<std::string> _colors; // #RRGGBB; each particle takes one
    std::vector<Vec2> _sizeOverLife; // (share of its life, factor)
    std::vector<Vec2> _alphaOverLife;

    // state
    std::vector<Particle> _particles;
    std::vector<uint32_t> _tints;
    Curve _sizeCurve;
    Curve _alphaCurve;
    bool _playing = false;
    float _time = 0; // since the start, the delay counts as negative
    float _owed = 0; // part of the next particle
    uint32_t _random = 0;
};
