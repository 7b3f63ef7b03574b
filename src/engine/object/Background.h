#pragma once

#include "base/Callback.h"

#include <functional>

/// Work beside the main thread, and the way back to it.
namespace Background {

/// Runs `work` on a worker thread, then `done` on the main thread. What `work` throws is logged; `done` runs all the
/// same. Work may not touch nodes, managers or anything else that is tracked.
void Run(std::function<void()> work, Callback<> done = {});
/// The same before all that still waits, for what is quickly done and missed at once.
void RunNext(std::function<void()> work, Callback<> done = {});
/// From any thread: `call` runs on the main thread at the start of the next frame.
void Post(std::function<void()> call);

/// For the world's frame: runs what was posted.
void RunPosted();
/// Waits until all work is done and runs what it posted (tests, and the end of the program).
void Finish();

}
