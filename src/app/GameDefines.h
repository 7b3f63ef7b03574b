#pragma once

/// The static configuration: build switches, server and account state, gameplay settings.
namespace GameDefines {

inline bool IS_RELEASE_BUILD = false;
inline bool APPLE_AUDIT = false;

}
