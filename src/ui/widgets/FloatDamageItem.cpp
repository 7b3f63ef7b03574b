/*
 * Runs a single floating number from its start to its return to the free ones. Show places it at
 * its target and restarts its tweens: two for the drift, one for the fade and one for the size.
 * While it is up, Follow keeps it at the target and bends the drift's ends towards a free place
 * that Place has chosen. The end of the fade calls Hide, which gives the item back and resets it
 * for its next use.
 */
#include "ui/widgets/FloatDamageItem.h"

#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/widget/GradientLabel.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "ui/widgets/FreePlace.h"

namespace {

constexpr std::string_view kCoin = "offset_x/offset_y/Sprite";
constexpr Vec2 kOutOfSight { 10000, 0 };

Vec2 OnScreen(Vec2 world)
{
    const Maybe<Camera> camera = Camera::Main();
    return camera ? Interface::FromScreen(camera->ToScreen(world)) : world;
}

void ShowCoin(const Node& node, bool shown)
{
    const Maybe<Node> coin = node.Find(kCoin);
    if (const Maybe<Sprite> sprite = coin ? coin->Get<Sprite>() : nullptr) {
        sprite->SetEnabled(shown);
    }
}

}

void FloatDamageItem::OnCreate()
{
    mLabel = GetNode().GetBelow<Label>().Get();
    mTAlpha = GetNode().Get<TweenAlpha>().Get();
    mTweenscale = GetNode().Get<TweenScale>().Get();
    // The order in the tree counts: the first position tween found drives the sideways drift, the
    // second the rise.
    const std::vector<Ref<TweenPosition>> moves = GetNode().AllBelow<TweenPosition>();
    mTPositionX = !moves.empty() ? moves[0] : Ref<TweenPosition>();
    mTPositionY = moves.size() > 1 ? moves[1] : Ref<TweenPosition>();
    if (mTAlpha) {
        mTAlpha->onFinished.Add(Callback<>::Of<&FloatDamageItem::Hide>(this));
    }
    // Kept as the base for every later size, so that an item used again doesn't grow or shrink
    // from its last one.
    defautFontSize = mLabel ? mLabel->FontSize() : defautFontSize;
}

void FloatDamageItem::SetFontSize(float coe)
{
    if (mLabel) {
        mLabel->SetFontSize(ToInt(static_cast<float>(defautFontSize) * coe));
    }
}

void FloatDamageItem::SetFontColor(Color colUp, Color colDown)
{
    if (const Maybe<GradientLabel> label = GetNode().GetBelow<GradientLabel>()) {
        label->SetGradient(colUp, colDown);
    }
}

void FloatDamageItem::SetText(const std::string& text)
{
    const bool isPicture = type == EFloatDamageType::x2 || type == EFloatDamageType::limitAttack
        || type == EFloatDamageType::limitTrundle;
    if (mLabel && !isPicture) {
        mLabel->SetText(text);
    }
}

/// The nearest free one to where it is, so that it moves little, unless that leads it astray.
Rect FloatDamageItem::Place(std::vector<Rect> taken) const
{
    constexpr Vec2 kDigits { 1, 0.8f }; // of a line, what they fill
    constexpr Vec2 kGap { 40, 0 }; // side by side, 25 and 14 would read 2514
    constexpr Vec2 kHit { 80, 80 }; // of what was hit, this much stays free
    constexpr float kAstray = 130, kWorthIt = 70; // by less it would swing to and fro
    const Rect display = Rect::Around({}, Interface::Size());
    const Vec2 hit = GetNode().Position(), near = hit + _wish * 0.75f, size = mLabel->PrintedSize() * kDigits + kGap;
    // `taken` is a copy, so the spot kept free around the hit binds this number alone and not
    // those after it.
    taken.push_back(Rect::Around(hit, kHit));
    if (!display.Overlaps(taken.back())) {
        return Rect::Around(hit + _wish, size);
    }
    const auto nearest = [&](Vec2 place) {
        // The centre is held low enough for the top edge to stay on the display: with a height of
        // 720 and a box of 40, y is at most 340.
        const Rect box = Rect::Around({ place.x, std::min(place.y, (display.Size() - size).y / 2) }, size);
        return FreePlace(box, taken, display.With(box.min).With(box.max)).value_or(box); // it may stand at the edge
    };
    const auto detour = [&](const Rect& place) { return Vec2::Distance(place.Center(), near); };
    // The search starts from the place chosen last time, which keeps the number steady from frame
    // to frame.
    const Rect next = nearest(hit + _way);
    if (detour(next) < kAstray) {
        return next;
    }
    const Rect best = nearest(near);
    // A switch has to gain more than 70: at a detour of 150, a place with 90 isn't taken (160),
    // one with 60 is (130).
    return detour(best) + kWorthIt < detour(next) ? best : next;
}

