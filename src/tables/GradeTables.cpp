/*
 * Supplies the Instance functions of the tables for ranks, champions, streaks and related prices.
 * Each forwards to Singleton with its own class as the key, so two tables never share an object
 * even where their rows look alike.
 */
#include "tables/GradeTables.h"
#include "core/Manager.h"

TableChampionGradeConfig& TableChampionGradeConfig::Instance()
{
    return Singleton<TableChampionGradeConfig>::Instance();
}

TableRankStar& TableRankStar::Instance() { return Singleton<TableRankStar>::Instance(); }

TableChampionConfig& TableChampionConfig::Instance() { return Singleton<TableChampionConfig>::Instance(); }

TablePvpMoneyGain& TablePvpMoneyGain::Instance() { return Singleton<TablePvpMoneyGain>::Instance(); }

TableRankWinStreak& TableRankWinStreak::Instance() { return Singleton<TableRankWinStreak>::Instance(); }

TableRunAwayPrice& TableRunAwayPrice::Instance() { return Singleton<TableRunAwayPrice>::Instance(); }

TableStreakScoreAdd& TableStreakScoreAdd::Instance() { return Singleton<TableStreakScoreAdd>::Instance(); }
