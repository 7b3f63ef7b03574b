/*
 * Battles against balloons, the guild, world and coop bosses, and on the rescue map are set up
 * here, pushed into a chosen situation and checked for what follows. BeginAgainst picks the boss
 * before the stage is built; Hit deals damage without a throw, and CheckSkillAt jumps to a turn
 * and lets the coop boss's skill play out. Most of the state sits in the shared battle and manager
 * instances, so most tests that fight more than once call Reset in between. As with the beasts,
 * ids from 100000 are on the left.
 */
#include "battle/ai/CreateAIFormation.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/camera/CameraViews.h"
#include "battle/flow/BattleTally.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/SideState.h"
#include "battle/weapons/Weapon.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/player/PlayerBattle.h"
#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/BattleSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "tests/battle/HeadlessBattle.h"
#include "tests/battle/bosses/BossFixtures.h"
#include "tests/battle/weapons/Throwing.h"
#include "util/Random.h"
#include "util/battle/BattleSync.h"

#include <gtest/gtest.h>

namespace {

class BossBattle : public testing::Test, public HeadlessBattle {
protected:
    // The enemy formation is a copy of its own, separate from the player's, and has to be in place
    // before BeginStage.
    void BeginAgainst(GameType type, int stage = 1)
    {
        ChooseBoss(type);
        PlayerBattle::Instance().enemyFormation = MakePtr<FormationData>(Formation());
        BeginStage(stage, Formation());
    }
    static void Hit(ATKAndDamage& part, float damage)
    {
        part.TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
    }
    static P2VEBattleManager& Coop() { return P2VEBattleManager::Instance(); }
    // Turns between two calls are skipped, not played, so only what CheckSkill itself counts goes
    // on. The 2.2 seconds give a skill or an item time to take effect before the test looks.
    void CheckSkillAt(int turn)
    {
        Battle().SetTurns(turn);
        Coop().CheckSkill();
        Step(2.2f);
    }
    bool HasSent(int action) const { return std::ranges::count(Sent(), action) > 0; }

