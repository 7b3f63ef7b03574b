#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "standin/Treatment.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

class ContentServer;
class GameServer;
class Realm;

/// The game's server and the content server on this machine, for a client that isn't told of others. They run until
/// this is destroyed.
class StandIn {
public:
    /// Starts those that the settings don't name and writes their addresses there, with a fresh key unless there is
    /// one; before anything reads them. With a port it serves other programs too; 0 takes a free one.
    /// Throws when the key can't be a server's.
    /// It obeys the settings `save`, `clock`, `account` and `veteran_days`.
    explicit StandIn(std::optional<uint16_t> sharedPort = {});
    ~StandIn();

    bool PlaysGame() const { return _game != nullptr; }

    // For tests, while it plays the game. Each waits until the server has done it.
    /// The one that this program runs.
    static Maybe<StandIn> Current();
    /// The day turns and timers fire as they are due; the clients are told the new time.
    void SetClock(DateTime now) const;
    void MoveClock(TimeSpan span) const;
    /// `kEveryAction` replaces all earlier orders, and spares the heartbeat and the taking up of a line.
    void Treat(int actionId, Treatment treatment) const;
    void Deliver(Delivery delivery) const;
    /// An empty one ends it.
    void Tamper(const Tampering& tampering) const;
    /// The actions that were asked for and that no family answers.
    std::vector<int> Unanswered() const;
    /// Looks at the players or changes them; what is pushed goes out.
    void With(const std::function<void(Realm&)>& work) const;
    /// Closes a player's `gameClient` or `battleClient`.
    void Drop(int client) const;

    /// Runs both for clients in other processes until the program is told to end, and prints where they listen.
    static void ServeAlone(uint16_t gamePort);

private:
    std::unique_ptr<GameServer> _game;
    std::unique_ptr<ContentServer> _content;
};
