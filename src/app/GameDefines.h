#pragma once

#include <string>

/// The static configuration: build switches, server and account state, gameplay settings.
namespace GameDefines {

inline bool IS_RELEASE_BUILD = false;
inline bool APPLE_AUDIT = false;
inline std::string ChannelQQ;

inline std::string _gameserver_url; // until a server is chosen
inline std::string _chooseserver_url; // the server list
inline std::string _battleserver_url; // while a match is on

}