    Util::RepeatableRandom _repeatable { 3 };
};

TEST_F(BossBattle, TheBalloonStageIsWonByShootingAndLostByWaiting)
{
    BeginAgainst(GameType::Stage_balloon, 9);
    BalloonATKAndDamage& late = *BalloonATKAndDamage::GetComponent(Battle().Balloons().All()[3]);
    Hit(late, 10);
    EXPECT_EQ(late.Hp, 70);
    ASSERT_TRUE(PlayToEnd());
    EXPECT_TRUE(Battle().HasWon());

    Reset();
    BeginAgainst(GameType::Stage_balloon, 9);
    // Nobody shoots here. The limit of 600 seconds only keeps a battle that doesn't end from
    // hanging the test.
    for (int second = 0; second < 600 && !Battle().IsOver(); ++second) {
        Step(1);
    }
    EXPECT_EQ(Battle().GameState(), GameState::GameOver);
    EXPECT_EQ(Battle().Balloons().Lost(), ToInt(Battle().Balloons().All().size())) << "it waits for the last one";
}

TEST_F(BossBattle, AnEmptyFieldBringsTheNextBalloonForward)
{
    BeginAgainst(GameType::Stage_balloon, 9);
    const auto balloon = [](size_t i) { return BalloonATKAndDamage::GetComponent(Battle().Balloons().All()[i]); };
    Step(3);
    // The first is hit on the balloon itself and the second on the animal it carries, so the field
    // is emptied in both ways. The balloon freed of its animal must end up above 25 while the
    // animal's body lies below 18.
    Hit(*balloon(0), 1000);
    Hit(*balloon(1)->connectAnimal->Get<ATKAndDamage>(), 1000);
    Step(2);
    EXPECT_LT(balloon(0)->GetNode().WorldPosition().y, 21);
    EXPECT_GT(balloon(1)->GetNode().WorldPosition().y, 25);
    EXPECT_LT(balloon(1)->connectAnimal->Find("pelkoBody")->WorldPosition().y, 18);
    // Without positions to move through, the third balloon can't come forward; the check has to
    // pass over it and make the fourth one attackable.
    balloon(2)->PosChangeList.clear();
    Battle().Balloons().CheckHasBalloonInBattle();
    EXPECT_FALSE(balloon(2)->isSpawn);
    EXPECT_TRUE(balloon(3)->CanBeAttack());
}

TEST_F(BossBattle, TheGuildBossSharesOnePoolAndIsHurtByItsBombs)
{
    BeginAgainst(GameType::Stage_Boss);
    const BossItem& boss = *Battle().GuildBoss().Boss()->Get<BossItem>();
    // Hits on two different parts come out of the same 12000: 11900 is read from a part that
    // wasn't hit itself, then the boss shows 11800.
    Hit(*Battle().RightATKList()[0], 100);
    EXPECT_EQ(Battle().RightATKList()[3]->Hp, 11900);
    Hit(*Battle().RightATKList()[3], 100);
    EXPECT_EQ(boss.Hp, 11800) << "what he eats gives him nothing back";
    // The pool is set to a known value first, so the bomb's share can be read off: from 11900 to
    // 11860 is 40.
    boss.GetNode().Get<BossItem>()->SetPool(11900);
    Battle().SetTurns(1);
    Battle().GuildBoss().CheckSpawnBomb();
    Step(2.1f);
    Hit(*Battle().GuildBoss().Bombs().at(0)->Find("Balloon")->Get<ATKAndDamage>(), 60);
    Step(4); // partly in slow motion
    EXPECT_EQ(Battle().GuildBoss().Bombs().size(), 1u);
    EXPECT_EQ(boss.Hp, 11860);
    Hit(*Battle().RightATKList()[1], 1e6f);
    // However large the hit, the guild's boss keeps 1 Hp.
    EXPECT_EQ(boss.Hp, 1);
}

/// Who has thrown at the guild's boss rests, and the boss's own pillow puts to sleep.
TEST_F(BossBattle, ASleeperKeepsNobodyFromThrowingAtTheGuildBoss)
{
    BeginAgainst(GameType::Stage_Boss);
    const NodeList& team = Battle()._leftAnimalList;
    team[0]->Get<ATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::睡眠, ._damageCounts = 7 });
    for (size_t i = 1; i < team.size(); ++i) {
        // The sleeper's 7 is lower than any rest here, yet he isn't the one let through. Among
        // those who are awake the lowest rest, 10 against 30, may throw, so that the side isn't
        // stuck.
        const int rest = i == 3 ? 10 : 30;
        team[i]->Get<ATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::恐惧, ._damageCounts = rest });
    }
    EXPECT_TRUE(Battle().CheckCanAttack(team));
    EXPECT_TRUE(Battle().CanAniamlAttack(*team[3]));
    EXPECT_FALSE(Battle().CanAniamlAttack(*team[1]));
}

TEST_F(BossBattle, IceLastsItsTurnsOnWhatHangsFromABalloon)
{
    for (const GameType type : { GameType::Stage_Boss, GameType::Stage_balloon }) {
        Reset();
        BeginAgainst(type, type == GameType::Stage_balloon ? 9 : 1);
        ATKAndDamage& animal = *Battle()._rightAnimalList[0]->Get<ATKAndDamage>();
        animal.AddContinueDamage({ ._buffType = BuffType::冰块, ._damageCounts = 3 });
        // One pass takes one turn off, from 3 to 2. An animal under a balloon that was counted
        // twice would show 1.
        Battle().CheckContinueDamage();
        EXPECT_EQ(GameManager::GetBuffRest(animal.GetNode(), BuffType::冰块), 2) << static_cast<int>(type);
    }
}

