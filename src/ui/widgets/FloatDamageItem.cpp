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

/// Where a number can be read. Below the others it would lie on what was hit: only when there is no room beside them.
Rect Readable(Rect place, const std::vector<Rect>& taken)
{
    const Rect display = Rect::Around({}, Interface::Size());
    const Vec2 down { 0, std::max(0.f, place.max.y - display.max.y) };
    place = { place.min - down, place.max - down };
    const Rect within = display.With(place.min).With(place.max); // it may stand at the edge
    const std::optional<Rect> above = FreePlace(place, taken, { { within.min.x, place.min.y }, within.max });
    return above ? *above : FreePlace(place, taken, within).value_or(place);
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
    const std::vector<Ref<TweenPosition>> moves = GetNode().AllBelow<TweenPosition>();
    mTPositionX = !moves.empty() ? moves[0] : Ref<TweenPosition>();
    mTPositionY = moves.size() > 1 ? moves[1] : Ref<TweenPosition>();
    if (mTAlpha) {
        mTAlpha->onFinished.Add(Callback<>::Of<&FloatDamageItem::Hide>(this));
    }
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

void FloatDamageItem::Follow(std::vector<Rect>& taken)
{
    constexpr Vec2 kGap { 40, 0 }; // side by side, 25 and 14 would read 2514
    constexpr float kSpeed = 2000; // at which it gives way
    if (target) {
        GetNode().SetWorldPosition(OnScreen(target->WorldPosition()));
    }
    if (!mLabel || !mTPositionX || !mTPositionY) {
        return;
    }
    const Vec2 from = GetNode().Position();
    taken.push_back(Readable(Rect::Around(from + _way, mLabel->PrintedSize() + kGap), taken));
    _way = taken.back().Center() - from;
    const Vec2 shown { mTPositionX->to.x, mTPositionY->to.y }, rest = _way - shown;
    const Vec2 next = shown + rest.Normalized() * std::min(rest.Length(), kSpeed * Clock::UnscaledDelta());
    mTPositionX->to.x = next.x;
    mTPositionY->to.y = next.y;
}

void FloatDamageItem::Show(int nDamage, EFloatDamageType Etype, Maybe<Node> follow, Vec2 place, float x, float y)
{
    type = Etype;
    target = follow.Get();
    _way = { x, y };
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
    if (type == EFloatDamageType::money_add) {
        ShowCoin(GetNode(), false);
    }
}
