/*
 * Defines the Instance() accessors of the tables behind the formation builder and the random
 * formations. They are declared in the header and defined here, which keeps core/Manager.h out of
 * the header's includes.
 */
#include "tables/battle/AIBuildTables.h"
#include "core/Manager.h"

TableAIFormationConfig& TableAIFormationConfig::Instance() { return Singleton<TableAIFormationConfig>::Instance(); }

TableCreatAIFormation_DongWu& TableCreatAIFormation_DongWu::Instance()
{
    return Singleton<TableCreatAIFormation_DongWu>::Instance();
}

TableCreatAIFormation_GunSheng& TableCreatAIFormation_GunSheng::Instance()
{
    return Singleton<TableCreatAIFormation_GunSheng>::Instance();
}

TableCreatAIFormation_LiuPai& TableCreatAIFormation_LiuPai::Instance()
{
    return Singleton<TableCreatAIFormation_LiuPai>::Instance();
}

TableRandFromation& TableRandFromation::Instance() { return Singleton<TableRandFromation>::Instance(); }
