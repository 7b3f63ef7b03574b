#pragma once

#include "engine/effect/Motion.h"
#include "engine/render/Camera.h"

/// A figure of jointed pictures with named animations: animals, heroes. It stands on its node's origin and is a few
/// units tall. Tracks are laid over each other, the higher ones on top; a change of animation flows over.
class Puppet : public Drawable {
public:
    struct Animation {
        std::string name;
        float duration; // seconds
    };

    std::vector<Animation> Animations() const;
    /// False when it has no such animation: then the track rests.
    bool SetAnimation(int track, std::string_view name, bool loop);
    /// Follows `delay` seconds after the start of what the track plays now, or with 0 at its end.
    void AddAnimation(int track, std::string_view name, bool loop, float delay = 0);
    /// Name of what a track plays; empty when it rests.
    std::string Current(int track = 0) const;

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    /// Another picture for a part: a species, a hat. An empty name takes it off.
    void SetPicture(std::string_view part, std::string_view picture);
    void SetFile(std::string_view name);

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnFrame() override;

private:
    struct Playback {
        Maybe<const Motion> motion;
        bool loop = false;
        double time = 0; // a loop may play for days
    };
    struct Queued {
        std::string name;
        bool loop;
        float delay;
    };
    struct Track {
        Playback now;
        Playback before; // flows out while the new one flows in
        float sinceChange = 0;
        std::vector<Queued> next;
    };
    struct Pose {
        Vec2 offset;
        Vec2 scale { 1, 1 };
        float angle = 0;
        float alpha = 1;
        const std::string* picture;
    };
    void Begin(Track& track, std::string_view name, bool loop);
    void Move(Track& track, float seconds);
    static void Lay(const Playback& playback, float weight, float unit, std::vector<Pose>& poses);
    std::vector<Pose> Poses() const;

    std::string _file;
    std::string _first; // plays from the start, looping
    std::vector<std::string> _looks; // "part=picture"
    float _speed = 1;
    bool _unscaledTime = false;

    Ptr<const MotionFile> _figure;
    std::vector<std::string> _pictures; // by part
    std::vector<Track> _tracks;
    float _alpha = 1;
};
