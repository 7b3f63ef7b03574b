/*
 * Connects each of the ranking and competition tables with the one reader that Singleton keeps for
 * its type, so code that asks for a table through Instance reaches the same object wherever it
 * does so.
 */
#include "tables/RankRewardTables.h"
#include "core/Manager.h"

TableAllRankAward& TableAllRankAward::Instance() { return Singleton<TableAllRankAward>::Instance(); }

TableAllRankReward& TableAllRankReward::Instance() { return Singleton<TableAllRankReward>::Instance(); }

TableCompetitionAward& TableCompetitionAward::Instance() { return Singleton<TableCompetitionAward>::Instance(); }

TableCompetitionMail& TableCompetitionMail::Instance() { return Singleton<TableCompetitionMail>::Instance(); }

TableCupRule& TableCupRule::Instance() { return Singleton<TableCupRule>::Instance(); }

TableWeeklyRankReward& TableWeeklyRankReward::Instance() { return Singleton<TableWeeklyRankReward>::Instance(); }
