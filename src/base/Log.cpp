/*
 * Passes each log line to one process-wide sink, or to stderr while none is set. Writing and
 * replacing the sink share one lock.
 */
#include "base/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace {

struct Output {
    std::recursive_mutex mutex; // a sink may log
    Log::Sink sink;
};

Output& TheOutput()
{
    // Built on first use, so static initialisers elsewhere can already log.
    static Output output;
    return output;
}

void WriteToErrorStream(Log::Level level, std::string_view line)
{
    constexpr const char* kNames[] = { "info", "warning", "error" };
    // The precision is needed because a string_view may lack a terminating zero.
    std::fprintf(stderr, "%s: %.*s\n", kNames[static_cast<int>(level)], static_cast<int>(line.size()), line.data());
}

}

void Log::Write(Level level, std::string_view line)
{
    Output& output = TheOutput();
    const std::lock_guard lock(output.mutex);
    if (output.sink) {
        output.sink(level, line);
    } else {
        WriteToErrorStream(level, line);
    }
}

Log::Sink Log::SetSink(Sink sink)
{
    Output& output = TheOutput();
    const std::lock_guard lock(output.mutex);
    return std::exchange(output.sink, std::move(sink));
}

void LogCurrentException(std::string_view where)
{
    try {
        // Rethrows to learn the type; without an exception in flight this would terminate the
        // process.
        throw;
    } catch (const std::exception& error) {
        Log::Error("{0}: {1}", where, error.what());
    } catch (...) {
        Log::Error("{0}: unknown exception", where);
    }
}
