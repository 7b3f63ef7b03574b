#pragma once

#include "standin/guild/club/Guilds.h"

/// One war of all guilds, from its enrolment to its awards.
struct GuildWarRound {
    static constexpr int kLives = 3;
    enum Result { kUnderWay, kWon, kLost }; // by the attacker

    struct Fighter {
        void Keep(Keeper& keep) { keep(guild, formation, beginPower, endPower, lives, attacksMade, honor, lovers); }
        int guild = 0;
        std::string formation {};
        int beginPower = 0, endPower = 0;
        int lives = kLives, attacksMade = 0, honor = 0;
        std::set<int> lovers {};
    };
    struct Fight {
        void Keep(Keeper& keep) { keep(id, time, attacker, defender, result, settled); }
        int id = 0;
        DateTime time;
        int attacker = 0, defender = 0;
        Result result = kUnderWay;
        ActionParam settled {}; // what its attacker was told of it

        static constexpr int kFights = 1'000'000;
        /// How many had begun by then.
        int Count() const { return id % kFights; }
    };

    void Keep(Keeper& keep) { keep(fighters, groups, fights); }
    /// Empty for a guild that is in none.
    std::vector<int> GroupOf(int guild) const;
    /// That for which he fights, wherever he has gone since.
    int GuildOf(const Player& player) const;
    /// The ids of a guild's fighters.
    std::vector<int> Side(int guild) const;
    bool AreEnemies(int player, int other) const;
    bool IsUnderAttack(int player) const;

    std::map<int, Fighter> fighters; // by player
    std::vector<std::vector<int>> groups; // of guilds
    std::vector<Fight> fights;
};

/// The running war and the last. They follow the calendar: enrolling until Tuesday and Saturday, then preparing, and
/// fighting on Wednesday and Sunday from 10:00 to 22:00.
struct GuildWars {
    static constexpr auto kSavedAs = "guildWars";
    enum Phase { kEnrolling = 1, kPreparing = 3, kFighting = 4 };

    struct Award {
        void Keep(Keeper& keep) { keep(diamonds, piece, pieces, place); }
        int diamonds = 0, piece = 0, pieces = 0;
        int place = 0; // of his guild
    };

    void Keep(Keeper& keep) { keep(step, now, last, awards, lastFightId); }
    static GuildWars& Of(Realm& realm) { return realm.State<GuildWars>(); }
    /// Goes through the phases that have begun since, and tells everybody. False when none has.
    static bool FollowCalendar(Realm& realm);

    Phase Current() const;
    /// What the map shows: between two wars, the last.
    GuildWarRound& Shown() { return Current() == kEnrolling ? last : now; }
    void Enrol(const Player& player, std::string formation, int power);
    void EnrolInvented(Realm& realm, const Guild& guild);
    GuildWarRound::Fight& Begin(int attacker, int defender, DateTime time = ServerTime::Now());
    /// Gives the factor of the attacker's rewards, which grows with the defender's losses.
    double Decide(GuildWarRound::Fight& fight, bool won);
    /// Works out the awards of `last`.
    void Reward();

    int step = 0; // phases since the calendar's first day
    GuildWarRound now, last;
    std::map<int, Award> awards; // unclaimed, by player
    int lastFightId = 0; // how many have begun

private:
    void OpenEnrolment(Realm& realm);
    void EnrolByItself(Realm& realm, const Guild& guild);
    void DrawGroups(Realm& realm);
    void PostAwards(Realm& realm);
    void LetInventedAttack(Realm& realm);
    void AttackSomebody(Realm& realm, int attacker, DateTime time);
};
