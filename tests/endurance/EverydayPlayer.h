#pragma once

#include "settings/GameType.h"
#include "standin/Rewards.h"
#include "tests/standin/Counter.h"

/// Who looks in four times a day, without a client, pays nothing, and does what an ordinary player does with what he
/// has. He wins half of his duels, and every stage and floor for which he is strong enough.
class EverydayPlayer {
public:
    /// A value of a request, under its name in the message class.
    struct Field {
        template <class T>
            requires(std::is_integral_v<T> || std::is_enum_v<T>)
        Field(std::string name, T value)
            : name(std::move(name))
            , value(ToText(static_cast<int>(value)))
        {
        }
        Field(std::string name, std::string value)
            : name(std::move(name))
            , value(std::move(value))
        {
        }
        std::string name, value;
    };
    using Fields = std::vector<Field>;

    explicit EverydayPlayer(DateTime registered);

    /// Without `claims` he leaves all rewards of the day for the letters.
    void PlayDay(DateTime date, bool claims);

    Player& Self() const { return _player; }
    Realm& World() { return _counter.server.GetRealm(); }
    int Power() const;
    /// Of the six animals that he hangs up, the best first.
    std::vector<int> TeamLevels() const;
    int HeroBoards() const;
    int FarthestStage() const;

    std::map<std::string, std::string> refused; // what the client would have offered; with the time of the first
    std::map<int, int> taken; // rewards of each event, by `EEventType`
    std::map<std::string, int> done; // what else he took part in
    std::map<std::string, int> letters; // by title

private:
    /// What his client would offer.
    bool Do(int action, const Fields& fields = {});
    /// What it would offer only in a state that nobody here follows.
    bool Try(int action, const Fields& fields = {});
    /// A service's function; the values follow.
    bool TryService(int action, const std::vector<int>& values);
    /// Tries each row of a table, and counts what the event has given.
    template <class Table> void Take(int event, int action, const std::string& id, Fields more = {});
    template <class Table> void TakeByService(int event, int action, std::vector<int> values);
    void Count(int event, bool given) { taken[event] += given; }
    void Hear(const Responder::Messages& messages);
    void Wait(double seconds);
    const ActionParam& Told(int action) { return _told[action]; }

    void LogIn();
    void ReadLetters();
    void Earn();
    void FightStages();
    void SweepStages();
    void FightDuel(GameType type, bool wins);
    void ReportFight(bool won);
    void Grow();
    void HangUp();
    void WearGear();
    void OpenChests();
    void BuyChests();
    void ClaimMissions();

    void ClimbTower();
    void Rescue();
    void Challenge();
    void FightWorldBoss();
    void WorkForGuild();
    void SpendCoins();
    void FightGuildWar();
    void FightCityWar();
    void FightCup();
    void PlayModes(int visit);

    void PlayEvents();
    void ClaimEvents();
    void ClaimRanks();

    Counter _counter;
    Player& _player;
    std::vector<ActionParam> _sending; // the bodies of the messages under way
    std::map<int, ActionParam> _told; // the latest of each action
    std::map<std::string, int> _read; // letters
    std::string _hung;
    int _duels = 0;
};
