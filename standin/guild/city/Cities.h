#pragma once

#include "features/guild/city/CityWarClock.h"
#include "standin/Rewards.h"

#include <optional>

class DataGVGMission;

/// One of a player's teams in the city war.
struct CityTeam {
    static constexpr int kSafeArea = 5001, kNowhere = 6001; // cities

    void Keep(Keeper& keep) { keep(city, pos, gold, score, start, power, formation, putBy); }
    /// Since when what it earns isn't in `gold` and `score` yet.
    DateTime EarnsSince() const { return std::max(start, putBy); }

    int city = kNowhere, pos = 0;
    int gold = 0, score = 0; // put by, and not collected
    DateTime start; // of its time there; long ago while it holds no place
    int power = 0;
    std::string formation; // empty: the one that its player uses
    DateTime putBy; // the last time
};

/// A player's part in the city war.
struct CityFighter {
    static constexpr auto kSavedAs = "city war";

    struct Fight {
        void Keep(Keeper& keep) { keep(other, won, time, power); }
        int other = 0;
        bool won = false;
        DateTime time;
        int power = 0;
    };
    struct Season {
        void Keep(Keeper& keep) { keep(passes, scores, flags, missions, likes, attacks, defences, wasRobbed); }
        std::map<int, int> passes, scores; // by city: the best territory won; what his teams have put by
        std::set<int> flags, missions;
        int likes = 0; // that he has got
        std::vector<Fight> attacks, defences;
        bool wasRobbed = false; // and hasn't read of it
    };
    struct Day {
        void Keep(Keeper& keep) { keep(bought, battles, liked, missions, raided); }
        int bought = 0, battles = 0;
        std::set<int> liked; // guilds are negative
        std::set<int> missions;
        bool raided = false;
    };

    void Keep(Keeper& keep) { keep(teams, tickets, battles, enemies, season, today, duel, settled, extra); }

    std::map<int, CityTeam> teams;
    int tickets = 0, battles = 0;
    std::set<int> enemies;
    Season season;
    Day today;
    std::vector<int> duel; // city, territory, team and defender of the one that he has paid for
    ActionParam settled; // what he was told of his last one
    int extra = 0; // of the tickets, those bought and not yet used, also on earlier days
};

/// The map of the city war. Who holds what is kept with the teams.
namespace Cities {

inline constexpr Deed kFought { "city war fought" }; // 1 for a victory
inline constexpr int kGroupCount = 4;

struct Holder {
    Player* player = nullptr;
    int teamId = 0;
    const CityTeam* team = nullptr;
};
struct Yield {
    int gold = 0, score = 0;
};

inline GVGState Phase() { return CityWarClock::StateAt(ServerTime::Now()); }
inline const CityFighter& Of(const Player& player) { return player.State<CityFighter>(); }
inline int GroupOf(int guildId) { return (guildId - 1) % kGroupCount + 1; }
int Level(int city);
/// Who asks, once the invented players have taken their places. Refuses one without a guild.
Player& Asker(Call& call);

/// By territory.
std::map<int, Holder> Holders(Realm& realm, int city);
std::optional<Holder> HolderOf(Realm& realm, int city, int pos);
/// With that of his group's camp, which opens its first city.
std::map<int, int> Passes(const Player& player);
bool MayAttack(const Player& player, int city, int pos);

Yield YieldOf(int city, int pos, double hours);
/// Of one victory, as the territory's page promises it.
Yield PrizeOf(int city, int pos);
/// Since the team has put by the last time.
Yield Earned(Player& player, const CityTeam& team, DateTime until = ServerTime::Now());
/// Of the season, by city.
std::map<int, int> Scores(Player& player);
int Score(Player& player);
/// Guilds by what they have earned, the best first: in one city, or with 0 in all.
std::vector<std::pair<int, int>> GuildScores(Realm& realm, int city = 0);
std::vector<std::pair<int, int>> GroupScores(Realm& realm);
/// Of the player's guild.
int GuildScore(Player& player);
/// Counts a mission as taken; false when it isn't done, or was taken before.
bool TryTakeMission(Player& player, const DataGVGMission& mission);
/// What the missions of that type still hold for him; they count as taken.
Rewards::Items TakeMissions(Player& player, int type);

/// The team keeps what it has earned. A place starts its clock anew, also its own one.
void Move(Player& player, int teamId, int city, int pos);
/// All his teams leave their places.
void CallTeamsHome(Player& player);
/// What his teams have earned is put by at each midnight, as a day has its own decisive hour.
void PutByAtMidnight(Player& player);
/// What the territory's page tells too.
int WinPercent(const Player& attacker, int teamId, const Holder& defender);
/// Draws by these odds; a guard is beaten by who is stronger.
bool Beats(const Player& attacker, int teamId, const std::optional<Holder>& defender);
/// What a fight changes: places, passes and logs. A defender is told.
void Settle(Player& attacker, int teamId, int city, int pos, bool won);

ActionParam Teams(const Player& player, int syncType);
ActionParam Tickets(const Player& player);
ActionParam PassList(const Player& player);
/// Ends the season when its week is over, and lets a rival attack who has held a territory for long.
void Step(Realm& realm);
/// Of a guild, in this season.
int& GuildLikes(Realm& realm, int guildId);

}