TEST_F(BossBattle, OneSpitPoisonsTheGuildsBossOnce)
{
    ChooseBoss(GameType::Stage_Boss);
    BeginStage(1, Throwing::WithFront(Animals::Type(Species::Snake)));
    ATKAndDamage& boss = *Battle()._rightAnimalList[0]->Get<ATKAndDamage>();
    // The throw is aimed at a far point and the hit is dealt by hand, so this is the one contact
    // that counts. The boss has several parts on one pool, but the poison may be listed only once.
    Throwing::ThrowAt(true, { 0, 100 }).takeDamage(boss);
    Step(0.6f);
    EXPECT_EQ(
        std::ranges::count(boss.GetContinueDamageInfoList(), BuffType::毒蛇武器, &ContinueDamageInfo::_buffType), 1);
}

TEST_F(BossBattle, HisBombsTakeNothingFromAPanda)
{
    ChooseBoss(GameType::Stage_Boss);
    BeginStage(1, Throwing::WithFront(Animals::HeroType(Species::Panda), 5));
    ATKAndDamage& panda = Throwing::AnimalAt(true, Throwing::kFront);
    Step(0.1f);
    // Read after a first short step, so that the strength the panda has from the start is already
    // in it.
    const float before = panda.Get伤害加成();
    Battle().SetTurns(1);
    Battle().GuildBoss().CheckSpawnBomb();
    Step(0.1f);
    EXPECT_EQ(panda.Get伤害加成(), before);
    // The count of living rivals is changed directly. This shows that the bonus does react, so the
    // equality above means something.
    Battle().RightAliveAnimalCount = 0;
    EXPECT_GT(panda.Get伤害加成(), before) << "a rival that has fallen gives it strength";
}

TEST_F(BossBattle, WhomABalloonCarriesOffIsNoTargetAnyMoreAndNoPrey)
{
    ChooseBoss(GameType::Stage_balloon);
    BeginStage(9, Throwing::WithFront(Animals::HeroType(Species::Panda), 5));
    ATKAndDamage& panda = Throwing::AnimalAt(true, Throwing::kFront);
    Step(3);
    const float before = panda.Get伤害加成();
    BalloonATKAndDamage& balloon = *BalloonATKAndDamage::GetComponent(Battle().Balloons().All()[0]);
    // Kept apart from the balloon, so the same animal can still be looked up once it has been
    // carried off.
    const Ref<Node> animal = balloon.connectAnimal;
    // Looks in the list of animals and in the list of parts, since being left in either one would
    // keep it a target.
    const auto isTarget = [&] {
        return std::ranges::count(Battle()._rightAnimalList, animal) > 0
            || std::ranges::count(Battle().Parts(false), Ref<ATKAndDamage>(animal->Get<ATKAndDamage>().Get())) > 0;
    };
    EXPECT_TRUE(isTarget());
    // Puts the balloon at the end of its path, so the next turn's end makes it fly away without
    // playing all the turns before.
    balloon.PosChangeCounts = balloon.PosChangeList.size();
    balloon.ApplyFlyWhenTurnsOver();
    EXPECT_TRUE(balloon.flyAway);
    EXPECT_FALSE(isTarget());
    EXPECT_EQ(Battle().Balloons().Lost(), 1);
    Step(0.1f);
    EXPECT_EQ(panda.Get伤害加成(), before);
    // An animal that is shot down does strengthen the panda, unlike the one that flew away.
    Hit(*BalloonATKAndDamage::GetComponent(Battle().Balloons().All()[1])->connectAnimal->Get<ATKAndDamage>(), 1000);
    Step(0.1f);
    EXPECT_GT(panda.Get伤害加成(), before);
}

TEST_F(BossBattle, TheViewOfBalloonsKeepsItsHeightWhileOthersComeFromBelow)
{
    for (const GameType type : { GameType::Stage_balloon, GameType::Stage_Boss }) {
        Reset();
        BeginAgainst(type, type == GameType::Stage_balloon ? 9 : 1);
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        if (type == GameType::Stage_Boss) {
            Battle().GuildBoss().CheckSpawnBomb();
            // Makes sure that something really comes from below; otherwise the camera's height
            // would prove nothing.
            ASSERT_FALSE(Battle().GuildBoss().Bombs().empty());
        }
        Battle().SetGameState(GameState::AnimalsLaugh);
        ASSERT_TRUE(StepUntil(GameState::StoneFlying));
        EXPECT_FLOAT_EQ(Camera::Main()->GetNode().Position().y, CameraViews::StaticHeight);
    }
}

