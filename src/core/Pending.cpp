/*
 * Logs each distinct function name once, however often it is called, by remembering the names
 * told.
 */
#include "core/Pending.h"

#include "base/Log.h"

#include <set>
#include <string>

NeutralAnswer PENDING(std::source_location operation)
{
    static std::set<std::string> told;
    if (told.insert(operation.function_name()).second) {
        Log::Info("Not written yet: {0}", operation.function_name());
    }
    return {};
}
