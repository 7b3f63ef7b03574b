/*
 * Hands out the shared readers of the three stage tables, with one Singleton for each class.
 */
#include "tables/TutorialStageTables.h"
#include "core/Manager.h"

TableStageAbility& TableStageAbility::Instance() { return Singleton<TableStageAbility>::Instance(); }

TableStageNewbee& TableStageNewbee::Instance() { return Singleton<TableStageNewbee>::Instance(); }

TableTutotialStage& TableTutotialStage::Instance() { return Singleton<TableTutotialStage>::Instance(); }
