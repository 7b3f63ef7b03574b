#pragma once

#include <memory>

class ContentServer;
class GameServer;

/// The game's server and the content server on this machine, for a client that isn't told of others. They run until
/// this is destroyed.
class StandIn {
public:
    /// Starts both on free ports and writes their addresses and a fresh key into the settings, before anything reads
    /// them.
    StandIn();
    ~StandIn();

private:
    std::unique_ptr<GameServer> _game;
    std::unique_ptr<ContentServer> _content;
};
