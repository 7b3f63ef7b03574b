/*
 * Turns reports of fingers, wheel and keys into calls on the nodes and components they concern.
 * The reporting functions only queue events, and `Step` handles them in order, so touch handlers
 * run inside `Step` and what they report waits for the next one. A finger is followed by `Press`,
 * `Move` and `Release`: it presses the node it came down on, may hand itself to a scroller, and
 * clicks at the end if it hasn't wandered. All of them share one `State`. Handlers may change the
 * tree, which is why nodes and components are kept as `Ref`s and checked again.
 */
#include "engine/input/Input.h"

#include "engine/input/ClickListener.h"
#include "engine/input/DragForward.h"
#include "engine/input/EventTime.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/object/ClockLead.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Interface.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace {

constexpr float kDragStart = 10; // design pixels that a finger may tremble
constexpr float kClickReach = 40; // a click may wander so far when nothing follows the finger
// Seconds after an accepted click in which the next is refused.
constexpr double kClickPause = 0.3;

struct Event {
    enum class Kind { Down, Move, Up, Cancel, Wheel, Text, Composition, Key };

    Kind kind;
    int finger = 0;
    Vec2 pixel {};
    float steps = 0;
    std::string text {};
    Input::Key key {};
    std::optional<double> time {}; // see `HappenedAt`
};

struct Finger {
    Touch touch;
    Ref<Node> hit; // what it came down on, also when that isn't listening
    std::vector<Ref<Component>> scrollers; // innermost first
    Ref<Component> scroller; // the one that has it
    // The largest distance from the start so far, so coming back doesn't turn a long drag into a
    // click.
    float farthest = 0;
};

struct State {
    std::vector<Event> events;
    std::optional<double> nextTime; // of the next event
    std::deque<Finger> fingers; // in the order in which they came down
    Input::Primary primary;
    int primaryFinger = 0;
    Vec2 primaryPixel; // where it is now; `primary` tells it from the frame after its press on
    Vec2 lastPosition;
    bool multiTouch = true;
    float pinchGap = 0;
    // At time 0 this is already 1 second ago, more than the pause, so the first click passes.
    double lastClick = -1;
    Vec2 lastClickPlace;
    Ref<Node> lastClicked;
    Ref<Component> focus;
    Handlers<float> onPinch;
    Handlers<Input::Key> onKey;
    Input::Hooks hooks;
};

State& Get()
{
    static State state;
    return state;
}

Finger* Find(int id)
{
    auto& fingers = Get().fingers;
    const auto found
        = std::find_if(fingers.begin(), fingers.end(), [=](const Finger& f) { return f.touch.finger == id; });
    return found == fingers.end() ? nullptr : &*found;
}

/// Calls `tell` for each running component of the kind on the node. They may change the tree meanwhile.
template <class T, class F> void Tell(const Ref<Node>& node, F&& tell)
{
    if (!node) {
        return;
    }
    // Gathered beforehand, since a handler may add or remove components of this node.
    std::vector<Ref<Component>> listeners;
    for (const auto& component : node->Components()) {
        if (dynamic_cast<T*>(component.get())) {
            listeners.push_back(*component);
        }
    }
    for (const Ref<Component>& listener : listeners) {
        // An earlier listener may have removed or stopped this one.
        if (listener && listener->Running()) {
            Guarded(listener->GetNode().Name(), [&] { tell(*dynamic_cast<T*>(listener.Get())); });
        }
    }
}

template <class F> void TellScroller(const Ref<Component>& scroller, F&& tell)
{
    if (scroller && scroller->Running()) {
        Guarded(scroller->GetNode().Name(), [&] { tell(*dynamic_cast<Scroller*>(scroller.Get())); });
    }
}

bool Listens(const Ref<Node>& node)
{
    const Maybe<TouchArea> area = node ? node->Get<TouchArea>() : nullptr;
    return area && area->Running() && area->Listening();
}

bool Passes(const Ref<Node>& node, std::string_view notification)
{
    const auto& filter = Get().hooks.filter;
    if (!node || !filter) {
        return true;
    }
    bool passes = false;
    Guarded("Input filter", [&] { passes = filter(*node, notification); });
    return passes;
}

