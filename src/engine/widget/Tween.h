#pragma once

#include "engine/object/Curve.h"
#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

#include <vector>

/// The base of all animations that lead a value from one end to the other. A tween runs while it is enabled and
/// disables itself at its end; one that a template has enabled plays at the start. Time is unscaled unless told
/// otherwise.
class Tween : public Component {
public:
    enum class Ease { Linear, In, Out, InOut, BounceIn, BounceOut, Back, Keyed };
    enum class Style { Once, Loop, PingPong };

    float Duration() const { return _duration; }
    void SetDuration(float seconds) { _duration = seconds; }
    float Delay() const { return _delay; }
    void SetDelay(float seconds) { _delay = seconds; }
    void SetEase(Ease ease) { _ease = ease; }
    void SetCurve(Curve curve); // eases by keys from (0, 0) to (1, 1)
    void SetStyle(Style style) { _style = style; }
    void SetScaledTime(bool scaled) { _scaledTime = scaled; }
    /// Screens play the tweens of one number together.
    int Number() const { return _number; }
    void SetNumber(int number) { _number = number; }

    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayBackward() { Play(false); }
    void Toggle() { Play(!_forward); }
    /// Shows the end from which it plays; a running tween goes on from there, its delay included.
    void ResetToStart();
    /// From the first end forward.
    void Restart();
    /// To the end now; the handlers run.
    void Finish();
    bool Forward() const { return _forward; }
    /// 0 at the first end, 1 at the other, before easing.
    float Progress() const { return _progress; }
    void SetProgress(float progress);
    /// What the easing makes of a progress.
    float Eased(float progress) const;

    Handlers<> onFinished;

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnFrame() override;
    void OnDisable() override { _started = false; }

protected:
    /// `amount` is 0 at one end and 1 at the other; some easings leave that range on the way.
    virtual void Apply(float amount) = 0;

private:
    void Advance(float share);

    float _duration = 0.25f;
    float _delay = 0;
    Ease _ease = Ease::Linear;
    Style _style = Style::Once;
    bool _scaledTime = false;
    int _number = 0;
    std::vector<float> _keys;
    Curve _curve;

    float _progress = 0;
    bool _forward = true;
    bool _started = false;
    float _waited = 0;
};

/// A tween between two values of one kind.
template <class T> class TweenOf : public Tween {
public:
    T from {};
    T to {};

    virtual T Value() const = 0;
    virtual void SetValue(T value) = 0;

    void Describe(Settings& settings) override
    {
        Tween::Describe(settings);
        settings("from", from);
        settings("to", to);
    }

protected:
    void Apply(float amount) override { SetValue(Mix(from, to, amount)); }

private:
    static float Mix(float a, float b, float amount) { return a + (b - a) * amount; }
    static Vec2 Mix(Vec2 a, Vec2 b, float amount) { return a + (b - a) * amount; }
    static Color Mix(Color a, Color b, float amount) { return Color::Lerp(a, b, amount); }
};

class TweenScale : public TweenOf<Vec2> {
public:
    TweenScale() { from = to = { 1, 1 }; }
    Vec2 Value() const override { return GetNode().Scale(); }
    void SetValue(Vec2 value) override { GetNode().SetScale(value); }
};

class TweenPosition : public TweenOf<Vec2> {
public:
    Vec2 Value() const override { return GetNode().Position(); }
    void SetValue(Vec2 value) override { GetNode().SetPosition(value); }
};

class TweenRotation : public TweenOf<float> {
public:
    float Value() const override { return GetNode().Angle(); }
    void SetValue(float degrees) override { GetNode().SetAngle(degrees); }
};

/// Of the node's depth group, else of its widget, else of the first widget below.
class TweenAlpha : public TweenOf<float> {
public:
    TweenAlpha() { from = to = 1; }
    float Value() const override;
    void SetValue(float value) override;
};

class TweenColor : public TweenOf<Color> {
public:
    Color Value() const override;
    void SetValue(Color value) override;
};

/// Leads the node's value from what it is now to `to`; the tween is added when missing.
template <class K, class T> K& BeginTween(Node& node, float duration, T to)
{
    K& tween = node.GetOrAdd<K>();
    tween.SetDuration(duration);
    tween.from = tween.Value();
    tween.to = to;
    tween.Restart();
    return tween;
}

/// Every tween on and below the node, from its start forward. Those on inactive nodes play when they appear.
void RestartTweensBelow(Node& node, bool withInactive = true);

/// Lets a node appear: it grows from four fifths, a little beyond its size and back, in a quarter of a second.
void Pop(Node& node);
