#pragma once

#include "ui/widgets/FloatDamage.h"

class Label;
class TweenAlpha;
class TweenPosition;
class TweenScale;

/// One number. Once it has faded it waits out of sight for its next use.
class FloatDamageItem : public Component {
public:
    /// Shows it at `place`, or on a field object that it then follows.
    void Show(int nDamage, EFloatDamageType Etype, Maybe<Node> follow, Vec2 place, float x, float y);
    /// Goes on with its target, to a place near it that nothing has taken yet; then that is taken, too.
    void Follow(std::vector<Rect>& taken);
    void SetFontSize(float coe);
    void SetFontColor(Color colUp, Color colDown);
    void PlayTAlpha();
    EFloatDamageType Type() const { return type; }

    void OnCreate() override;

private:
    Rect Place(std::vector<Rect> taken) const;
    void Hide();
    void SetText(const std::string& text);
    void TweenReset();

    int defautFontSize = 60;
    Ref<Label> mLabel;
    Ref<TweenAlpha> mTAlpha; // the fade
    Ref<TweenPosition> mTPositionX; // the drift
    Ref<TweenPosition> mTPositionY; // the rise
    Ref<TweenScale> mTweenscale;
    EFloatDamageType type = EFloatDamageType::normal;
    Ref<Node> target;
    Vec2 _wish; // from there to where it would like to be
    Vec2 _way; // from there to its place
};
