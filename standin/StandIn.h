#pragma once

#include <cstdint>
#include <memory>

class ContentServer;
class GameServer;

/// The game's server and the content server on this machine, for a client that isn't told of others. They run until
/// this is destroyed.
class StandIn {
public:
    /// Starts those that the settings don't name and writes their addresses there, with a fresh key unless there is
    /// one; before anything reads them. Port 0 takes a free one. Throws when the key can't be a server's.
    explicit StandIn(uint16_t gamePort = 0);
    ~StandIn();

    bool PlaysGame() const { return _game != nullptr; }

    /// Runs both for clients in other processes until the program is told to end, and prints where they listen.
    static void ServeAlone(uint16_t gamePort);

private:
    std::unique_ptr<GameServer> _game;
    std::unique_ptr<ContentServer> _content;
};
