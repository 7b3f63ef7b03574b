/*
 * Gives each of these tables its Instance, which returns the one reader Singleton keeps for that
 * class.
 */
#include "tables/RedPacketTables.h"
#include "core/Manager.h"

TableBoneBuild& TableBoneBuild::Instance() { return Singleton<TableBoneBuild>::Instance(); }

TableRedPacket& TableRedPacket::Instance() { return Singleton<TableRedPacket>::Instance(); }

TableQuabNode& TableQuabNode::Instance() { return Singleton<TableQuabNode>::Instance(); }
