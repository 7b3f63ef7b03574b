#pragma once

#include <cstdint>

/// A socket that listens on this machine only. A `port` of 0 becomes a free one. Throws when the port is taken.
int ListenOnLoopback(uint16_t& port);
