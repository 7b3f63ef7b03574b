/*
 * Finds the boss of a world boss battle among the parts on the right, using the stage's row that
 * Init loads.
 */
#include "battle/modes/WorldBossBattleManager.h"

#include "battle/Shorthand.h"
#include "settings/GameConfige.h"
#include "tables/modes/WorldBossTables.h"

WorldBossBattleManager::WorldBossBattleManager()
{
    // In other modes no row is loaded, so BossATK answers nothing.
    if (GameConfige::_gameType == GameType::World_Boss) {
        Init();
    }
}

void WorldBossBattleManager::Init()
{
    stageData = TableWorldBossStage::Instance().GetData(static_cast<uint32_t>(GameConfige::WorldBossStageID));
}

Maybe<ATKAndDamage> WorldBossBattleManager::BossATK()
{
    // The search is repeated on each call until it succeeds; then the part found is kept.
    if (!_bossATK && stageData) {
        const ATKList& parts = Battle().RightATKList();
        const auto boss = std::ranges::find_if(parts, [this](const Ref<ATKAndDamage>& part) {
            return part && part->_objType == ObjType::Animal && part->GetObjRealID() == stageData->typeID;
        });
        _bossATK = boss == parts.end() ? nullptr : boss->Get();
    }
    return _bossATK.Get();
}
