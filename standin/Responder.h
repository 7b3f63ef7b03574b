#pragma once

#include "base/Bytes.h"
#include "net/PackageHead.h"
#include "protocol/ActionFactory.h"
#include "standin/Answers.h"

#include <string>
#include <vector>

/// What the game's server does between two frames: it deciphers a request, checks its signature, finds out who asks and
/// works out what goes back.
class Responder {
public:
    struct Settings {
        std::string cipherKey; // 32 characters
        std::string signKey {};
        std::string saveFolder {}; // of the players; empty: they go when the server ends
    };
    struct Outgoing {
        PackageHead head;
        Bytes body;
    };

    explicit Responder(Settings settings);

    /// The reply and the pushes that follow it; none for a request with another key or a wrong signature. `address` is
    /// the server's own.
    std::vector<Outgoing> Answer(int client, ByteView frame, const std::string& address);
    /// Packed if that is worth it, and enciphered.
    Bytes Seal(const Outgoing& message) const;

    void OnClosed(int client);
    void OnTick() { _players.Save(); }

private:
    std::vector<Outgoing> Reply(Call& call, int msgId) const;
    Outgoing Make(int actionId, int msgId, const ActionParam& values) const;

    Settings _settings;
    Dict<int, ActionKind> _kinds;
    Answers _answers;
    Players _players;
};
