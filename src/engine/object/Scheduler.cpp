/*
 * Runs coroutines in slots: Start takes over a frame and resumes it at once, Park files its handle
 * under what it waits for, and the Run methods resume what is due. Resuming goes through Resume,
 * which also ends a routine whose owner is gone, that has finished or that was stopped from
 * within. Handles left behind in the lists need no removal, because End raises the slot's
 * generation and Running then turns them down. The slots may move whenever a routine runs, so they
 * are looked up by number again after that.
 */
#include "engine/object/Scheduler.h"

#include "base/Log.h"
#include "engine/object/Clock.h"
#include "engine/object/Node.h"
#include "engine/object/Operation.h"

// After this returns the coroutine goes to its final suspension, so Resume finds it done and ends
// it like one that returned.
void Routine::promise_type::unhandled_exception() { LogCurrentException("Routine"); }

bool RoutineHandle::Running() const { return Scheduler::Instance().Running(*this); }
void RoutineHandle::Stop() { Scheduler::Instance().Stop(*this); }

void Wait::await_suspend(Routine::Frame frame) const { Scheduler::Instance().Park(frame.promise().id, *this); }

Wait Finished(Ref<Operation> operation)
{
    Wait wait { .kind = Wait::Kind::Operation };
    if (operation && !operation->Done()) {
        // A finished operation lives on for a frame, so that its end is always seen here.
        wait.operation = operation.GetLife();
        // RunWatchers follows this bare pointer only while the life beside it is alive.
        wait.target = operation.Get();
    }
    return wait;
}

RoutineHandle StartOnApp(const Tracked* owner, Routine routine)
{
    if (!owner) { // gone, like all that would wait for the routine
        return {};
    }
    return Scheduler::Instance().Start(owner->GetLife(), nullptr, std::move(routine));
}

void StopOnApp(const Tracked* owner)
{
    if (owner) {
        Scheduler::Instance().StopOwned(owner->GetLife());
    }
}

Scheduler& Scheduler::Instance()
{
    static Scheduler scheduler;
    return scheduler;
}

RoutineHandle Scheduler::Start(Life owner, Node* node, Routine routine)
{
    uint32_t id = static_cast<uint32_t>(_slots.size());
    if (_free.empty()) {
        _slots.emplace_back();
    } else {
        id = _free.back();
        _free.pop_back();
    }
    Slot& slot = _slots[id];
    slot.frame = routine.Release();
    slot.frame.promise().id = id;
    slot.owner = owner;
    slot.node = node;
    if (node) {
        ++node->_routines;
    }
    // Taken before Resume, which may end the routine and raise the generation; the returned handle
    // then counts as ended.
    const RoutineHandle handle(id, slot.generation);
    Resume(handle);
    return handle;
}

bool Scheduler::Running(RoutineHandle handle) const
{
    return handle.Id() < _slots.size() && _slots[handle.Id()].generation == handle.Generation()
        && _slots[handle.Id()].frame && !_slots[handle.Id()].stopping;
}

void Scheduler::Stop(RoutineHandle handle)
{
    if (!Running(handle)) {
        return;
    }
    // A coroutine can't be destroyed while it runs, so it is only marked here, and Resume ends it
    // once it has suspended.
    if (_slots[handle.Id()].inside) {
        _slots[handle.Id()].stopping = true;
    } else {
        End(handle.Id());
    }
}

void Scheduler::StopOwned(Life owner)
{
    for (uint32_t id = 0; id < _slots.size(); ++id) {
        if (_slots[id].frame && !_slots[id].node && _slots[id].owner == owner) {
            Stop(RoutineHandle(id, _slots[id].generation));
        }
    }
}

void Scheduler::StopOn(Node& node)
{
    // The count allows leaving early once the node's last routine has ended. One that is stopping
    // itself still counts, so the walk then goes to the end.
    for (uint32_t id = 0; node._routines > 0 && id < _slots.size(); ++id) {
        if (_slots[id].frame && _slots[id].node == &node) {
            Stop(RoutineHandle(id, _slots[id].generation));
        }
    }
}

