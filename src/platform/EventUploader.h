#pragma once

#include "engine/object/Routine.h"
#include "net/Forward.h"

#include <deque>
#include <string>
#include <string_view>

/// Collects the events for one statistics service and posts them in batches, as {"app": key, "events": [...]}.
/// What isn't taken goes with the next batch; after a long outage the oldest are dropped.
class EventUploader : public Tracked {
public:
    /// With an empty address nothing is kept or sent.
    void Start(std::string address, std::string appKey);
    bool Started() const { return !_address.empty(); }
    /// `time` in milliseconds since 1970. Of two values of one name, that of `properties` counts.
    void Add(std::string_view name, int64_t time, const ActionParam& common, const ActionParam& properties);

private:
    Routine Upload();

    std::string _address, _appKey;
    std::deque<std::string> _events; // JSON
    RoutineHandle _upload;
};
