/*
 * Balloon stages, the guild boss and the boss of two players are built here from their table rows.
 * Each builder makes a prefab, gives it its components and hit points, and enters the results in
 * the battle's lists. The animals of balloons and of the guild boss also join the right side's
 * animals, while the coop boss is handed to its own manager.
 */
#include "battle/flow/GameManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BossBuilder.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "engine/render/Drawables.h"
#include "features/guild/club/MyGuild.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/stages/StageLayoutTables.h"

namespace {

/// Throws when the row's lists aren't of one length.
BalloonATKAndDamage& MakeBalloon(const DataStage_balloon& row, size_t i)
{
    constexpr float kGrip = 0.6f; // below the rope's origin
    Node& root = BossBuilder::Make("Prefabs/Balloon", BossBuilder::kOffStage);
    Node& rope = *root.Find("rope");
    root.Find("Balloon/Icon")->Get<PictureDrawable>()->SetPictureName(row.icon.at(i));
    rope.Get<PictureDrawable>()->SetPictureName(row.ropeIcon.at(i));
    BalloonRope::ILAddComponent(rope, root);

    // The animal is hung at the rope first and then moved under the root, so that it is the rope's
    // sibling; `_hangTrans` keeps the link to the rope.
    Node& animal = BossBuilder::HangAnimal(row.aniID[i], row.aniID[i], rope, kGrip, rope);
    animal.SetParent(&root);
    AnimalATKAndDamage& hung = animal.Add<AnimalATKAndDamage>();
    hung._hangTrans = rope;
    hung.Level = 1;
    hung.Hp = row.aniHp.at(i);

    BalloonATKAndDamage& balloon = root.Add<BalloonATKAndDamage>();
    balloon.id = static_cast<int>(i);
    balloon.connectAnimal = animal;
    balloon.Level = 1;
    balloon.Hp = row.hp.at(i);
    balloon.spawnPos = Floating::InWorld(row.spawm_pos.at(i));
    // This list alone may be shorter than the others: a balloon without an entry gets no further
    // places.
    balloon.PosChangeList = i < row.pos_change.size() ? row.pos_change[i] : std::vector<Vec2>();
    balloon.spawnTurn = row.spawn_turns.at(i);
    BossBuilder::SetSide(root, "Right");
    root.SetScale(Vec2 { -1, 1 } * GameDefines::WorldSizeCoe); // its animal looks at the player
    return balloon;
}

}

void GameManager::InstantiateBalloons(ATKList& atkList)
{
    const DataStage_balloon& row
        = *TableStage_balloon::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
    _balloonLoseCount = row.lose_count;
    // The number of animals in the row decides how many balloons there are. Balloon and animal
    // enter the attack list as separate targets.
    for (size_t i = 0; i < row.aniID.size(); ++i) {
        BalloonATKAndDamage& balloon = MakeBalloon(row, i);
        atkList.push_back(balloon);
        atkList.push_back(*balloon.connectAnimal->Get<ATKAndDamage>());
        _rightAnimalList.push_back(balloon.connectAnimal);
        _balloonList.push_back(balloon.GetNode());
        // This comes last, when the balloon is in the lists, so that one due in the opening turn
        // can start right away.
        balloon.CheckSpawn();
    }
}

void GameManager::InstantiateGuildBoss(ATKList& atkList)
{
    constexpr Vec2 kFirstPlace { 31, 19 };
    const auto guild = MyGuild::Get();
    CurBossStageID = guild->CurBossStageID;
    const DataGuildBoss& row = *TableGuildBoss::Instance().GetData(static_cast<uint32_t>(CurBossStageID));
    _guildBoss = BossBuilder::Make("Prefabs/Balloon_Boss", kFirstPlace);
    // A boss with nothing left still enters with 1 hit point, which IsBeatenGuildBoss treats as
    // beaten. The parts are not initialised here, only added to the list.
    const ATKList parts = BossBuilder::Rig(_guildBoss->Add<BossItem>(),
        { row.BossID, row.BossID, row.BossLevel, std::max(1.f, guild->CurBossHp), true, "Right" });
    atkList.insert(atkList.end(), parts.begin(), parts.end());
    // The animal is the last part that Rig returns; the bombs rely on the same order.
    _rightAnimalList.push_back(parts.back()->GetNode());
}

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
    // The place has to be drawn before GetBossPos is asked for it below.
    coop.RandomPos();
    Node& root = BossBuilder::Make("Prefabs/Balloon_Boss_2VE", coop.GetBossPos());
    BossItem_2VE& boss = root.Add<BossItem_2VE>();
    const BossBuilder::Plan plan { row.bossID, row.bossID, row.bossLevel, static_cast<float>(row.bossHp), true,
        "2VEBoss" };
    // A boss part's Init copies the pool of the item above it, so it must wait until Rig has been
    // given the plan with the hit points.
    for (const Ref<ATKAndDamage>& part : BossBuilder::Rig(boss, plan)) {
        part->Init();
    }
    root.SetScale(root.Scale() * kLarger);
    // The manager gets the boss last, when its parts are initialised and its size is final.
    coop.InitBoss(boss);
}
