#pragma once

#include "standin/Player.h"
#include "standin/ServerTime.h"

#include <functional>

class Answers;

/// Letters and digits that nobody can foresee.
std::string RandomText(size_t length);

/// The stand-in's world: all players, what they share, and what happens by the clock.
class Realm {
public:
    struct Push {
        int client = 0;
        int actionId = 0;
        ActionParam values;
    };

    explicit Realm(const Answers& answers)
        : answers(answers)
    {
    }

    Maybe<Player> Find(int id);
    Maybe<Player> FindByName(std::string_view name);
    Maybe<Player> FindByPassport(std::string_view passport);
    /// By id: the invented ones first.
    std::vector<std::reference_wrapper<Player>> Players();
    /// To everybody who is online.
    void PushToAll(int actionId, const ActionParam& values);

    /// A family's own saved struct; see `Keeper`.
    template <class T> T& State() { return _states.Get<T>(); }
    /// The same for what ends with the program, such as a duel under way. It needs neither name nor `Keep`.
    template <class T> T& Passing()
    {
        static char key;
        std::shared_ptr<void>& object = _passing[&key];
        if (!object) {
            object = std::make_shared<T>();
        }
        return *static_cast<T*>(object.get());
    }

    /// By the server's clock. What still waits when the program ends is forgotten.
    void After(double seconds, std::function<void()> act);

    /// From `least` to `most`, both included. The same requests draw the same numbers in every new realm.
    int Draw(int least, int most);
    /// A place in the list, by its weight; 0 when nothing has any.
    size_t DrawByWeight(const std::vector<int>& weights);

    /// When the server was opened.
    DateTime Opened();

    // for the stand-in's base
    /// Fills an empty realm.
    void Found();
    /// A newcomer, or a veteran when `veteranDays` says so.
    Player& MakeAccount(std::string_view passport);
    /// On a machine that has lost the date, as by an empty battery, the last day goes on until it has found it again:
    /// another season or month would cost the players what they have in this one.
    void KeepDate();
    /// Does what has fallen due.
    void CatchUp();

    const Answers& answers;
    std::vector<Push> outbox;
    int veteranDays = 0; // above 0: new accounts are veterans of that age
    bool travels = false; // the clock has been set to any time on purpose

private:
    friend class SaveFile;

    void Invent();
    /// All that a save would hold of another realm.
    void Copy(const Realm& other);
    Player& Make(int id) { return _players.try_emplace(id, *this, id).first->second; }
    /// The clock was set back by so many seconds. What is kept from then is drawn back to now.
    void TurnBack(int64_t seconds);
    void MendBeginnings(bool dateWasLost);
    void TurnDay(int ended);
    void SendUntaken(int day);

    std::map<int, Player> _players;
    States _states;
    std::map<const void*, std::shared_ptr<void>> _passing;
    std::multimap<DateTime, std::function<void()>> _timers;
    int64_t _steppedSecond = 0;
    bool _hasLostDate = false;
    TimeSpan _toldLead = ServerTime::Lead();
};