TEST_F(BossBattle, AGiraffesBlastLeavesBalloonsWhole)
{
    BeginAgainst(GameType::Stage_balloon, 9);
    Step(3);
    ATKAndDamage& balloon = *BalloonATKAndDamage::GetComponent(Battle().Balloons().All()[0]);
    const float before = balloon.Hp;
    // The weapon is made right at the balloon's body and its damage is dealt directly, so
    // unchanged Hp can't come from a miss.
    Weapon& weapon = MakeWeapon(15, balloon.GetBodyTrans().WorldPosition());
    Node& thrower = *Battle()._leftAnimalList[0];
    weapon.InitWeaponData(15, thrower, thrower, true, true);
    weapon.takeDamage(balloon);
    EXPECT_EQ(balloon.Hp, before);
}

TEST_F(BossBattle, AFloorOfTheTowerSetsHowFragileAllAre)
{
    // In the first two cases the number itself becomes the factor. The last two give 3: once
    // because the number is 0, once because the rule has nothing to do with it, so its 20 must not
    // be used.
    constexpr struct {
        BattleSpecialType rule;
        float number, factor;
    } kCases[] = { { BattleSpecialType::双方伤害受伤增加, 6, 6 }, { BattleSpecialType::敌人每两回合产生反弹, 2, 2 },
        { BattleSpecialType::敌人每两回合产生反弹, 0, 3 }, { BattleSpecialType::敌人绳子减伤, 20, 3 } };
    for (const auto& each : kCases) {
        // Rule, number and battle id must be set before the battle begins, because the factor is
        // read right after that.
        GameConfige::battleSpecialType = each.rule;
        GameConfige::battleSpecialParam = each.number;
        TrialTowerManager::Instance().CurrentBatttleID = 1;
        BeginAgainst(GameType::Stage_Trial_Tower);
        EXPECT_EQ(GameDefines::TowerModeDamageRate, each.factor) << static_cast<int>(each.rule);
    }
}

TEST_F(BossBattle, GuildAndWorldBossRunToTheirReports)
{
    BeginAgainst(GameType::Stage_Boss);
    ASSERT_TRUE(PlayToEnd());
    Step(3);
    EXPECT_GT(Battle().Tally().BossDamage(), 0);
    // What the boss has left and what the tally has counted must add up to his 12000, give or take
    // 1.
    EXPECT_NEAR(Battle().GuildBoss().Boss()->Get<BossItem>()->Hp, 12000 - Battle().Tally().BossDamage(), 1);
    EXPECT_EQ(Battle().GameState(), GameState::GameOver); // it cannot be killed

    Reset();
    BeginAgainst(GameType::World_Boss);
    EXPECT_EQ(WorldBossBattleManager::Instance().BossATK()->GetObjRealID(), 20019);
    ASSERT_TRUE(PlayToEnd());
    Step(3);
    EXPECT_GT(WorldBossBattleManager::Instance().SumDamage, 0);
    EXPECT_TRUE(HasSent(4017));
}

TEST_F(BossBattle, TheCoopBossRunsToItsReport)
{
    BeginAgainst(GameType::P2VE);
    // No partner or server answers here, so the callback gives their signals: it lets the game
    // start while it waits for the other player, and switches the turn once the battle is held up
    // before the next one.
    ASSERT_TRUE(PlayToEnd([&] {
        Battle()._canStartGame = Battle().GameState() == GameState::WaitingForEmReady;
        if (Battle().GameState() == GameState::CheckGotoNextTurn && !Battle()._canGoToNextTurn) {
            LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurn); // as the server would
        }
    }));
    EXPECT_GT(Coop().P2VESumDamage, 0);
    EXPECT_GT(Battle().Turns(), 4);
    Step(3);
    EXPECT_TRUE(HasSent(2786));
}

