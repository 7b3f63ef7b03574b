#pragma once

#include "standin/Courier.h"
#include "standin/FrameServer.h"
#include "standin/Responder.h"

#include <string>

/// Plays the game's server for the clients of this machine: the same frames, cipher and signature as the real one. It
/// is the server that lists the servers, the one that they play on and the one for battles, all at one address.
class GameServer {
public:
    /// Port 0 takes a free one.
    GameServer(Responder::Settings settings, uint16_t port);

    /// "127.0.0.1:port"
    std::string Address() const { return _server.Address(); }

    /// For other threads: does something with the responder between two requests, and sends what that has pushed.
    void Run(const std::function<void(Responder&)>& work);
    void Deliver(Delivery delivery);
    /// Closes a connection, as a bad network would.
    void Drop(int client);

private:
    void Send(Responder::Messages messages);
    void OnFrame(int client, ByteView frame);

    Responder _responder;
    Courier _courier;
    FrameServer _server; // last: its thread uses the other
};
