#include "ui/widgets/FloatWordItem.h"

#include "engine/input/ClickListener.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"

namespace {

constexpr float kSlotHeight = 60;
constexpr float kGlance = 1; // seconds

}

void FloatWordItem::OnCreate()
{
    for (const Ref<Tween>& tween : GetNode().AllBelow<Tween>()) {
        tween->SetEnabled(false); // until it shows
    }
    GetNode().Get<TweenRotation>()->onFinished.Add(Callback<>::Of<&FloatWordItem::OnTRotateFinish>(this));
    GetNode().Get<TweenAlpha>()->onFinished.Add(Callback<>::Of<&FloatWordItem::Hide>(this));
}

void FloatWordItem::Show(std::string_view content, Vec2 position, Callback<> on_click, float duration, float Alphadelay)
{
    constexpr float kByte = 0.035f; // seconds; a Chinese letter has three bytes and takes as long as a word
    _reading = kGlance + kByte * static_cast<float>(content.size());
    UIHelp::UpdateLabelText(GetNode(), "LB_Content", content);
    FitGround();
    const Maybe<TweenAlpha> fade = GetNode().Get<TweenAlpha>();
    fade->SetEnabled(false);
    fade->SetProgress(0);
    fade->SetDuration(duration);
    fade->SetDelay(Alphadelay);

    _start = position;
    GetNode().Get<TweenPosition>()->SetEnabled(false);
    GetNode().SetPosition(position);
    GetNode().SetActive(true);
    GetNode().Get<TweenRotation>()->Restart();
    Pop(GetNode());

    ClickListener& listener = ClickListener::On(GetNode());
    GetNode().Get<TouchArea>()->SetEnabled(static_cast<bool>(on_click));
    listener.onClick.Set(Callback<Node&>(this, [this, on_click] {
        on_click();
        Hide();
    }));
}

/// The ground behind the words is as wide as they are.
void FloatWordItem::FitGround()
{
    constexpr float kRim = 72;
    const Maybe<Label> label = UIHelp::GetComponent<Label>(GetNode(), "LB_Content");
    const Maybe<Sprite> ground = UIHelp::GetComponent<Sprite>(GetNode(), "SP_Bg");
    if (label && ground) {
        ground->SetWidth(label->PrintedSize().x + kRim);
    }
}

void FloatWordItem::OnTRotateFinish() { _fade = StartOnApp(this, PlayTAlpha()); }

/// A second on whatever screen is open. A long line stays longer, but not when a tap leads to another screen: it would
/// lie on that one's buttons.
Routine FloatWordItem::PlayTAlpha()
{
    const UIFactory& screens = UIFactory::Instance();
    const double begin = Clock::UnscaledNow(); // also in a battle that runs faster
    EUIResID screen = screens.GetFinalPushEUIResID();
    const auto hold = [&] { return screens.GetFinalPushEUIResID() == screen ? _reading : kGlance; };
    for (bool tapped = false; Clock::UnscaledNow() < begin + hold();) {
        co_await NextFrame();
        tapped |= Input::GetPrimary().pressed;
        screen = tapped ? screen : screens.GetFinalPushEUIResID();
    }
    GetNode().Get<TweenAlpha>()->PlayForward();
}

void FloatWordItem::PlayTPositon(int idx)
{
    const Maybe<TweenPosition> push = GetNode().Get<TweenPosition>();
    push->to = _start + Vec2 { 0, kSlotHeight * static_cast<float>(idx) };
    push->from = push->to - Vec2 { 0, kSlotHeight };
    push->Restart();
}

void FloatWordItem::Hide()
{
    _fade.Stop();
    GetNode().SetActive(false);
    if (const Maybe<FloatWord> lines = GetNode().GetAbove<FloatWord>()) {
        lines->RecyleFloatWord(*this);
    }
}
