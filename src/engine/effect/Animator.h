#pragma once

#include "engine/effect/Motion.h"
#include "engine/object/Node.h"

/// Plays motions on the nodes below its own: by name, or by a trigger. Moving, turning and scaling start from where a
/// node rests, so one motion serves many nodes. The last pose of a motion stays until another one plays.
class Animator : public Component {
public:
    struct Clip {
        std::string name;
        float length;
        bool loop;
    };

    /// Of its file, in the file's order.
    std::vector<Clip> Clips() const;
    /// From `normalizedTime` (0 to 1) of its length on. False when there is no clip of that name.
    bool Play(std::string_view clip, float normalizedTime = 0);
    /// Plays what the template names for the trigger ("open=BoxOpen"), else the clip of the trigger's own name.
    void SetTrigger(std::string_view trigger);
    void Stop() { _playing = false; }

    bool Playing() const { return _playing; }
    /// The clip played last; empty before the first.
    std::string Current() const { return _motion ? _motion->name : std::string(); }
    float Length() const { return _motion ? _motion->length : 0; } // of the current clip
    bool Loops() const { return _motion && _motion->loop; }
    /// How often the clip went through: 1.5 is the middle of a second round; a clip that doesn't loop stays at 1.
    float NormalizedTime() const;
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    void SetUnscaledTime(bool unscaled) { _unscaledTime = unscaled; }
    /// Moves it on now, besides its own frame steps.
    void Advance(float seconds);
    /// Another file of content/animations.
    void SetFile(std::string_view name);

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    /// One value of a node that motions change. Whatever others set it to is its new rest.
    struct Moved {
        Ref<Node> node;
        MotionValue value;
        float rest;
        float shown; // as last set here
    };
    void Bind();
    void Pose();

    std::string _file;
    std::string _first; // clip to play when enabled
    std::vector<std::string> _triggers; // "trigger=clip"
    float _speed = 1;
    bool _unscaledTime = false;

    Ptr<const MotionFile> _motions;
    Maybe<const Motion> _motion; // the current one, inside `_motions`
    double _time = 0; // a loop may play for days
    bool _playing = false;
    std::vector<Moved> _moved; // by any motion so far
    std::vector<size_t> _places; // in there, by the current motion's channels
};
