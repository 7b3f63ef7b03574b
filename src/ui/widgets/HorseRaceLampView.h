#pragma once

#include "engine/effect/Animator.h"
#include "engine/widget/Label.h"

#include <deque>

/// The strip on which announcements pass by, one after the other, while the player is in the main scene. It hides when
/// none is left.
class HorseRaceLampView : public Component {
public:
    enum class AnimationType { Default, Animation, ALL }; // the text slides, an animation runs, or both

    /// After `delayTime` seconds, behind those that wait.
    void ReceiveMsg(std::string_view msg, float delayTime = 0) { Add(msg, delayTime, false); }
    /// Before them.
    void InsertMsg(std::string_view msg, float delayTime = 0) { Add(msg, delayTime, true); }

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnFrame() override;

private:
    void Add(std::string_view msg, float delayTime, bool first);
    void Queue(std::string_view msg, bool first);
    Routine QueueLater(std::string msg, float delayTime, bool first);
    void Show(std::string_view msg);
    void EndMessage();
    void Hide();
    void SetStripActive(bool active);
    Vec2 SlideTarget() const;

    AnimationType Type = AnimationType::Default;
    Ref<Animator> MovingAnimator;
    Ref<Animator> EndAnimator;
    int MsgMaxCount = 10;
    float duration = 2; // seconds for which a message shows; the slide takes half of it
    Vec2 StartPos;
    Ref<Label> _label; // else the first below
    bool IsVertical = false;

    std::deque<std::string> _queue;
    bool isMoving = false;
    float _rest = 0; // seconds of the present message
};
