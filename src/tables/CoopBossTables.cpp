/*
 * Returns, by reference, the reader that `Singleton` holds for each of the `Table2VE` classes.
 */
#include "tables/CoopBossTables.h"
#include "core/Manager.h"

Table2VEBattlePos& Table2VEBattlePos::Instance() { return Singleton<Table2VEBattlePos>::Instance(); }

Table2VEBattleSkill& Table2VEBattleSkill::Instance() { return Singleton<Table2VEBattleSkill>::Instance(); }

Table2VEBattleStage& Table2VEBattleStage::Instance() { return Singleton<Table2VEBattleStage>::Instance(); }
