#pragma once

#include "base/Format.h"

#include <exception>
#include <functional>
#include <string>
#include <string_view>

/// The process log. Safe to call from any thread.
namespace Log {

enum class Level { Info, Warning, Error };
using Sink = std::function<void(Level, std::string_view)>;

void Write(Level level, std::string_view line);
/// Replaces where lines go and returns the former sink. An empty one is the standard error stream.
Sink SetSink(Sink sink);

template <class... Args> void Info(std::string_view format, const Args&... args)
{
    Write(Level::Info, Format(format, args...));
}
template <class... Args> void Warning(std::string_view format, const Args&... args)
{
    Write(Level::Warning, Format(format, args...));
}
template <class... Args> void Error(std::string_view format, const Args&... args)
{
    Write(Level::Error, Format(format, args...));
}

}

/// Writes down the exception in flight: "where: what".
void LogCurrentException(std::string_view where);

/// A boundary: what is thrown inside is logged under `where` and the caller goes on. False when something was thrown.
template <class F> bool Guarded(std::string_view where, F&& work)
{
    try {
        work();
        return true;
    } catch (...) {
        LogCurrentException(where);
        return false;
    }
}