/// What a drag that begins on the node may scroll, innermost first.
std::vector<Ref<Component>> ScrollersFrom(Maybe<Node> node)
{
    std::vector<Ref<Component>> scrollers;
    std::vector<const Node*> forwarded; // so that two which name each other don't go on for ever
    while (node) {
        const Maybe<DragForward> forward = node->Get<DragForward>();
        if (forward && !forward->Running()) {
            // Disabled, it ends the search; scrollers found further in still count.
            break;
        }
        // When A names B and B names A, the second visit to A finds it here, takes its scrollers
        // and climbs to its parent.
        const bool seen = std::find(forwarded.begin(), forwarded.end(), node.Get()) != forwarded.end();
        if (forward && forward->target && !seen) {
            forwarded.push_back(node.Get());
            node = *forward->target;
            continue;
        }
        for (const auto& component : node->Components()) {
            if (component->Running() && dynamic_cast<Scroller*>(component.get())) {
                scrollers.push_back(*component);
            }
        }
        node = node->Parent();
    }
    return scrollers;
}

/// The innermost that can follow the movement, tried along its longer side first.
Ref<Component> PickScroller(const std::vector<Ref<Component>>& scrollers, Vec2 travel)
{
    constexpr Vec2 kAcross { 1, 0 };
    constexpr Vec2 kUp { 0, 1 };
    const bool across = std::abs(travel.x) > std::abs(travel.y);
    for (const Vec2 axis : { across ? kAcross : kUp, across ? kUp : kAcross }) {
        // A travel of 12 across and 5 up is tried across only; 14 and 11 are tried both ways.
        // Leaving is enough because the second side is the shorter.
        if (std::abs(Vec2::Dot(travel, axis)) < kDragStart) {
            break;
        }
        for (const Ref<Component>& scroller : scrollers) {
            if (scroller && scroller->Running() && dynamic_cast<Scroller*>(scroller.Get())->CanScroll(axis)) {
                return scroller;
            }
        }
    }
    return nullptr;
}

/// False right after another click, and while clicks are blocked.
bool TakesClicks()
{
    const State& state = Get();
    const double passed = Clock::UnscaledNow() - state.lastClick; // negative after the clock was set back
    // After a click at 5.0 one at 5.2 is refused and one at 5.4 taken.
    const bool tooSoon = passed >= 0 && passed < kClickPause;
    return !tooSoon && !(state.hooks.clicksBlocked && state.hooks.clicksBlocked());
}

/// An impatient second tap on the place of the last one, while what that has opened isn't seen yet.
bool IsForFormer(const Ref<Node>& node)
{
    const State& state = Get();
    return Pictures::Instance().Waiting() && node != state.lastClicked
        && Vec2::Distance(state.lastPosition, state.lastClickPlace) <= kClickReach;
}

/// The filter isn't told of a click that then has no effect.
bool PassesClick(const Ref<Node>& node)
{
    // True doesn't mean that the click counts: a `ClickListener` asks `AcceptClick` itself and is
    // refused there, while other components on the node are still told.
    return (node->Get<ClickListener>() && !TakesClicks()) || Passes(node, "OnClick");
}

// --- one finger

void Press(const Event& event)
{
    State& state = Get();
    Finger& finger = state.fingers.emplace_back();
    Touch& touch = finger.touch;
    touch.finger = event.finger;
    touch.position = touch.start = Interface::FromScreen(event.pixel);
    const Maybe<Node> hit = Input::HitAt(touch.position);
    finger.hit = touch.over = hit.Get();
    // Before anyone hears of the press, so that a handler can take the focus anew.
    if (state.focus && finger.hit != &state.focus->GetNode()) {
        Input::SetFocus(nullptr);
    }
    finger.scrollers = ScrollersFrom(hit);
    // All of them are held, since the direction that picks one isn't known yet.
    for (const Ref<Component>& scroller : finger.scrollers) {
        TellScroller(scroller, [&](Scroller& s) { s.OnHold(touch, true); });
    }
    // Otherwise `pressed` stays empty: the finger can still scroll, but nothing is pressed,
    // dragged or clicked.
    if (Listens(finger.hit)) {
        touch.pressed = finger.hit;
        Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnPress(touch, true); });
    }
}

