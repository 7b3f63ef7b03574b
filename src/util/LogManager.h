#pragma once

#include "base/Log.h"
#include "settings/GameDefines.h"

/// The game's own log: silent in release builds, whatever the switch says at the moment of the call. Where a comment
/// says "logged" and the source uses this, only a developers' build does so.
namespace LogManager {

template <class... Args> void Log(std::string_view format, const Args&... args)
{
    if (!GameDefines::IS_RELEASE_BUILD) {
        ::Log::Info(format, args...);
    }
}
template <class... Args> void LogWarning(std::string_view format, const Args&... args)
{
    if (!GameDefines::IS_RELEASE_BUILD) {
        ::Log::Warning(format, args...);
    }
}
template <class... Args> void LogError(std::string_view format, const Args&... args)
{
    if (!GameDefines::IS_RELEASE_BUILD) {
        ::Log::Error(format, args...);
    }
}
inline void LogException(const std::exception& error) { LogError("{0}", error.what()); }

}
