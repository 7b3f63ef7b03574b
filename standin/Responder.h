#pragma once

#include "base/Bytes.h"
#include "net/PackageHead.h"
#include "protocol/ActionFactory.h"
#include "standin/Answers.h"
#include "standin/SaveFile.h"
#include "standin/Treatment.h"

#include <optional>

/// What the game's server does between two frames: it deciphers a request, checks its signature, finds out who asks and
/// works out what goes back, and to whom.
class Responder {
public:
    struct Settings {
        std::string cipherKey; // 32 characters
        std::string signKey {};
        std::string saveFolder {}; // of the players; empty: they go when the server ends
        int veteranDays = 0; // above 0: new accounts are veterans of that age
        bool insideClient = false; // no other program is meant to connect
        bool travels = false; // the clock has been set to any time on purpose
    };
    struct Outgoing {
        PackageHead head;
        Bytes body;
        int client = 0;
    };
    using Messages = std::vector<Outgoing>;

    explicit Responder(Settings settings);
    ~Responder();

    /// The reply among the pushes that go with it; nothing for a request with another key or a wrong signature.
    /// `address` is the server's own.
    std::optional<Messages> Answer(int client, ByteView frame, const std::string& address);
    /// The same for a request that is already read.
    Messages Answer(int client, const Call::Fields& fields, const std::string& address);
    /// What has fallen due since.
    Messages Step();
    /// Packed if that is worth it, and enciphered.
    Bytes Seal(const Outgoing& message) const;
    void OnClosed(int client);

    Realm& GetRealm() { return _realm; }
    void Treat(int actionId, Treatment treatment);
    void Tamper(Tampering tampering) { _tampering = std::move(tampering); }
    const std::set<int>& Unanswered() const { return _unanswered; }

private:
    void Recognise(Call& call, std::string_view session);
    /// Its player no longer speaks on it.
    void Leave(Connection& connection);
    Treatment TreatmentOf(int actionId) const;
    Outgoing Reply(Call& call);
    static Outgoing Refuse(const Call& call, const Refusal& refusal);
    Outgoing Make(Realm::Push push) const;
    Messages Flush();

    Settings _settings;
    Dict<int, ActionKind> _kinds;
    Answers _answers;
    Realm _realm;
    SaveFile _file;
    std::map<int, Connection> _connections;
    Dict<int, Treatment> _treatments;
    Tampering _tampering;
    std::set<int> _unanswered;
};
