/*
 * Declares the slots in which routines live, and the lists and queues in which they wait by
 * handle. RunFixedStep belongs after each physics step, RunFrame into the frame and RunEndOfFrame
 * after drawing; each wakes its own kinds of wait. Clear stops the routines and empties the lists.
 */
#pragma once

#include "engine/object/Routine.h"

#include <memory>
#include <queue>
#include <string_view>
#include <vector>

/// Runs the routines. A sleeping one costs nothing until its time has come.
class Scheduler {
public:
    static Scheduler& Instance();

    /// `node` may be null: then only `owner` counts.
    RoutineHandle Start(Life owner, Node* node, Routine routine);
    void Stop(RoutineHandle handle);
    void StopOwned(Life owner);
    void StopOn(Node& node);
    bool Running(RoutineHandle handle) const;
    void Park(uint32_t id, const Wait& wait);

    void RunFixedStep();
    void RunFrame();
    void RunEndOfFrame();
    void Clear();

private:
    struct Slot {
        Routine::Frame frame;
        // Goes up with each routine that ends here, so that a handle to an earlier one no longer
        // fits.
        uint32_t generation = 1;
        Life owner;
        Node* node = nullptr;
        bool inside = false; // it is running right now
        bool stopping = false;
    };
    struct Sleeper {
        double wake;
        uint64_t order;
        RoutineHandle handle;
        // Turned round for `std::priority_queue`, so that the earliest time, and among equal times
        // the first to lie down, is on top.
        bool operator>(const Sleeper& o) const { return wake != o.wake ? wake > o.wake : order > o.order; }
    };
    struct Watcher {
        RoutineHandle handle;
        Wait wait;
    };
    using Sleepers = std::priority_queue<Sleeper, std::vector<Sleeper>, std::greater<>>;

    void Resume(RoutineHandle handle);
    void End(uint32_t id);
    void ResumeAll(std::vector<RoutineHandle>& waiting);
    void WakeUntil(Sleepers& sleepers, double now);
    void RunWatchers();

    std::vector<Slot> _slots;
    std::vector<uint32_t> _free;
    std::vector<RoutineHandle> _nextFrame;
    std::vector<RoutineHandle> _endOfFrame;
    std::vector<Watcher> _watchers;
    Sleepers _scaled;
    Sleepers _unscaled;
    Sleepers _inSteps;
    double _steps = 0; // that have run
    uint64_t _order = 0;
};