TEST_F(BossBattle, ABoarsBombReachesTheCoopBossFromEveryPlace)
{
    for (const int place : { 1, 2, 5, 8, 9, 12 }) {
        Reset();
        ChooseBoss(GameType::P2VE);
        // Every place gets a fresh battle with the boar standing there, as the path to the boss
        // differs with the place.
        FormationData team = Formation();
        team.actorsDic.Get(place)->typeId = 20022;
        team.actorsDic.Get(place)->star = 5;
        Begin(team);
        Step(3);
        AnimalATKAndDamage& boss = *Coop().Boss()->GetBelow<AnimalATKAndDamage>();
        const float before = boss.Hp;
        const Ref<Weapon> bomb
            = Throwing::ThrowAt(Throwing::AnimalAt(true, place), boss.GetBodyTrans().WorldPosition());
        // Ends as soon as the bomb is gone, or after three seconds if it never goes off.
        for (float time = 0; bomb && time < 3; time += kFrame) {
            Step(kFrame);
        }
        EXPECT_LT(boss.Hp, before) << place;
    }
}

TEST_F(BossBattle, AnAnnouncedSkillFiresLaterUnlessTheBossIsFrozen)
{
    for (const bool frozen : { false, true }) {
        Reset();
        BeginAgainst(GameType::P2VE);
        // Leaves the boss a single skill, so that nothing else can put the animals to sleep or
        // disturb the count.
        const_cast<Data2VEBattleStage&>(*Coop().BattleStageData()).skills = { 1 };
        Step(1);
        CheckSkillAt(3);
        AnimalATKAndDamage& boss = *Coop().Boss()->GetBelow<AnimalATKAndDamage>();
        EXPECT_TRUE(boss.IsEnemy());
        Hit(boss, 1);
        // Both runs make the same calls; a count of 0 stands for ice that doesn't hold him.
        boss.AddContinueDamage({ ._buffType = BuffType::冰块, ._damageCounts = frozen ? 1 : 0 });
        Step(0.2f);
        const auto sleepers = [] {
            return std::ranges::count_if(Battle()._leftAnimalList,
                [](const Ref<Node>& node) { return GameManager::IsObjGetBuff(*node, BuffType::睡眠); });
        };
        // Announced in turn 3, the skill must still be silent in turn 4 and strike in turn 5,
        // where three animals fall asleep, or none if the boss was frozen.
        CheckSkillAt(4);
        EXPECT_EQ(sleepers(), 0);
        CheckSkillAt(5);
        Battle().CheckContinueDamage(); // their turn is about to begin
        EXPECT_EQ(sleepers(), frozen ? 0 : 3);
    }
}

TEST_F(BossBattle, WhoHasThrownAtTheCoopBossStillCountsAsTheThrowerWhenHeHasStruckBack)
{
    for (const Species species : { Species::Gorilla, Species::Lamb, Species::Koala }) {
        Reset();
        ChooseBoss(GameType::P2VE);
        Begin(Throwing::WithFront(Animals::Type(species)));
        // The start has to be allowed anew in each frame while the game waits for the partner.
        // Returns false after 30 seconds without the wanted state.
        const auto awaitState = [this](GameState state) {
            for (float time = 0; time < 30 && Battle().GameState() != state; time += kFrame) {
                Battle()._canStartGame = Battle().GameState() == GameState::WaitingForEmReady;
                Step(kFrame);
            }
            return Battle().GameState() == state;
        };
        ASSERT_TRUE(awaitState(GameState::WaitingForLeftInput));
        AnimalATKAndDamage& thrower = Throwing::AnimalAt(true, Throwing::kFront);
        for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
            part->Hp = part->InitialHp = 10000; // he can't fell it
        }
        ATKAndDamage& weakest = Throwing::AnimalAt(true, 1);
        // Half of its InitialHp, so it is clearly the weakest and has room to be healed.
        weakest.Hp = 5000;
        thrower.AddAnimalBuff(BuffType::猩猩之力, 0);
        Throwing::ThrowAt(thrower, { 0, 100 });
        EnemyAI::Instance().OPEN_COMPONENT = true;
        // Waits for the boss's attack to begin and then to end, so the checks see the state after
        // he has struck back.
        ASSERT_TRUE(awaitState(GameState::P2VEBossAttack));
        ASSERT_TRUE(awaitState(GameState::CheckGotoNextTurn));
        EXPECT_EQ(thrower.GetAnimalBuffCounts(BuffType::猩猩之力), 0);
        // Compared with a truth value: exactly one such entry for the lamb, none for the others.
        EXPECT_EQ(std::ranges::count(
                      thrower.GetContinueDamageInfoList(), BuffType::绵羊给武器Buff, &ContinueDamageInfo::_buffType),
            species == Species::Lamb);
        EXPECT_EQ(weakest.Hp > 5000, species == Species::Koala);
        EXPECT_TRUE(std::ranges::any_of(Battle().Parts(true), [&](const Ref<ATKAndDamage>& part) {
            // The weakest is left out because it was below its InitialHp from the start and would
            // pass without any hit.
            return part != &weakest && part->Hp < part->InitialHp;
        })) << "the boss hits";
    }
}

