#pragma once

#include "engine/object/Operation.h"

#include <string_view>

/// Measures how long a host takes to answer: an echo where the system allows one, else a TCP handshake.
class Ping final : public Operation {
public:
    static Ref<Ping> Start(std::string_view host, float timeout = 5);

    /// Whole milliseconds; -1 when there was no answer.
    int Time() const { return _time; }

private:
    int _time = -1;
};
