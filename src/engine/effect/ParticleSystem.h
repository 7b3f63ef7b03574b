#pragma once

#include "engine/object/Curve.h"
#include "engine/render/Camera.h"

/// One living particle, in its system's space.
struct Particle {
    Vec2 position;
    Vec2 velocity;
    float age = 0;
    float life = 1;
    float size = 1;
    float angle = 0;
    float spin = 0;
    uint16_t picture = 0;
    uint16_t color = 0;
};

/// Sends out small pictures: splinters, stars, smoke. All settings come from its template. At rest it costs nothing.
class ParticleSystem : public Drawable {
public:
    enum class Shape { Point, Disc, Ring, Box };
    /// Whether living particles stay where they are or move along with the node.
    enum class Space { World, Local };
    /// What sizes and speeds follow: all nodes above, only its own, or none; then just the shape grows.
    enum class Scaling { Hierarchy, Local, Shape };

    /// Starts, or goes on when it still runs. With children all systems below take part.
    void Play(bool withChildren = true);
    /// No new particles; the living ones finish their lives.
    void Stop(bool withChildren = true);
    /// Removes the living ones.
    void Clear(bool withChildren = true);
    /// Moves it on by hand, besides its own frame steps.
    void Advance(float seconds, bool withChildren = true);
    void Emit(int count);
    bool Playing() const { return _playing; }
    /// Waiting to start, sending out, or with living particles.
    bool Alive(bool withChildren = true) const;
    int Count() const { return static_cast<int>(_particles.size()); }

    bool Looping() const { return _looping; }
    float Duration() const { return _duration; }
    bool Emits() const { return _emits; }
    float Rate() const { return _rate; } // particles a second
    float StartDelay() const { return _delay; }
    float LongestLife() const { return std::max(_life.x, _life.y); }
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
    void Move(float seconds);
    /// `turn` spreads those that come together evenly over the directions, 0 to 1.
    void Add(const Affine& toSpace, float turn);
    Vec2 PointOfShape(float turn);
    Vec2 ShownScale() const;
    Affine Pose() const;
    float Random(); // 0 to 1
    float Between(Vec2 bounds) { return bounds.x + (bounds.y - bounds.x) * Random(); }

    // settings; pairs are the least and the most
    bool _playOnEnable = true;
    bool _looping = false;
    bool _emits = true;
    bool _unscaledTime = false;
    float _delay = 0;
    float _duration = 1;
    float _rate = 0;
    std::vector<Vec2> _bursts; // (seconds, count)
    int _maxCount = 200;
    Space _space = Space::World;
    Scaling _scaling = Scaling::Hierarchy;
    Shape _shape = Shape::Point;
    Vec2 _shapeSize { 1, 1 };
    float _direction = 90; // degrees; 90 is up
    float _spread = 360;
    Vec2 _speed;
    Vec2 _life { 1, 1 };
    Vec2 _size { 1, 1 }; // of a picture's longer side
    Vec2 _angle;
    Vec2 _spin; // degrees a second
    Vec2 _gravity;
    float _drag = 0; // 1: a second halves the speed, 2: quarters it
    bool _facesMotion = false;
    bool _add = false; // blends by adding
    std::vector<std::string> _pictures; // each particle takes one of them
    bool _playsPictures = false; // or shows all of them in the course of its life
    std::vector<std::string> _colors; // #RRGGBB; each particle takes one
    std::vector<Vec2> _sizeOverLife; // (share of the life, factor)
    std::vector<Vec2> _alphaOverLife;

    // state
    std::vector<Particle> _particles; // the oldest first
    std::vector<Color> _tints;
    Curve _sizeCurve;
    Curve _alphaCurve;
    bool _playing = false;
    float _time = 0; // since the start; the delay counts down to 0
    float _owed = 0; // part of the next particle
    uint32_t _random = 0;
};