/// The hit that makes him forget it may have missed on one client.
TEST_F(BossBattle, ThePartnersAccountTellsWhatTheCoopBossHasAnnounced)
{
    BeginAgainst(GameType::P2VE);
    Step(1);
    // Writes the boss's side into a record, turns it into text and reads it back, so the check
    // also covers what the text form keeps.
    const auto account = [] {
        AttackOverNetInfo record;
        SideState::AddBossSide(record);
        return *SideState::ReadAccount(Util::ConverToString_SyncAttackInfo(record, ','));
    };
    CheckSkillAt(3);
    // Two accounts of the same skill: one from before the hit, when it is still announced, and one
    // from after it, when it has been forgotten.
    const AttackOverNetInfo missed = account();
    AnimalATKAndDamage& boss = *Coop().Boss()->GetBelow<AnimalATKAndDamage>();
    Hit(boss, 1);
    boss.AddContinueDamage({ ._buffType = BuffType::冰块, ._damageCounts = 1 });
    Step(0.2f);
    const AttackOverNetInfo hit = account();
    ASSERT_TRUE(Coop().SkillList.empty());
    // The account wins over what this client has seen, in both directions: it brings the announced
    // skill back with one turn to go, and later removes it.
    SideState::SetBossSide(missed);
    ASSERT_EQ(Coop().SkillList.size(), 1u);
    EXPECT_EQ(Coop().SkillList[0].id, 1);
    EXPECT_EQ(Coop().SkillList[0].restTurn, 1);
    SideState::SetBossSide(hit);
    EXPECT_TRUE(Coop().SkillList.empty());

    const int his = Battle()._lastWeaponID = static_cast<int>(DamageType::冰块);
    const AttackOverNetInfo side = SideState::GetInfo(true);
    // Set to something else first, so the old value can only come back from the account.
    Battle()._lastWeaponID = 1;
    SideState::SetLife(side, true);
    EXPECT_EQ(Battle()._lastWeaponID, his) << "a chinchilla throws the same on both";
}

/// The shot may have missed on the partner's client.
TEST_F(BossBattle, ThePartnersShotKillsTheCoopBossOnlyByHisAccount)
{
    BeginAgainst(GameType::P2VE);
    Step(1);
    GameConfige::_isPlayWithAI = false;
    AnimalATKAndDamage& boss = *Coop().Boss()->GetBelow<AnimalATKAndDamage>();
    Coop().Boss()->Get<BossItem>()->SetPool(10);
    // The partner's turn has to come first, as the own shot kills. The same deadly hit leaves the
    // boss alive in turn 1 and fells him in turn 2.
    for (const int turn : { 1, 2 }) { // the partner's, then the own one
        Battle().SetTurns(turn);
        Hit(boss, boss.Hp);
        EXPECT_EQ(boss.Hp > 0, turn == 1);
    }
}

