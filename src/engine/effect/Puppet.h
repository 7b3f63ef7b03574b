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
    void ClearTrack(int track);
    /// Name of what a track plays; empty when it rests.
    std::string Current(int track = 0) const;

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    /// The look: "animal-{skin}" becomes "animal-shiba".
    void SetSkin(std::string_view skin) { _skin = skin; }
    /// Moves a part besides its animation, such as pupils that follow something.
    void SetOffset(std::string_view part, Vec2 offset);
    void SetFile(std::string_view name);

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnFrame() override;

private:
    struct Playback {
        Maybe<const Motion> motion;
        bool loop = false;
        float time = 0;
        float fade = 0; // seconds since it began to take over
    };
    struct Queued {
        std::string name;
        bool loop;
        float delay;
    };
    struct Track {
        Playback now;
        Playback before; // what flows out
        std::vector<Queued> next;
    };
    struct Pose {
        Vec2 offset;
        Vec2 scale { 1, 1 };
        float angle = 0;
        float alpha = 1;
        const std::string* picture = nullptr;
        bool shown = true;
    };
    void Move(Track& track, float seconds);
    std::vector<Pose> CurrentPose() const;

    std::string _file;
    std::string _skin;
    std::string _first; // animation that plays from the start
    float _speed = 1;
    bool _unscaledTime = false;

    Ptr<const MotionFile> _figure;
    std::vector<Track> _tracks;
    std::vector<Vec2> _offsets; // by part
    float _alpha = 1;
};
