/*
 * Provides one shared reader each for the beast table and the treasure skill table.
 */
#include "tables/AITreasureTables.h"
#include "core/Manager.h"

TableBeastForAI& TableBeastForAI::Instance() { return Singleton<TableBeastForAI>::Instance(); }

TableTreasureSkillForAI& TableTreasureSkillForAI::Instance() { return Singleton<TableTreasureSkillForAI>::Instance(); }
