/*
 * Gives access to the single instance of each of three tables and works out what a bone building
 * yields.
 */
#include "tables/social/RedPacketTables.h"
#include "core/Manager.h"
#include "util/GuildSkill.h"

TableBoneBuild& TableBoneBuild::Instance() { return Singleton<TableBoneBuild>::Instance(); }

TableRedPacket& TableRedPacket::Instance() { return Singleton<TableRedPacket>::Instance(); }

TableQuabNode& TableQuabNode::Instance() { return Singleton<TableQuabNode>::Instance(); }

float DataBoneBuild::boneMaxTotal() const
{
    // With a value of 100 and a skill bonus of 20, type 1 yields 120 and any other type 100.
    constexpr int32_t kHoldingLimit = 1;
    return type == kHoldingLimit ? value + Util::GetGuildSkillAttribute(Util::BoneCountAdd) : value;
}

Maybe<const DataBoneBuild> TableBoneBuild::GetDataByTypeAndLevel(int type, int level) const
{
    return First([=](const DataBoneBuild& row) { return row.type == type && row.level == level; });
}