void Scheduler::Park(uint32_t id, const Wait& wait)
{
    const RoutineHandle handle(id, _slots[id].generation);
    switch (wait.kind) {
    case Wait::Kind::Frame:
        _nextFrame.push_back(handle);
        break;
    case Wait::Kind::Seconds:
        _scaled.push({ Clock::Now() + wait.seconds, _order++, handle });
        break;
    case Wait::Kind::UnscaledSeconds:
        _unscaled.push({ Clock::UnscaledNow() + wait.seconds, _order++, handle });
        break;
    case Wait::Kind::EndOfFrame:
        _endOfFrame.push_back(handle);
        break;
    case Wait::Kind::FixedStep:
        // Whole steps, at least one: with a step of 0.02, 0.1 seconds make 5, so a routine parked
        // after step 7 wakes in step 12.
        _inSteps.push({ _steps + std::max(std::round(wait.seconds / Clock::FixedStep()), 1.f), _order++, handle });
        break;
    case Wait::Kind::Routine:
    case Wait::Kind::Operation:
        _watchers.push_back({ handle, wait });
        break;
    }
}

void Scheduler::Resume(RoutineHandle handle)
{
    if (!Running(handle)) {
        return;
    }
    const uint32_t id = handle.Id();
    if (!_slots[id].owner.Alive()) {
        End(id);
        return;
    }
    _slots[id].inside = true;
    const Routine::Frame frame = _slots[id].frame;
    frame.resume(); // may start others and so move the slots
    _slots[id].inside = false;
    if (frame.done() || _slots[id].stopping) {
        End(id);
    }
}

void Scheduler::End(uint32_t id)
{
    Slot& slot = _slots[id];
    const Routine::Frame frame = std::exchange(slot.frame, nullptr);
    if (slot.node) {
        --slot.node->_routines;
    }
    // From here on older handles to this slot are stale, also those still waiting in a list.
    ++slot.generation;
    slot.node = nullptr;
    slot.stopping = false;
    _free.push_back(id);
    frame.destroy(); // last: destructors in there may come back here
}

void Scheduler::ResumeAll(std::vector<RoutineHandle>& waiting)
{
    // The list is emptied first, so those that wait again during this pass are kept for the next
    // one.
    const std::vector<RoutineHandle> due = std::exchange(waiting, {});
    for (const RoutineHandle& handle : due) {
        Resume(handle);
    }
}

void Scheduler::WakeUntil(Sleepers& sleepers, double now)
{
    // Those that lie down again during this pass get a later place in the order and wait for the next frame.
    const uint64_t newcomers = _order;
    while (!sleepers.empty() && sleepers.top().wake <= now && sleepers.top().order < newcomers) {
        const RoutineHandle handle = sleepers.top().handle;
        sleepers.pop();
        Resume(handle);
    }
}

void Scheduler::RunWatchers()
{
    // A routine that ends during this pass releases its watcher at once if that comes later in the
    // list, otherwise in the next frame.
    const std::vector<Watcher> watchers = std::exchange(_watchers, {});
    for (const Watcher& watcher : watchers) {
        const Wait& wait = watcher.wait;
        const bool waiting
            = wait.kind == Wait::Kind::Routine ? Running(wait.routine) : wait.operation.Alive() && !wait.target->Done();
        if (!waiting) {
            Resume(watcher.handle);
        } else if (Running(watcher.handle)) {
            _watchers.push_back(watcher);
        }
    }
}

void Scheduler::RunFixedStep() { WakeUntil(_inSteps, ++_steps); }

void Scheduler::RunFrame()
{
    ResumeAll(_nextFrame);
    WakeUntil(_scaled, Clock::Now());
    WakeUntil(_unscaled, Clock::UnscaledNow());
    // Watchers come last, so they see what ended in the three passes before.
    RunWatchers();
}

void Scheduler::RunEndOfFrame() { ResumeAll(_endOfFrame); }

void Scheduler::Clear()
{
    for (uint32_t id = 0; id < _slots.size(); ++id) {
        if (_slots[id].frame) {
            Stop(RoutineHandle(id, _slots[id].generation));
        }
    }
    _nextFrame.clear();
    _endOfFrame.clear();
    _watchers.clear();
    _scaled = {};
    _unscaled = {};
    _inSteps = {};
}
