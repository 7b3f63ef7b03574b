#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"

#include <string>
#include <vector>

struct DevileBattlePerson {
    int UserID = 0;
    int Score = 0; // of all today's fights
    std::string Name;
    int BestScore = 0; // of one
    int ServerId = 0;
};

struct DevileBattleGuild {
    int GuildID = 0, Score = 0;
    std::string Name;
    int GuildMedalID = 0, ServerId = 0;
};

/// A goal that the leader's damage has reached.
struct DevilLeaderRecord {
    int ID = 0; // of the goal
    int DevilBattleID = 0, LeaderID = 0;
    std::string LeaderName;
    DateTime FinishiedTime;
};

/// The rankings of the world boss as they were last pushed, the best first.
class WorldBossData : public PlayerManager<WorldBossData> {
public:
    /// Asks for the pushes, unless that was done in the last three seconds.
    void AskForNews();
    /// From 1; 0: not ranked.
    int OwnRank() const;
    int OwnGuildRank() const;

    std::vector<DevileBattlePerson> PersonRankList;
    std::vector<DevileBattleGuild> ClubRankList;
    int ownScore = 0; // today's

private:
    DateTime _lastAsked;
};
