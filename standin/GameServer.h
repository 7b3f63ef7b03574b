#pragma once

#include "protocol/ActionFactory.h"
#include "standin/Answers.h"
#include "standin/FrameServer.h"

#include <string>

struct PackageHead;

/// Plays the game's server for the clients of this machine: the same frames, cipher and signature as the real one. It
/// is the server that lists the servers, the one that they play on and the one for battles, all at one address.
class GameServer {
public:
    struct Settings {
        std::string cipherKey; // 32 characters
        std::string signKey {};
        std::string saveFolder {}; // of the players; empty: they go when the server ends
        uint16_t port = 0; // 0: any free one
    };

    explicit GameServer(Settings settings);
    ~GameServer();

    /// "127.0.0.1:port"
    std::string Address() const;

private:
    void OnFrame(int client, ByteView frame);
    void Reply(int client, Call& call, int msgId);
    Bytes BodyOf(int actionId, const ActionParam& values) const;
    void Send(int client, const PackageHead& head, ByteView body);

    Settings _settings;
    Dict<int, ActionKind> _kinds;
    Answers _answers;
    Players _players;
    FrameServer _server; // last: its thread uses the others
};