/// A piglet in front swallows all the boss's shots, and nothing else limits the turns.
TEST_F(BossBattle, EveryCoopBossEndsAFightThatDragsOn)
{
    BeginAgainst(GameType::P2VE);
    constexpr int kImpatience = 5;
    for (const Data2VEBattleStage& stage : Table2VEBattleStage::Instance().Values()) {
        // Each stage must list this skill exactly once, or a fight on that stage could go on
        // without end.
        EXPECT_EQ(std::ranges::count(stage.skills, kImpatience), 1) << stage.id;
    }
    Step(1);
    CheckSkillAt(40);
    EXPECT_EQ(Battle().LeftAliveAnimalCount, 6) << "it warns first";
    // Eleven more turns, 41 to 51, must be enough to fell all six animals that were still alive
    // after the warning.
    for (int turn = 41; turn < 52; ++turn) {
        CheckSkillAt(turn);
    }
    EXPECT_EQ(Battle().LeftAliveAnimalCount, 0);
}

TEST_F(BossBattle, FoodHealsTheCoopBossAndBombsHurtThePlayers)
{
    BeginAgainst(GameType::P2VE);
    // With no skills left, changes in Hp come from the hit and the two items alone.
    const_cast<Data2VEBattleStage&>(*Coop().BattleStageData()).skills.clear();
    Step(1);
    const Maybe<BossItem> boss = Coop().Boss()->Get<BossItem>();
    const auto full = boss->Hp;
    // The food needs something to heal: the boss has to lose some Hp first, and must be back at
    // exactly the old value in the end.
    Hit(*Coop().AtkList()[0], 10);
    EXPECT_LT(boss->Hp, full);
    Coop().SpawnBomb(BombType::food);
    Coop().SpawnBomb(BombType::bomb);
    Step(2.2f);
    CheckSkillAt(2);
    EXPECT_EQ(Coop().AnimalList.size(), 5u);
    CheckSkillAt(4);
    EXPECT_EQ(Coop().AtkList().size(), 4u);
    EXPECT_EQ(boss->Hp, full);
    EXPECT_TRUE(
        std::ranges::any_of(Battle().LeftATKList(), [](const auto& part) { return part->Hp < part->InitialHp; }));
}

TEST_F(BossBattle, TheCoopBosssItemsFloatPastTheFormations)
{
    constexpr int kNearTheMiddle = 2, kItemsFarOut = 4; // layouts of the formation and of the boss's side
    ChooseBoss(GameType::P2VE);
    Begin(Formation(kNearTheMiddle));
    // The formations must have stopped swaying, or their own movement would exceed the 0.02
    // allowed below.
    Step(10);
    std::vector<std::pair<Ref<Node>, Vec2>> animals;
    for (const bool left : { true, false }) {
        for (const Ref<Node>& animal : Battle().Animals(left)) {
            Node& body = *animal->Find("pelkoBody");
            animals.emplace_back(body, body.WorldPosition());
        }
    }
    // The layout is chosen before the item is made, since that decides where it floats.
    Coop().CurPosID = kItemsFarOut;
    Coop().SpawnBomb(BombType::food);
    for (float time = 0; time < 3; time += kFrame) {
        Step(kFrame);
        for (const auto& [body, place] : animals) {
            ASSERT_LT(Vec2::Distance(body->WorldPosition(), place), 0.02f);
        }
    }
}

TEST_F(BossBattle, OnTheRescueMapAFallenAnimalShootsBackAndHeals)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    // The battle begins as an ordinary one and only then becomes a rescue battle, so both sides
    // hang from the usual formation.
    GameConfige::_gameType = GameType::Stage_Rescue;
    RescueModeManager::Instance().buffList = { 13, 31, 1 };
    Battle()._lastAttacker = Part(8000).GetNode();
    // With 1 Hp left, the quarter can be added in full without reaching the limit: an InitialHp of
    // 100 would give 26.
    Part(101000).Hp = 1;
    Hit(Part(108000), 1e6f);
    EXPECT_FLOAT_EQ(Part(101000).Hp, 1 + Part(101000).InitialHp / 4);
    EXPECT_EQ(Battle().CurrentWeapon()->Get<Weapon>()->_damageType, DamageType::冰球);
    Step(6);
    EXPECT_TRUE(
        std::ranges::any_of(Battle().RightATKList(), [](const auto& part) { return part->Hp < part->InitialHp; }));
}