void FollowOver(Touch& touch)
{
    const Ref<Node> now = Input::HitAt(touch.position).Get();
    if (!touch.pressed || now == touch.over) {
        touch.over = now;
        return;
    }
    // `over` is already the new node while the old one is told that the finger left.
    const Ref<Node> before = std::exchange(touch.over, now);
    for (const auto& [node, over] : { std::pair(before, false), std::pair(now, true) }) {
        Tell<Touchable>(node, [&, over = over](Touchable& t) {
            // One of the handlers before may have removed it.
            if (touch.pressed) {
                t.OnDragOver(touch, *touch.pressed, over);
            }
        });
    }
}

void Drag(Finger& finger)
{
    Touch& touch = finger.touch;
    // Chosen once: the scroller keeps the finger when the direction changes later.
    if (!finger.scroller) {
        finger.scroller = PickScroller(finger.scrollers, touch.Travel());
        if (finger.scroller) {
            TellScroller(finger.scroller, [&](Scroller& s) { s.OnScrollStart(touch); });
            // A button then rises again while its list moves.
            Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnDragOver(touch, *touch.pressed, false); });
        }
    }
    TellScroller(finger.scroller, [&](Scroller& s) { s.OnScroll(touch); });
    Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnDrag(touch); });
}

void Move(Finger& finger, Vec2 pixel)
{
    Touch& touch = finger.touch;
    const Vec2 position = Interface::FromScreen(pixel);
    touch.movement = position - touch.position;
    if (touch.movement == Vec2 {}) {
        return;
    }
    touch.position = position;
    finger.farthest = std::max(finger.farthest, touch.Travel().Length());
    if (!touch.dragging) {
        if (finger.farthest < kDragStart) {
            return;
        }
        touch.dragging = true;
        // A first travel of 16 to the right leaves a movement of 6.
        touch.movement = touch.Travel() - touch.Travel().Normalized() * kDragStart; // else it would start with a jump
        Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnDragStart(touch); });
    }
    // Even when the filter refuses the drag, the node under the finger is kept up to date.
    FollowOver(touch);
    if (Passes(finger.hit, "OnDrag")) {
        Drag(finger);
    }
}

void Release(Finger& finger, bool cancelled)
{
    Touch& touch = finger.touch;
    touch.movement = {};
    touch.clickable = touch.clickable && !cancelled;
    // Looked up before the handlers below run, as they may change what lies there.
    const Ref<Node> over = cancelled ? nullptr : Input::HitAt(touch.position).Get();
    for (const Ref<Component>& scroller : finger.scrollers) {
        TellScroller(scroller, [&](Scroller& s) { s.OnHold(touch, false); });
    }
    // The pressed node hears of the release first, then of the drag's end; the drop follows, and a
    // click comes last.
    Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnPress(touch, false); });
    if (touch.dragging) {
        Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnDragEnd(touch); });
        if (over != touch.pressed) {
            Tell<Touchable>(over, [&](Touchable& t) {
                if (touch.pressed) {
                    t.OnDrop(touch, *touch.pressed);
                }
            });
        }
    }
    // A drag begins at 10 pixels, yet a finger that went 25 can still click unless a handler
    // called `CancelClick`. It must still be over the node, which must still be listening after
    // the calls above.
    if (touch.clickable && finger.farthest <= kClickReach && touch.pressed && over == touch.pressed
        && Listens(touch.pressed) && !IsForFormer(touch.pressed) && PassesClick(touch.pressed)) {
        Get().lastClicked = touch.pressed;
        Tell<Touchable>(touch.pressed, [&](Touchable& t) { t.OnClick(touch); });
    }
}

// --- events

void FollowPinch()
{
    State& state = Get();
    if (state.fingers.size() < 2) {
        state.pinchGap = 0;
        return;
    }
    const float gap = Vec2::Distance(state.fingers[0].touch.position, state.fingers[1].touch.position);
    // 0 stands for no earlier measure: the first gap is only stored, and from 100 to 130 the
    // handlers get 30.
    const float before = std::exchange(state.pinchGap, gap);
    if (before > 0 && gap != before) {
        state.onPinch(gap - before);
    }
}

void PlacePrimary()
{
    Get().primary.pixel = Get().primaryPixel;
    Get().primary.position = Interface::FromScreen(Get().primaryPixel);
}

