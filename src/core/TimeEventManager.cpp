/*
 * Drives timers from the frame clock. Each frame advances the live timers, which run their tick
 * handlers, then their end handlers once the trigger time is passed, and mark themselves deleted;
 * the list drops marked timers at the start of the next frame. Initialising clears the list and
 * starts one endless timer, whose tick sends the once-a-second event to the rest of the program.
 */
#include "core/TimeEventManager.h"

#include "base/Log.h"
#include "core/EventManager.h"
#include "engine/object/Clock.h"

#include <limits>

TimedEvent::TimedEvent(int id, float triggerTime, EventHandler endHandler, EventHandler tickHandler)
    : f_TriggerTime(triggerTime)
    , n_EventId(id)
{
    if (tickHandler) {
        AddTick(std::move(tickHandler));
    }
    if (endHandler) {
        AddEnd(std::move(endHandler));
    }
}

// Keeps the trigger time and the deletion mark, so a timer that has ended isn't revived by it.
void TimedEvent::Restart()
{
    b_Tricking = true;
    f_CurTime = 0;
    f_LastTime = 0;
}

void TimedEvent::Run(const std::vector<EventHandler>& handlers)
{
    // Walks a copy, since a handler gets the timer and may add handlers to it.
    for (const EventHandler& handler : std::vector(handlers)) {
        Guarded("Timer", [&] { handler(*this); });
    }
}

void TimedEvent::Update(float delta)
{
    f_CurTime += delta;
    // A long frame that passes several seconds ticks once.
    if (CurrentTime() > f_LastTime) {
        Run(tick);
    }
    // Tested after the ticks, so a tick handler that restarts the timer or raises its trigger time
    // still puts off the end in this frame.
    if (f_CurTime > f_TriggerTime) {
        b_Tricking = false;
        b_IsMarkedDeleted = true; // before the handlers: a timer never survives its end, whatever they do
        Run(end);
    }
    // Going from 0.9 to 3.2 ticks once and stores 3, so the next tick comes at 4. The time is read
    // anew because a handler may have restarted the timer.
    f_LastTime = CurrentTime();
}

void TimeEventManager::Init()
{
    self_increase_type_id = Self_Increase;
    _timedEventList.clear();
    const auto tick = TimedEvent::EventHandler::Of<&TimeEventManager::SendTick>(this);
    InitTimeEvent(TICK_TIME_EVENT_ID, std::numeric_limits<float>::max(), {}, tick)->Start();
}

void TimeEventManager::SendTick() { EventManager::Instance().SendEvent(EID_SecondTicking); }

void TimeEventManager::Update()
{
    std::erase_if(_timedEventList, [](const auto& timer) { return timer->IsMarkedDeleted(); });
    // Handlers may add timers (first advanced in the next frame), delete some, or clear the list.
    const std::vector<Ptr<TimedEvent>> timers = _timedEventList;
    for (const Ptr<TimedEvent>& timer : timers) {
        // Checked right before each update, since the handler of an earlier timer may have deleted
        // this one in the same frame.
        if (!timer->IsMarkedDeleted()) {
            timer->Update(Clock::Delta());
        }
    }
}

Ptr<TimedEvent> TimeEventManager::InitTimeEvent(
    int eType, float fDuration, TimedEvent::EventHandler end, TimedEvent::EventHandler tick)
{
    // The first automatic id after Init is 200001. Other ids are taken as given, so several timers
    // may share one.
    const int id = eType == Self_Increase ? ++self_increase_type_id : eType;
    return _timedEventList.emplace_back(MakePtr<TimedEvent>(id, fDuration, std::move(end), std::move(tick)));
}

// Also finds timers that are marked deleted but not yet removed, so HasEvent can stay true until
// the next Update.
std::vector<Ptr<TimedEvent>> TimeEventManager::GetTimeEventByID(int eType) const
{
    std::vector<Ptr<TimedEvent>> found;
    for (const Ptr<TimedEvent>& timer : _timedEventList) {
        if (timer->EventId() == eType) {
            found.push_back(timer);
        }
    }
    return found;
}

void TimeEventManager::StopAllTimeEventByID(int eType)
{
    for (const auto& timer : GetTimeEventByID(eType)) {
        timer->Stop();
    }
}

void TimeEventManager::ResumeAllTimeEventByID(int eType)
{
    for (const auto& timer : GetTimeEventByID(eType)) {
        timer->Continue();
    }
}

void TimeEventManager::RestartAllTimeEventByID(int eType)
{
    for (const auto& timer : GetTimeEventByID(eType)) {
        timer->Restart();
    }
}

void TimeEventManager::DeleteAllTimeEventByID(int eType)
{
    for (const auto& timer : GetTimeEventByID(eType)) {
        timer->Delete();
    }
}

void TimeEventManager::ResetTimeEventTimeByID(int eType, float fResetTime)
{
    // The elapsed time stays: a timer 8 seconds old that is reset to 5 ends in the next Update.
    for (const auto& timer : GetTimeEventByID(eType)) {
        timer->ResetTriggerTime(fResetTime);
    }
}

void TimeEventManager::ReleaseBattle()
{
    for (const auto& timer : _timedEventList) {
        if (timer->EventId() > Battle_Events) {
            timer->Delete(); // it may be under way in this very step
        }
    }
    // Erased at once, so that lookups by id don't find them; the marks above stop those in the
    // copy that Update may be walking. Automatic ids such as 200001 go too, while the negative ids
    // stay.
    std::erase_if(_timedEventList, [](const auto& timer) { return timer->EventId() > Battle_Events; });
}
