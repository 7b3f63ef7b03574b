#pragma once

#include "base/Ref.h"

#include <coroutine>
#include <cstdint>
#include <exception>
#include <utility>

class Node;
class Operation;

/// Work that runs over several frames: a coroutine that returns `Routine` and waits with
/// `co_await Seconds(0.5f);`, `co_await NextFrame();` and so on. Arguments go by value; a lambda captures nothing.
/// Every `co_await` stands as a statement of its own: GCC 12 miscompiles it inside larger expressions.
class Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() { }
        void unhandled_exception();

        uint32_t id = 0; // place in the scheduler
    };
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept
        : _frame(std::exchange(other._frame, nullptr))
    {
    }
    Routine& operator=(Routine&&) = delete;
    ~Routine()
    {
        if (_frame) {
            _frame.destroy();
        }
    }
    /// Hands the frame over to the scheduler.
    Frame Release() { return std::exchange(_frame, nullptr); }

private:
    explicit Routine(Frame frame)
        : _frame(frame)
    {
    }
    Frame _frame;
};

/// One started routine. An empty handle counts as ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(uint32_t id, uint32_t generation)
        : _id(id)
        , _generation(generation)
    {
    }
    bool Running() const;
    /// A waiting routine dies now, one that is stopping itself at its next wait.
    void Stop();
    uint32_t Id() const { return _id; }
    uint32_t Generation() const { return _generation; }
    bool operator==(const RoutineHandle&) const = default;

private:
    uint32_t _id = UINT32_MAX;
    uint32_t _generation = 0;
};

/// What a routine waits for. Made by the functions below, never by hand.
struct Wait {
    enum class Kind : uint8_t { Frame, Seconds, UnscaledSeconds, EndOfFrame, FixedStep, Routine, Operation };

    Kind kind = Kind::Frame;
    float seconds = 0;
    RoutineHandle routine {};
    Life operation {};
    const Operation* target = nullptr;

    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Frame frame) const;
    void await_resume() const noexcept { }
};

/// The routine step of the next frame.
inline Wait NextFrame() { return {}; }
/// Game time; with the scale at 2 half as long.
inline Wait Seconds(float seconds) { return { .kind = Wait::Kind::Seconds, .seconds = seconds }; }
inline Wait UnscaledSeconds(float seconds) { return { .kind = Wait::Kind::UnscaledSeconds, .seconds = seconds }; }
/// After everything was drawn.
inline Wait EndOfFrame() { return { .kind = Wait::Kind::EndOfFrame }; }
/// Until another routine has ended or was stopped.
inline Wait Ended(RoutineHandle routine) { return { .kind = Wait::Kind::Routine, .routine = routine }; }
/// Until the operation is done, or gone.
Wait Finished(Ref<Operation> operation);

/// Starts a routine that lives as long as `owner`, whatever is active. Its first stretch runs before this returns.
RoutineHandle StartOnApp(const Tracked* owner, Routine routine);
/// Stops all routines that were started on the app for `owner`.
void StopOnApp(const Tracked* owner);