void NotePrimary(const Event& event)
{
    Input::Primary& primary = Get().primary;
    // The first finger down leads until it is lifted; others that come down meanwhile are ignored
    // here.
    if (event.kind == Event::Kind::Down && !primary.held) {
        Get().primaryFinger = event.finger;
        primary.held = primary.pressed = true;
        primary.start = event.pixel;
    } else if (event.finger != Get().primaryFinger) {
        return;
    } else if (event.kind == Event::Kind::Up && primary.held) {
        primary.held = false;
        primary.released = true;
    }
    Get().primaryPixel = event.pixel;
    // Pressed at 100 and moved to 140 within one frame, it shows 100 now, and `Step` moves it to
    // 140 next time.
    if (event.kind != Event::Kind::Move || !primary.pressed) { // a press tells where the finger went down
        PlacePrimary();
    }
}

void Lift(Finger& finger, bool cancelled)
{
    // `finger` lies in the list, so it can't be erased before it is released.
    Release(finger, cancelled);
    auto& fingers = Get().fingers;
    fingers.erase(std::find_if(fingers.begin(), fingers.end(), [&](const Finger& f) { return &f == &finger; }));
    // The next pair has its own gap; measured against the old one it would look like a pinch.
    Get().pinchGap = 0; // two others may go on
    FollowPinch();
}

void HandlePointer(const Event& event)
{
    NotePrimary(event);
    Get().lastPosition = Interface::FromScreen(event.pixel);
    Finger* finger = Find(event.finger);
    if (event.kind == Event::Kind::Down) {
        if (finger) {
            Lift(*finger, true); // its release got lost
        }
        // A finger that isn't let in has no entry, so its moves and release find nothing to act
        // on.
        if (Get().multiTouch || Get().fingers.empty()) {
            Press(event);
        }
    } else if (finger) {
        Move(*finger, event.pixel);
        if (event.kind == Event::Kind::Up) {
            Lift(*finger, false);
        }
    }
    FollowPinch();
}

void HandleWheel(const Event& event)
{
    Get().lastPosition = Interface::FromScreen(event.pixel);
    const std::vector<Ref<Component>> scrollers = ScrollersFrom(Input::HitAt(Get().lastPosition));
    // As long as the drag threshold, so that `PickScroller` accepts them; upright scrolling comes
    // first.
    for (const Vec2 axis : { Vec2 { 0, kDragStart }, Vec2 { kDragStart, 0 } }) {
        if (const Ref<Component> scroller = PickScroller(scrollers, axis)) {
            TellScroller(scroller, [&](Scroller& s) { s.OnWheel(event.steps); });
            return;
        }
    }
    constexpr float kPinchPerStep = 12; // where nothing scrolls, the wheel is a mouse's two fingers
    Get().onPinch(event.steps * kPinchPerStep);
}

void HandleKeyboard(const Event& event)
{
    State& state = Get();
    auto* target = dynamic_cast<Input::FocusTarget*>(state.focus.Get());
    bool taken = false;
    if (target) {
        Guarded("Focus", [&] {
            if (event.kind == Event::Kind::Text) {
                target->OnText(event.text);
            } else if (event.kind == Event::Kind::Composition) {
                target->OnComposition(event.text);
            } else {
                taken = target->OnKey(event.key);
            }
        });
    }
    // Typed text without a focus is dropped; a key that the focus doesn't take goes to the general
    // handlers.
    if (event.kind == Event::Kind::Key && !taken) {
        state.onKey(event.key);
    }
}

// Taking it also clears it, so a time marks one event.
std::optional<double> TakeTime() { return std::exchange(Get().nextTime, std::nullopt); }

void Handle(const Event& event)
{
    switch (event.kind) {
    case Event::Kind::Down:
    case Event::Kind::Move:
    case Event::Kind::Up:
        HandlePointer(event);
        break;
    case Event::Kind::Cancel:
        Get().primary.held = false; // and not released: what was pulled isn't let go
        // This ends because handlers can only queue new fingers, not add them here.
        while (!Get().fingers.empty()) {
            Lift(Get().fingers.front(), true);
        }
        break;
    case Event::Kind::Wheel:
        HandleWheel(event);
        break;
    case Event::Kind::Text:
    case Event::Kind::Composition:
    case Event::Kind::Key:
        HandleKeyboard(event);
        break;
    }
}

}

void Input::HappenedAt(double seconds) { Get().nextTime = seconds; }

