/*
 * Ends operations and holds on to them for a while afterwards. Adopted ones wait in `running`,
 * Finish marks them and calls their handlers, and FreeEndedOperations moves them to `done`, from
 * where its next call frees them.
 */
#include "engine/object/Operation.h"

#include "base/Log.h"
#include "engine/object/Operations.h"

namespace {

std::vector<std::unique_ptr<Operation>> running;
std::vector<std::unique_ptr<Operation>> done; // ended before the last frame's end

}

void Operation::Finish()
{
    if (_done) {
        return;
    }
    // Set before the handlers run, so a WhenDone called by one of them runs at once instead of
    // joining a list that nobody reads again.
    _done = true;
    for (const Callback<>& handler : std::exchange(_handlers, {})) {
        Guarded("Operation", [&] { handler(); });
    }
}

void Operation::WhenDone(Callback<> handler)
{
    if (_done) {
        handler();
    } else {
        _handlers.push_back(std::move(handler));
    }
}

void AdoptOperation(std::unique_ptr<Operation> operation) { running.push_back(std::move(operation)); }

void FreeEndedOperations()
{
    done.clear();
    for (size_t i = 0; i < running.size();) {
        if (running[i]->Done()) {
            done.push_back(std::move(running[i]));
            running.erase(running.begin() + static_cast<ptrdiff_t>(i));
        } else {
            ++i;
        }
    }
}

void FreeAllOperations()
{
    running.clear();
    done.clear();
}

bool AnyOperationRuns()
{
    return std::ranges::any_of(running, [](const auto& operation) { return !operation->Done(); });
}
