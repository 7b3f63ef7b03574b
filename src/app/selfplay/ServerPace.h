#pragma once

#include "engine/object/Routine.h"

#include <string>

/// Without a window the game's time runs as fast as it can, and would leave a server no time to answer. This holds it
/// to the real time while the server is awaited, and ends the program when the server can't be had.
class ServerPace : public Tracked {
public:
    /// A server elsewhere is awaited all through the login; the program's own until the tables are there, and while it
    /// owes a reply.
    explicit ServerPace(bool isOwnServer)
        : _isOwnServer(isOwnServer)
    {
    }

    Routine Keep();
    /// Why it has ended the program; empty when it hasn't.
    const std::string& Failure() const { return _failure; }

private:
    bool _isOwnServer;
    std::string _failure;
};
