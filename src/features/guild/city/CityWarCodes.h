#pragma once

/// The numbers that the city war's requests and tables go by.
namespace CityWarCodes {

enum TeamChange { kFetchTeams, kSetTeams, kEnterSafeArea, kAbandon, kCollect, kCollectAll, kFirstTeam };
enum Ranking { kPlayers = 1, kGuilds, kGroups };
enum LogKind { kAttacks = 1, kDefences };
enum EnemyChange { kFetchEnemies, kAddEnemy, kRemoveEnemy };
enum MissionKind { kAnyMission, kDaily, kSeason };

inline constexpr int kGoldItem = 81142, kScoreItem = 81143;
inline constexpr int kSafeAreas = 7;
inline constexpr int kLikesADay = 3; // in each ranking
inline constexpr int kSweepTickets = 10;
inline constexpr int kGuardPower = 1000;

constexpr int DistrictOf(int mineId) { return (mineId - 1) / 8 + 1; }

}
