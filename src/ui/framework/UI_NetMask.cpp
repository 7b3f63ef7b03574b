/*
 * Sorts the touches that meet the cover. Its hit check steps aside when the next hit beneath may
 * be touched; other presses go to TakePress, which adds a tap to the button's CountsTaps, if it
 * has one, and moves the waiting sign on. CountsTaps later replays those taps as clicks.
 */
#include "ui/framework/UI_NetMask.h"

#include "engine/controls/InputField.h"
#include "engine/effect/Animator.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/widget/Interface.h"
#include "ui/framework/UIFactory.h"

namespace {

bool MayBeTouched(Node& node) { return node.Get<OnlyShows>() || node.Get<InputField>(); }

/// What a touch would reach without the cover.
Maybe<Node> Below(Node& cover, Vec2 place)
{
    const std::vector<Ref<Node>> hits = Input::HitsAt(place);
    const auto own = std::ranges::find(hits, Ref<Node>(cover));
    return own == hits.end() || own + 1 == hits.end() ? nullptr : (own + 1)->Get();
}

}

void CountsTaps::Add(Vec2 place)
{
    ++_waiting;
    _place = place;
}

void CountsTaps::OnFrame()
{
    // One tap is replayed per frame and none while the mask is up, so a click that raises the mask
    // holds back the rest.
    if (_waiting == 0 || UIFactory::Instance().NetMask->Active()) {
        return;
    }
    --_waiting;
    if (Input::HitAt(_place) == Maybe<Node>(GetNode())) {
        ClickListener::On(GetNode()).onClick(GetNode());
    } else {
        _waiting = 0; // something has opened over it
    }
}

void UI_NetMask::OnCreate()
{
    Node& cover = *GetNode().Find("an_center/SP_Cover");
    ClickListener::On(cover).onPress.Set(Callback<Node&, bool>::Of<&UI_NetMask::TakePress>(this));
    cover.Get<TouchArea>()->SetHitCheck(this, [own = Ref<Node>(cover)](Vec2 world) {
        const Maybe<Node> below = Below(*own, Interface::Root().ToLocal(world));
        // True keeps the touch on the cover, also when nothing lies beneath.
        return !below || !MayBeTouched(*below);
    });
}

void UI_NetMask::TakePress(Node& cover, bool down)
{
    constexpr float kSoonShown = 0.5f; // of the sign's motion
    if (!down) {
        return;
    }
    const Maybe<Node> button = Below(cover, Input::LastPosition());
    if (const Maybe<CountsTaps> taps = button ? button->Get<CountsTaps>() : nullptr; taps && Input::AcceptClick()) {
        taps->Add(Input::LastPosition());
    }
    Animator& sign = *GetNode().Find("an_center/SP_Waits")->Get<Animator>();
    // Jumps ahead but not back: a sign at 0.2 goes to 0.5, one at 0.8 stays there.
    sign.Play("late", std::max(kSoonShown, sign.NormalizedTime()));
}
