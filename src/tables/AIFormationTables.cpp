/*
 * Gives each of these tables one shared reader through `Singleton`; the definitions stand here so
 * that the header needn't include the manager.
 */
#include "tables/AIFormationTables.h"
#include "core/Manager.h"

TableAIDataCaculator& TableAIDataCaculator::Instance() { return Singleton<TableAIDataCaculator>::Instance(); }

TableAIGuild& TableAIGuild::Instance() { return Singleton<TableAIGuild>::Instance(); }

TablePvPAI& TablePvPAI::Instance() { return Singleton<TablePvPAI>::Instance(); }

TableNewbeePVPRobot& TableNewbeePVPRobot::Instance() { return Singleton<TableNewbeePVPRobot>::Instance(); }
