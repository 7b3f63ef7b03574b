/*
 * Leads a progress between 0 and 1 and hands its eased amount to Apply, which the kinds turn into
 * a scale, color or other value. OnFrame makes a share of the duration from the elapsed time, and
 * Advance adds it in the current direction and lets the style decide what happens at an end. Being
 * enabled is what keeps a tween running: Play enables it, Finish disables it.
 */
#include "engine/widget/Tween.h"

#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/widget/DepthGroup.h"

namespace {

constexpr std::string_view kEases[] = { "linear", "in", "out", "in-out", "bounce-in", "bounce-out", "back", "keyed" };
constexpr std::string_view kStyles[] = { "once", "loop", "ping-pong" };

/// A ball that falls on 1 and jumps three times.
float Bounce(float t)
{
    constexpr float kSpan = 2.75f;
    constexpr struct {
        float end, middle, height;
    } kJumps[] = { { 1, 0, 0 }, { 2, 1.5f, 0.75f }, { 2.5f, 2.25f, 0.9375f }, { kSpan, 2.625f, 0.984375f } };
    // Each piece is a parabola with its lowest point at `middle`. For t = 0.5, 1.375 falls in the
    // second, giving 0.0156 + 0.75, about 0.766.
    for (const auto& jump : kJumps) {
        if (t * kSpan < jump.end) {
            const float x = t - jump.middle / kSpan;
            return kSpan * kSpan * x * x + jump.height;
        }
    }
    return 1;
}

}

void Tween::Describe(Settings& settings)
{
    settings("duration", _duration);
    settings("delay", _delay);
    settings("ease", _ease, kEases);
    settings("style", _style, kStyles);
    settings("scaledTime", _scaledTime);
    settings("number", _number);
    settings("keys", _keys);
}

void Tween::OnSettings()
{
    // Keys win over a named ease, since SetCurve switches to Keyed.
    if (!_keys.empty()) {
        SetCurve(Curve::FromNumbers(_keys));
    }
}

void Tween::SetCurve(Curve curve)
{
    _curve = std::move(curve);
    _ease = Ease::Keyed;
}

float Tween::Eased(float t) const
{
    const float left = 1 - t;
    switch (_ease) {
    case Ease::Linear:
        return t;
    case Ease::In:
        return t * t;
    case Ease::Out:
        return 1 - left * left;
    case Ease::InOut:
        return t * t * (3 - 2 * t);
    case Ease::BounceIn:
        return 1 - Bounce(left);
    case Ease::BounceOut:
        return Bounce(t);
    case Ease::Back:
        // Passes 1 on the way and returns: t = 0.5 gives 1.0875.
        return 1 - left * left * (2.7f * left - 1.7f);
    case Ease::Keyed:
        return _curve.Evaluate(t);
    }
    return t;
}

void Tween::Play(bool forward)
{
    // Progress stays, so a change of direction midway turns back from there.
    _forward = forward;
    SetEnabled(true);
}

void Tween::ResetToStart()
{
    _started = false;
    SetProgress(_forward ? 0 : 1);
}

void Tween::Restart()
{
    // Set first, because ResetToStart picks the end by direction.
    _forward = true;
    ResetToStart();
    Play(true);
}

void Tween::SetProgress(float progress)
{
    _progress = std::clamp(progress, 0.f, 1.f);
    Apply(Eased(_progress));
}

void Tween::Finish()
{
    SetProgress(_forward ? 1 : 0);
    SetEnabled(false); // first: a handler may play it again
    onFinished();
}

void Tween::OnFrame()
{
    if (!_started) { // its first frame shows the start, however long the frame before took
        _started = true;
        _waited = 0;
        Apply(Eased(_progress));
        return;
    }
    if (Pictures::Instance().Waiting()) {
        return; // nobody would see it move
    }
    float seconds = _scaledTime ? Clock::Delta() : Clock::UnscaledDelta();
    if (_waited < _delay) {
        _waited += seconds;
        // Only time beyond the delay moves the tween: 0.09 waited plus 0.03 with a delay of 0.1
        // leaves 0.02.
        seconds = _waited - _delay;
        if (seconds < 0) {
            return;
        }
    }
    Advance(_duration > 0 ? seconds / _duration : 1);
}

void Tween::Advance(float share)
{
    const float progress = _progress + (_forward ? share : -share);
    // A frame without time must not count as reaching an end, or a tween standing at 0 would
    // finish at once.
    if (share <= 0 || (progress > 0 && progress < 1)) {
        SetProgress(progress);
    } else if (_style == Style::Once) {
        Finish();
    } else if (_style == Style::Loop) {
        // Keeps the excess: 1.2 goes on at 0.2, and backward -0.2 at 0.8.
        SetProgress(progress - std::floor(progress));
    } else {
        // Unfolded, it runs from 0 to 1 and back to 2 for ever.
        const float way = std::fmod((_forward ? _progress : 2 - _progress) + share, 2.f);
        // From 0.9 forward, a share of 0.3 gives 1.2, so it now runs backward at 0.8.
        _forward = way < 1;
        SetProgress(_forward ? way : 2 - way);
    }
}

// --- kinds

namespace {

Maybe<Widget> WidgetOf(const Node& node)
{
    const Maybe<Widget> own = node.Get<Widget>();
    return own ? own : node.GetBelow<Widget>();
}

}

float TweenAlpha::Value() const
{
    if (const Maybe<DepthGroup> group = GetNode().Get<DepthGroup>()) {
        return group->Alpha();
    }
    const Maybe<Widget> widget = WidgetOf(GetNode());
    return widget ? widget->Alpha() : 1;
}

void TweenAlpha::SetValue(float value)
{
    // Same order of choice as in Value, so that BeginTween starts from the value it will change.
    if (const Maybe<DepthGroup> group = GetNode().Get<DepthGroup>()) {
        group->SetAlpha(value);
    } else if (const Maybe<Widget> widget = WidgetOf(GetNode())) {
        widget->SetAlpha(value);
    }
}

Color TweenColor::Value() const
{
    const Maybe<Widget> widget = WidgetOf(GetNode());
    return widget ? widget->GetColor() : Color();
}

void TweenColor::SetValue(Color value)
{
    if (const Maybe<Widget> widget = WidgetOf(GetNode())) {
        widget->SetColor(value);
    }
}

void RestartTweensBelow(Node& node, bool withInactive)
{
    for (const Ref<Tween>& tween : node.AllBelow<Tween>(withInactive)) {
        tween->Restart();
    }
}

void Pop(Node& node)
{
    // The middle key overshoots: 0.8 + 0.2 * 1.4 is 1.08 of the size.
    static const Curve kCurve { { 0, 0, 5, 5 }, { 0.5f, 1.4f }, { 1, 1 } };
    const Maybe<TweenScale> playing = node.Get<TweenScale>();
    // During a running scale tween the current scale is only a stage; taking its target keeps
    // repeated pops from changing the node's final size.
    const Vec2 size = playing && playing->Enabled() ? playing->to : node.Scale();
    TweenScale& tween = node.GetOrAdd<TweenScale>();
    tween.from = size * 0.8f;
    tween.to = size;
    tween.SetDuration(0.25f);
    tween.SetCurve(kCurve);
    tween.Restart();
}
