/*
 * Hands out the shared readers of TableNewBee and TableNewbee2, two separate classes.
 */
#include "tables/TutorialTables.h"
#include "core/Manager.h"

TableNewBee& TableNewBee::Instance() { return Singleton<TableNewBee>::Instance(); }

TableNewbee2& TableNewbee2::Instance() { return Singleton<TableNewbee2>::Instance(); }
