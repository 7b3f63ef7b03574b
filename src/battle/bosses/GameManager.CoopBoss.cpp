/*
 * Half a second after the start of the routine, the coop boss is built from its stage row, rigged,
 * initialised, enlarged and handed to the coop manager. The order matters: a place is drawn before
 * it is read, and parts are initialised after rigging.
 */
#include "battle/flow/GameManager.h"
#include "battle/bosses/BossBuilder.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/modes/P2VEBattleManager.h"
#include "tables/modes/CoopBossTables.h"

Routine GameManager::Wait2Instantiate2VEBoss()
{
    co_await Seconds(0.5f);
    Instantiate2VEBoss();
}

void GameManager::Instantiate2VEBoss()
{
    constexpr float kLarger = 1.3f;
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    const Data2VEBattleStage& row = *coop.BattleStageData();
    coop.RandomPos();
    Node& root = BossBuilder::Make("Prefabs/Balloon_Boss_2VE", coop.GetBossPos());
    BossItem_2VE& boss = root.Add<BossItem_2VE>();
    const BossBuilder::Plan plan { row.bossID, row.bossID, row.bossLevel, static_cast<float>(row.bossHp), true,
        "2VEBoss" };
    for (const Ref<ATKAndDamage>& part : BossBuilder::Rig(boss, plan)) {
        part->Init();
    }
    // The factor multiplies the scale the prefab already has, so a second pass would enlarge the
    // boss again.
    root.SetScale(root.Scale() * kLarger);
    coop.InitBoss(boss);
}