void Input::FingerDown(int finger, Vec2 pixel)
{
    Get().events.push_back({ .kind = Event::Kind::Down, .finger = finger, .pixel = pixel, .time = TakeTime() });
}

void Input::FingerMove(int finger, Vec2 pixel)
{
    auto& events = Get().events;
    // Only neighbours in the queue are merged: moves of fingers 1, 2, 1 stay three, and none slips
    // past a press or release.
    if (!events.empty() && events.back().kind == Event::Kind::Move && events.back().finger == finger) {
        events.back().pixel = pixel; // several in a frame are one movement
    } else {
        events.push_back({ Event::Kind::Move, finger, pixel });
    }
}

void Input::FingerUp(int finger, Vec2 pixel)
{
    Get().events.push_back({ .kind = Event::Kind::Up, .finger = finger, .pixel = pixel, .time = TakeTime() });
}

void Input::AllowMultiTouch(bool allow) { Get().multiTouch = allow; }
// Queued like the rest, so what was reported before still takes effect, and a handler may call
// this while fingers are being handled.
void Input::CancelFingers() { Get().events.push_back({ Event::Kind::Cancel }); }

void Input::Wheel(Vec2 pixel, float steps)
{
    Get().events.push_back({ .kind = Event::Kind::Wheel, .pixel = pixel, .steps = steps });
}

void Input::TextTyped(std::string_view text)
{
    Get().events.push_back({ .kind = Event::Kind::Text, .text = std::string(text) });
}

void Input::TextComposed(std::string_view text)
{
    Get().events.push_back({ .kind = Event::Kind::Composition, .text = std::string(text) });
}

void Input::KeyDown(Key key) { Get().events.push_back({ .kind = Event::Kind::Key, .key = key }); }

void Input::Step()
{
    // The press has been visible since the last step; now the movement that was held back shows.
    if (std::exchange(Get().primary.pressed, false)) {
        PlacePrimary();
    }
    Get().primary.released = false;
    // Emptied before the loop, since handlers may report events while it runs.
    const std::vector<Event> events = std::exchange(Get().events, {});
    Get().nextTime.reset();
    const double frame = Clock::UnscaledNow();
    for (const Event& event : events) {
        // An event of 9.95 in a frame of 10.00 gets a lead of -0.05, one without a time 0.
        Clock::SetLead(event.time.value_or(frame) - frame);
        Handle(event);
    }
    Clock::SetLead(0);
}

const Input::Primary& Input::GetPrimary() { return Get().primary; }

std::vector<int> Input::Fingers()
{
    std::vector<int> ids;
    for (const Finger& finger : Get().fingers) {
        ids.push_back(finger.touch.finger);
    }
    return ids;
}

Vec2 Input::LastPosition() { return Get().lastPosition; }
Vec2 Input::LastWorldPosition() { return Interface::Root().ToWorld(Get().lastPosition); }
Handlers<float>& Input::OnPinch() { return Get().onPinch; }
Handlers<Input::Key>& Input::OnKey() { return Get().onKey; }
Input::Hooks& Input::GetHooks() { return Get().hooks; }
Maybe<Component> Input::Focus() { return Get().focus.Get(); }

void Input::SetFocus(Component* target)
{
    // Set before either is told, so that a call from `OnFocus` finds the new state.
    const Ref<Component> before = std::exchange(Get().focus, Ref<Component>(target));
    if (before == target) {
        return;
    }
    if (auto* holder = dynamic_cast<FocusTarget*>(before.Get())) {
        Guarded("Focus", [&] { holder->OnFocus(false); });
    }
    if (auto* holder = dynamic_cast<FocusTarget*>(target)) {
        Guarded("Focus", [&] { holder->OnFocus(true); });
    }
}

bool Input::AcceptClick()
{
    if (!TakesClicks()) {
        return false;
    }
    // A success uses up the click: another within the pause is refused, so ask once for each.
    Get().lastClick = Clock::UnscaledNow();
    Get().lastClickPlace = Get().lastPosition;
    return true;
}

void Input::PlaySound(std::string_view name)
{
    const Hooks& hooks = Get().hooks;
    if (hooks.playSound && !name.empty() && (!hooks.soundsOn || hooks.soundsOn())) {
        hooks.playSound(name);
    }
}

// Queued events, fingers, handlers and hooks all go; a component with the focus isn't told that it
// lost it.
void Input::Reset() { Get() = State(); }
