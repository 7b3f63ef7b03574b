/*
 * Collects messages in a queue and plays them one at a time on a single label. Queue wakes the
 * strip; OnFrame counts down the present message, ends it, and in the same frame starts another or
 * hides the strip. Outside the main scene nothing is taken in and whatever waits is dropped.
 */
#include "ui/widgets/HorseRaceLampView.h"

#include "engine/controls/ScrollView.h"
#include "engine/object/Clock.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Tween.h"
#include "util/Shortcuts.h"

namespace {

constexpr std::string_view kTypeNames[] = { "default", "animation", "all" };

}

void HorseRaceLampView::Describe(Settings& settings)
{
    settings("Type", Type, kTypeNames);
    settings("MovingAnimator", MovingAnimator);
    settings("EndAnimator", EndAnimator);
    settings("MsgMaxCount", MsgMaxCount);
    settings("duration", duration);
    settings("StartPos", StartPos);
    settings("prefab", _label);
    settings("IsVertical", IsVertical);
}

void HorseRaceLampView::OnCreate()
{
    if (!_label) {
        _label = GetNode().GetBelow<Label>().Get();
    }
    if (_label) {
        _label->GetNode().SetActive(false);
    } else {
        Log::Error("prefab is null");
    }
}

void HorseRaceLampView::Add(std::string_view msg, float delayTime, bool first)
{
    if (delayTime > 0) {
        StartOnApp(this, QueueLater(std::string(msg), delayTime, first)); // the strip may hide meanwhile
    } else {
        Queue(msg, first);
    }
}

Routine HorseRaceLampView::QueueLater(std::string msg, float delayTime, bool first)
{
    co_await Seconds(delayTime);
    Queue(msg, first);
}

void HorseRaceLampView::Queue(std::string_view msg, bool first)
{
    // Tested after the delay, so a message is also dropped if the player has left the main scene
    // by then.
    if (!Util::IsMainScene()) {
        return;
    }
    SetStripActive(true);
    // Only waiting messages count, not the one that shows; when the queue is full a new one is
    // dropped.
    if (static_cast<int>(_queue.size()) < MsgMaxCount) {
        _queue.emplace(first ? _queue.begin() : _queue.end(), msg);
    }
}

void HorseRaceLampView::SetStripActive(bool active)
{
    GetNode().SetActive(active);
    if (const auto parent = GetNode().Parent()) {
        parent->SetActive(active);
    }
}

void HorseRaceLampView::OnFrame()
{
    if (!Util::IsMainScene()) {
        _queue.clear();
        // Makes the present message end in this very frame.
        _rest = 0;
    }
    if (isMoving && (_rest -= Clock::Delta()) > 0) {
        return;
    }
    if (isMoving) {
        EndMessage();
    }
    if (_queue.empty()) {
        Hide();
    } else if (_label) { // the newest first
        Show(_queue.back());
        _queue.pop_back();
    }
}

Vec2 HorseRaceLampView::SlideTarget() const
{
    const auto view = GetNode().Get<ScrollView>();
    if (!view) {
        return StartPos;
    }
    const Rect window = view->Window();
    const Rect text = Bounds::Of(*_label, GetNode());
    // Slides until the text has just left the window: with the window's left edge at -300 and the
    // text's right end at 200 it goes 500 to the left. The minimum with 0 prevents a move the
    // other way.
    return StartPos
        + (IsVertical ? Vec2 { 0, std::min(0.f, window.min.y - text.max.y) }
                      : Vec2 { std::min(0.f, window.min.x - text.max.x), 0 });
}

void HorseRaceLampView::Show(std::string_view msg)
{
    isMoving = true;
    // With a duration of 2 a text that only slides is gone after 1 second, when its slide ends;
    // the other types stay for 2.
    _rest = Type == AnimationType::Default ? duration / 2 : duration;
    Node& label = _label->GetNode();
    label.SetActive(true);
    // SlideTarget measures the label where it stands, so it has to be back at its start, with the
    // new text, before the tween is made.
    label.SetPosition(StartPos);
    _label->SetText(Text::Replace(msg, "[B3906B]", ""));
    _label->PrintedSize(); // lays it out, for the way it has to go
    if (Type != AnimationType::Animation) {
        BeginTween<TweenPosition>(label, duration / 2, SlideTarget());
    }
    if (Type != AnimationType::Default && MovingAnimator) {
        MovingAnimator->SetTrigger("play");
    }
}

void HorseRaceLampView::EndMessage()
{
    isMoving = false;
    _label->GetNode().SetActive(false);
}

void HorseRaceLampView::Hide()
{
    if (Type != AnimationType::Default && EndAnimator) {
        EndAnimator->SetTrigger("play");
    }
    SetStripActive(false);
}
