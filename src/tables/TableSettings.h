#pragma once

#include <cstdint>

namespace GameDefines {

/// What amounts of money in tables are multiplied by; set from the client configuration before any row is finished.
inline int32_t MONEY_RATE = 10;
inline int32_t INIT_MONEY_RATE = 10;
/// Reads plain .txt tables instead of the scrambled ones that the server hands out.
inline bool USE_LOCAL_TABLE = false;

}