void FloatDamageItem::Follow(std::vector<Rect>& taken)
{
    constexpr float kSpeed = 2000; // at which it gives way
    if (target) {
        GetNode().SetWorldPosition(OnScreen(target->WorldPosition()));
    }
    if (!mLabel || !mTPositionX || !mTPositionY) {
        return;
    }
    taken.push_back(Place(taken));
    // The way is counted from the node, which has just moved to its target, so this has to come
    // after the new position is set.
    _way = taken.back().Center() - GetNode().Position();
    const Vec2 shown { mTPositionX->to.x, mTPositionY->to.y }, rest = _way - shown;
    // Only the tweens' ends are shifted, by at most 2000 a second, so a running drift goes on
    // without a jump. A frame of 0.016 seconds allows 32 pixels.
    const Vec2 next = shown + rest.Normalized() * std::min(rest.Length(), kSpeed * Clock::UnscaledDelta());
    mTPositionX->to.x = next.x;
    mTPositionY->to.y = next.y;
}

void FloatDamageItem::Show(int nDamage, EFloatDamageType Etype, Maybe<Node> follow, Vec2 place, float x, float y)
{
    // The type comes first, because SetText leaves the label alone for the types shown as
    // pictures.
    type = Etype;
    target = follow.Get();
    _wish = _way = { x, y };
    SetText(ToText(nDamage));
    GetNode().SetWorldPosition(OnScreen(follow ? follow->WorldPosition() : place));
    const auto move = [](const Ref<TweenPosition>& tween, Vec2 way) {
        if (tween) {
            tween->to = way;
            tween->Restart();
        }
    };
    move(mTPositionX, { x, 0 });
    move(mTPositionY, { 0, y });
    PlayTAlpha();
    if (mTweenscale) {
        mTweenscale->Restart();
    }
    if (type == EFloatDamageType::money_add) {
        ShowCoin(GetNode(), true);
    }
}

void FloatDamageItem::PlayTAlpha()
{
    if (mTAlpha) {
        mTAlpha->Restart();
    }
}

void FloatDamageItem::Hide()
{
    SetText("");
    FloatDamage::RecyleFloatWord(*this);
    TweenReset();
    target = nullptr;
    // The node stays active and is merely put far aside; the next Show brings it back.
    GetNode().SetPosition(kOutOfSight);
}

void FloatDamageItem::TweenReset()
{
    for (const Ref<TweenPosition>& tween : { mTPositionX, mTPositionY }) {
        if (tween) {
            tween->from = {};
            tween->to = {};
            tween->ResetToStart();
        }
    }
    if (mTAlpha) {
        mTAlpha->ResetToStart();
    }
    if (mTweenscale) {
        mTweenscale->ResetToStart();
    }
    // Show lights the coin for this type, so it is put out here; `type` must still be the one that
    // was shown.
    if (type == EFloatDamageType::money_add) {
        ShowCoin(GetNode(), false);
    }
}