TEST_F(BossBattle, TheRescuersMeteorsFallOnTheOpponentsInAnybodysTurn)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    GameConfige::_gameType = GameType::Stage_Rescue;
    RescueModeManager::Instance().buffList = { 33 };
    // Turn 1 is the opponents' own, and the animal that falls is one of theirs, so the meteors
    // can't depend on the player having the turn.
    Battle().SetTurns(1);
    Battle()._lastAttacker = Part(8000).GetNode();
    Hit(Part(8000), 1e6f); // by its own throw
    Battle().SetGameState(GameState::StoneFlying);
    ASSERT_TRUE(StepUntil(GameState::FireRainTransition)) << "the turn waits for them";
    Step(2);
    EXPECT_GT(Camera::Main()->GetNode().Position().x, GameDefines::_centerLineX);
    // Counts only parts that are hurt but alive, so the animal felled above doesn't pass for a
    // victim of the meteors.
    const auto suffers = [](const Ref<ATKAndDamage>& part) { return part->Hp > 0 && part->Hp < part->InitialHp; };
    EXPECT_TRUE(std::ranges::any_of(Battle().RightATKList(), suffers));
    EXPECT_TRUE(std::ranges::none_of(Battle().LeftATKList(), suffers));
}

TEST_F(BossBattle, TheStaggeredBuildingHangsTheSameFormations)
{
    // Lets the formation settle for four seconds, then notes Hp and place of every part under its
    // id, so two buildings can be compared whatever order their parts were made in.
    const auto state = [this] {
        Step(4);
        std::map<int, std::pair<float, Vec2>> parts;
        for (const bool left : { true, false }) {
            for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
                parts[part->ATKID] = { part->Hp, part->GetBodyTrans().WorldPosition() };
            }
        }
        return parts;
    };
    Begin(Formation());
    const auto atOnce = state();
    for (const bool left : { true, false }) {
        // Walks through a copy of the list, as destroying nodes may change the battle's own one.
        std::ranges::for_each(NodeList(Battle().Objects(left)), [](const Ref<Node>& node) { node->Destroy(); });
    }
    Battle().InitOrResetVariables();
    Battle().Start(Battle().Builder().DelayInstantiateTree());
    Step(4 * kFrame);
    // Still not ready after four frames: the building really is spread over time and not done at
    // once.
    EXPECT_FALSE(Battle().READY);
    auto staggered = state();
    ASSERT_EQ(staggered.size(), atOnce.size());
    for (const auto& [id, part] : atOnce) {
        // Hp must match exactly, while places may differ by less than 0.1, because the parts hang
        // and swing.
        EXPECT_EQ(staggered[id].first, part.first) << id;
        EXPECT_LT(Vec2::Distance(staggered[id].second, part.second), 0.1f) << id;
    }
}

TEST_F(BossBattle, TheDesignersToolWritesWholeFormations)
{
    CreateAIFormation tool;
    tool.dic.Set(3000, { 2, 1, 1 });
    tool.doooo();
    const std::vector<std::string> lines = Text::Split(*Files::ReadText(CreateAIFormation::Path()), "\n");
    // Must hold before lines are picked by index; the fourth is read below.
    ASSERT_GE(lines.size(), 4u);
    EXPECT_EQ(Util::GetJosnToFormationData(lines[3])->formationID, 3);
    EXPECT_EQ(Util::GetJosnToFormationData(lines[0])->actorsDic.Size(), 6u);
    EXPECT_FALSE(CreateAIFormation::Create(1, -1)); // no style fits
}

}
