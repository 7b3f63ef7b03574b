#pragma once

#include <string>

/// The static configuration: build switches, server and account state, gameplay settings.
namespace GameDefines {

inline bool IS_RELEASE_BUILD = false;
inline bool APPLE_AUDIT = false;
inline std::string ChannelQQ;

}
