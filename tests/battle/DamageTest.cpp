/*
 * Hits the parts of a standing formation and checks what it costs them, what is shown for it and
 * what lasts into later turns. A record goes either through the formula, which weighs bonuses,
 * element and defence, or straight to the hit points as direct damage. The game type and other
 * static settings decide where attributes come from, so tests set them after the battle has begun
 * and just before they ask. Lasting buffs are added to a part, gathered once a turn and paid when
 * the camera looks at it.
 */
#include "tests/battle/BattleFixture.h"

#include "battle/field/BoardMassManage.h"
#include "battle/flow/SidePowers.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/NetSync.h"
#include "core/player/PlayerBattle.h"
#include "engine/widget/Label.h"
#include "features/guild/GVGManager.h"
#include "services/ParticleManager.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/battle/bosses/BossFixtures.h"
#include "ui/widgets/FloatDamageItem.h"
#include "util/battle/BattleSync.h"
#include "util/room/AttributeDefines.h"

namespace {

class DamageTest : public BattleFixture {
protected:
    // Makes a record that still has to pass the formula, unlike the direct ones used elsewhere,
    // which cost exactly what they say.
    static DamageInfo Hit(float damage, DamageAttributeType element = DamageAttributeType::物理伤害)
    {
        DamageInfo info;
        info.乘以各系数后的伤害 = damage;
        info.伤害类型 = element;
        return info;
    }
};

TEST_F(DamageTest, TheFormulaWeighsAttackAgainstDefence)
{
    struct Case {
        const char* what;
        GameType mode; // friendly matches have no defence, city wars 10000 of each
        float damage;
        void (*change)(DamageInfo&);
        float expected;
        DamageAttributeType element = DamageAttributeType::物理伤害;
    };
    // Attack and defence of 10000 each halve the damage, and piercing 10000 takes that defence
    // away. Bonuses are added to the layer's factor, not multiplied with it: 100 * (2 + 0.5) is
    // 250. The layer's factor counts as at least 0.2, bonuses of 0.2 and 0.3 make 1.5, and a
    // negative sum takes nothing away. Level 0 leaves nine tenths. Fire and ice count in
    // thousandths, so 300 adds 30 to 100.
    const Case cases[] = {
        { "plain", GameType::FriendBattle, 100, [](DamageInfo&) {}, 100 },
        { "direct", GameType::GVG, 100, [](DamageInfo& i) { i.DirectDamage = 37; }, 37 },
        { "half defended", GameType::GVG, 100, [](DamageInfo&) {}, 50 },
        { "pierced", GameType::GVG, 100, [](DamageInfo& i) { i.伤害穿透 = 10000; }, 100 },
        { "layer and bonus", GameType::FriendBattle, 100, [](DamageInfo& i) { i.层级系数 = 2, i.伤害加成 = 0.5f; },
            250 },
        { "least layer", GameType::FriendBattle, 100, [](DamageInfo& i) { i.层级系数 = 0.1f; }, 20 },
        { "all bonuses", GameType::FriendBattle, 100,
            [](DamageInfo& i) { i.猎杀伤害加成 = 0.2f, i.割绳伤害加成 = 0.3f; }, 150 },
        { "no malus", GameType::FriendBattle, 100, [](DamageInfo& i) { i.所有伤害加成 = -0.5f; }, 100 },
        { "level 0", GameType::FriendBattle, 100, [](DamageInfo& i) { i.玩家等级 = 0; }, 90 },
        { "some fire", GameType::FriendBattle, 100, [](DamageInfo& i) { i.火焰强化 = 300; }, 130 },
        { "ice", GameType::FriendBattle, 100, [](DamageInfo& i) { i.冰冻强化 = 500; }, 150,
            DamageAttributeType::冰冻伤害 },
    };
    Begin(Formation());
    ATKAndDamage& target = Part(12000);
    for (const Case& c : cases) {
        GameConfige::_gameType = c.mode;
        DamageInfo info = Hit(c.damage, c.element);
        c.change(info);
        // Both are written by the call, so they start anew for each case; otherwise a result could
        // be left over from the one before.
        DamageAttributeType element = DamageAttributeType::物理伤害;
        float rate = 1;
        EXPECT_NEAR(target.GetDamageCount({ info }, element, rate), c.expected, 0.01f) << c.what;
        EXPECT_EQ(element, c.element) << c.what;
        EXPECT_EQ(rate, 1) << c.what;
    }
}

/// Then the next physics step is long in coming.
TEST_F(DamageTest, WhatFallsShowsItAtOnceAlsoInSlowMotion)
{
    Begin(Formation());
    Step(1);
    // A frame now moves game time on by only 6 percent of its length, so the shown hit points
    // can't rely on a physics step to catch up.
    Clock::SetScale(0.06f);
    // With the top rope all that hangs on it falls, and the loop below asks each part of that
    // side.
    Part(15000).TakeDamage(DamageInfo::Direct(DamageInfo::kDeadly), DamageType::石头, true, false);
    Step(kFrame);
    for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
        EXPECT_EQ(part->_lastHp, part->Hp) << part->ATKID;
    }
}

/// The pages that promise points say so.
TEST_F(DamageTest, FiftyPointsAreWorthALevel)
{
    Begin(Formation());
    GameConfige::_gameType = GameType::Rank;
    ATKAndDamage& animal = Part(112000);
    // Raised only to read what a level is worth, then lowered again, so that the points alone have
    // to bring the same gain.
    ++animal.Level;
    const float raised = animal.CheckHp();
    --animal.Level;
    EXPECT_LT(animal.CheckHp(), raised);
    PlayerBattle::Instance()._leftFormation->otherAttributeDic.Set(AttributeDefines::AnimalBody, 50);
    EXPECT_NEAR(animal.CheckHp(), raised, 0.01f);
}

/// Whoever watches may be stronger or weaker than those who fought.
TEST_F(DamageTest, InAReplayAHitCostsWhatItDid)
{
    constexpr int kHurt = 12000, kKilled = 9000, kTakenDown = 8000, kFinished = 5000;
    Begin(Formation());
    AttackOverNetInfo target, attacker;
    // What the recorded turn left behind: one hurt, one killed by a hit, one at 0 without a death
    // of its own, and one killed whose end waits for a beast.
    target._hpInfoList = { { .atkID = kHurt, .hp = 60 }, { .atkID = kKilled, .hp = -5, .dirDeath = 1 },
        { .atkID = kTakenDown, .hp = 0 }, { .atkID = kFinished, .hp = 0, .dirDeath = 1 } };
    // Stored under the present turn, target first and attacker after the ampersand, because the
    // replay looks its account up by turn.
    PlayerBattle::Instance()._rePlayBattleDataDic[Battle().Turns()].Set(NetSync::Account,
        Util::ConverToString_SyncAttackInfo(target, ',') + "&" + Util::ConverToString_SyncAttackInfo(attacker, ','));
    GameConfige::_replayType = ReplayType::NormalPVP;
    const auto hit = [](int id, float damage) {
        Part(id).TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
        return Part(id).Hp;
    };
    const float whole = Part(kHurt).Hp;
    EXPECT_EQ(hit(kHurt, 10), whole - 10);
    // A million would kill, but the account says that 60 were left, so the hit stops there. The
    // first hit of 10 was far from that and cost its own amount.
    EXPECT_EQ(hit(kHurt, 1e6f), 60);
    // The other way round: one point fells it, because the account has it dead by a hit.
    EXPECT_LE(hit(kKilled, 1), 0);
    EXPECT_LE(hit(kTakenDown, 1e6f), 0) << "a hit may have felled it before what it hung on";
    GiveBeasts(*PlayerBattle::Instance()._leftFormation, { 32004 });
    EXPECT_GT(hit(kFinished, 1), 0) << "its beast has yet to strike";
    // Marks the beast's attack of this turn as done; from then on the recorded death holds and one
    // point is enough.
    Battle().lastCheckBeastAttackTurn = Battle().Turns();
    EXPECT_LE(hit(kFinished, 1), 0);

    GameConfige::_gameType = GameType::Rank;
    // Such a power would set the sides apart if the watcher's own strength counted in a replay.
    PlayerData::Instance().PlayerHighestPower = 1'000'000;
    EXPECT_NEAR(SidePowers::Curve(true), 1, 0.01f) << "both sides are the same";

    // Closes the account. The next hit goes on from 60 and costs its full 20, instead of being
    // held at the recorded value.
    NetSync::Instance().AttackOverNetSet("", "", false);
    EXPECT_EQ(hit(kHurt, 20), 40) << "what lasts counts after the turn's account";
}

/// Achievements, replays and what lets go of its joint ask who fell by itself.
TEST_F(DamageTest, WhatBreaksAboveTakesOnlyTheLivingAlong)
{
    constexpr int kAnimal = 12000, kNeighbour = 9000, kTopRope = 15000;
    Begin(Formation());
    const auto destroy = [](ATKAndDamage& part) {
        part.TakeDamage(DamageInfo::Direct(DamageInfo::kDeadly), DamageType::石头, true, false);
    };
    const Node& board = Battle().Builder().allBoardMassManageList_.front()->GetNode();
    const auto half = [&](std::string_view name) -> ATKAndDamage& { return *board.Find(name)->Get<ATKAndDamage>(); };
    destroy(half("woodL"));
    destroy(half("woodM"));
    EXPECT_TRUE(half("woodL")._directDeath);
    EXPECT_FALSE(half("woodR")._directDeath);

    destroy(Part(kAnimal));
    // Another turn number tells the two deaths apart: what died in turn 0 must keep that turn when
    // the rope above it breaks in turn 5.
    Battle().SetTurns(5);
    destroy(Part(kTopRope));
    EXPECT_TRUE(Part(kAnimal)._directDeath);
    EXPECT_EQ(Part(kAnimal).DeathTurn, 0);
    EXPECT_FALSE(Part(kNeighbour)._directDeath);
    EXPECT_EQ(Part(kNeighbour).DeathTurn, 5);
}

TEST_F(DamageTest, SeveralRecordsAddUpAndTheStrictestCapShows)
{
    Begin(Formation());
    GameConfige::_gameType = GameType::FriendBattle;
    // The damages add up to 60, and the one element that isn't physical names the whole, though it
    // stands in the middle. Of the caps 0.5, 0.3 and 1.2 the least is reported, but it isn't
    // applied: the sum stays 60 and not 18.
    std::vector<DamageInfo> infos { Hit(10), Hit(20, DamageAttributeType::雷电伤害), Hit(30) };
    infos[0].防被秒系数 = 0.5f;
    infos[1].防被秒系数 = 0.3f;
    infos[2].防被秒系数 = 1.2f;
    DamageAttributeType element = DamageAttributeType::物理伤害;
    float rate = 1;
    EXPECT_NEAR(Part(12000).GetDamageCount(infos, element, rate), 60, 0.01f);
    EXPECT_EQ(element, DamageAttributeType::雷电伤害);
    EXPECT_EQ(rate, 0.3f);
}

TEST_F(DamageTest, MirroredHitsCostTheSame)
{
    Begin(Formation());
    Part(112000).TakeDamage(Hit(50), DamageType::石头, true, false);
    Part(12000).TakeDamage(Hit(50), DamageType::石头, true, false);
    // Makes sure that the hit cost something, since two untouched parts would be equal as well.
    EXPECT_LT(Part(12000).Hp, Part(12000).InitialHp);
    EXPECT_EQ(Part(112000).Hp, Part(12000).Hp);
}

TEST_F(DamageTest, AskingWhatAHitWouldCostShowsNothing)
{
    Begin(Formation());
    GameConfige::_gameType = GameType::FriendBattle;
    ATKAndDamage& target = Part(12000);
    // Starts an effect and returns its number, so each probe uses up one itself. If nothing else
    // was started between two probes, the numbers follow each other directly.
    const auto nextEffect = [&] {
        constexpr int kFire = 265;
        return ParticleManager::Instance().CreateParticleEffect(target.GetNode(), kFire, false, false, false);
    };
    DamageInfo burning = Hit(100);
    burning.火焰强化 = 300;
    const int before = nextEffect();
    EXPECT_NEAR(target.GetDamageCount({ burning }), 130, 0.01f);
    EXPECT_EQ(nextEffect(), before + 1);
    target.TakeDamage(burning, DamageType::石头, true, false);
    // Two probes alone would make this before + 2; a higher number shows that the real hit started
    // effects of its own.
    EXPECT_GT(nextEffect(), before + 2);
}

TEST_F(DamageTest, AHitsNumberIsItsDamage)
{
    Begin(Formation());
    // Sets the hit points first, so each call stands for itself, and reads the text of the newest
    // number on show.
    const auto hit = [&](int part, float hp, float damage) {
        Part(part).InitialHp = 100;
        Part(part).Hp = hp;
        Part(part).TakeDamage(DamageInfo::Direct(damage), DamageType::飞镖, true, false);
        return FloatDamage::ActiveDamages().back()->GetNode().GetBelow<Label>()->Text();
    };
    constexpr int kHalf = 6000, kSpared = 112000; // the first holds a half of the side
    // Fractions are cut off and not rounded, but a hit shows at least 1. A deadly one shows its
    // whole damage, not just the 20 that were left.
    EXPECT_EQ(hit(kHalf, 100, 30.9f), "30");
    EXPECT_EQ(hit(kHalf, 70, 0.3f), "1");
    EXPECT_EQ(hit(kHalf, 20, 1000), "1000") << "it falls";

    LoadRows(TableTutotialStage::Instance(), { { { 0, "100001" }, { 1, "112000" } } });
    PlayerData::Instance().relaxWinCountFromBeginning = 0;
    GameConfige::_gameType = GameType::Relex;
    GameConfige::_isPlayWithAI = true;
    EXPECT_EQ(hit(kSpared, 5, 60), "60") << "in a beginner's first duels";
    // The number says 60, yet the animal with 5 hit points is kept at 1.
    EXPECT_EQ(Part(kSpared).Hp, 1);

    GameConfige::_gameType = GameType::Stage_tree;
    GameConfige::stageID = GameDefines::PeakFightStageId;
    // A float steps by 8 at this size and can't hold 99999900, so the hundredfold must be reckoned
    // and printed in a wider type.
    EXPECT_EQ(hit(kHalf, 100, 999999), "99999900") << "a hundredfold in the opening duel, with every digit";
}

TEST_F(DamageTest, SomeThingsKeepAPartAlive)
{
    Begin(Formation());
    const auto hit = [](int part, float damage) {
        Part(part).TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
        return Part(part).Hp;
    };
    Part(1000).AddContinueDamage({ ._buffType = BuffType::修理, ._damageCounts = 1 });
    EXPECT_EQ(hit(4000, 1e6f), 1) << "an animal below repairs it";

    Battle().rightJingHuaShuiYueArr = { 2, 0.5f }; // charges, share
    // Ends at 0 and not below, so neither of the two charges is touched.
    EXPECT_EQ(hit(8000, Part(8000).Hp), 0) << "a blow of exactly its hit points asks for no revival";
    // One point more than it has does ask for revival, and it comes back with half of its base,
    // cut to a whole number.
    EXPECT_EQ(hit(9000, Part(9000).Hp + 1), std::trunc(Part(9000).GetJingHuaShuiYueBaseHp() / 2));
    EXPECT_LT(hit(12000, Part(12000).InitialHp * 2), 0) << "too strong";
    // Both charges are gone though only one part came back: the blow that was too strong used one
    // up too.
    EXPECT_EQ(Battle().rightJingHuaShuiYueArr[0], 0);
}

TEST_F(DamageTest, EachModeHasItsSourceOfStrength)
{
    Begin(Formation());
    LoadRows(TableStageAbility::Instance(), { { { 0, "7" }, { 1, "4,0.5;8,30;11,40" } } }); // life, body, defence
    // Both trial rows point to ability row 7, so the tower draws on the same numbers as the ranked
    // duel.
    LoadRows(TableTrial::Instance(), { { { 0, "0" }, { 13, "7" } }, { { 0, "1" }, { 13, "7" } } });
    GameConfige::AIAbilityDataID = 7;
    GameConfige::AIAbilityRate = 2;
    GameConfige::_isPlayWithAI = GameConfige::_isPlayWithAIAtLeft = true;
    GameConfige::stageID = 0;
    PlayerData& player = PlayerData::Instance(); // an even city duel
    player._rightInhibitValue = player._leftInhibitValue;
    GVGManager::Instance().gvgBattleInfo.enemyPower = player.GetPlayerPower();
    // A ranked duel takes the row times the rate of 2: life 0.5 becomes 1, body 30 becomes 60,
    // defence 40 becomes 80. The tower takes body and defence as they are and no life, friendly
    // duels take nothing, and an even city duel gives 10000 of each.
    const struct {
        GameType mode;
        float life, body, defence;
    } cases[] = { { GameType::Rank, 1, 60, 80 }, { GameType::FriendBattle, 0, 0, 0 },
        { GameType::Stage_Trial_Tower, 0, 30, 40 }, { GameType::GVG, 0, 10000, 10000 } };
    ATKAndDamage& animal = Part(12000);
    for (const auto& c : cases) {
        GameConfige::_gameType = c.mode;
        EXPECT_EQ(animal.Get动物生命(), c.life) << &c - cases;
        EXPECT_EQ(animal.Get动物体质(), c.body) << &c - cases;
        EXPECT_EQ(animal.Get动物防御(), c.defence) << &c - cases;
    }
}

TEST_F(DamageTest, TreasureSkillsChangeDamageAndLifeByTheirShare)
{
    Begin(Formation());
    // The life must not be zero, or a share of it would change nothing and the last case would
    // prove nothing.
    LoadRows(TableStageAbility::Instance(), { { { 0, "7" }, { 1, "4,0.5" } } }); // life
    GameConfige::AIAbilityDataID = 7;
    GameConfige::_isPlayWithAI = GameConfige::_isPlayWithAIAtLeft = true;
    GameConfige::stageID = 0;
    constexpr int kPlayers = 112000, kComputers = 12000;
    const struct {
        int part;
        BuffType buff;
        double strength;
        float damage, life; // as multiples of what they were
    } cases[] = {
        { kPlayers, BuffType::伤害减免加成, 0.06, 0.94f, 1 },
        { kPlayers, BuffType::受伤加成, 0.2, 1.2f, 1 },
        { kComputers, BuffType::受伤加成, 0.2, 1.2f, 1 },
        { kComputers, BuffType::生命加成, 0.04, 1, 1.04f },
    };
    GameConfige::_gameType = GameType::Rank;
    for (const auto& each : cases) {
        ATKAndDamage& animal = Part(each.part);
        // The computer's animal comes up twice, and the buff of the earlier case lasts three
        // counts, so it has to go before the measure is taken.
        animal.GetContinueDamageInfoList().clear();
        const float damage = animal.GetDamageCount({ Hit(100) }), life = animal.Get动物生命();
        animal.AddContinueDamage({ ._buffType = each.buff, ._damage = each.strength, ._damageCounts = 3 });
        EXPECT_NEAR(animal.GetDamageCount({ Hit(100) }), damage * each.damage, 0.01f) << &each - cases;
        EXPECT_NEAR(animal.Get动物生命(), life * each.life, 0.001f) << &each - cases;
    }
}

TEST_F(DamageTest, LastingDamageWaitsCountsAndEnds)
{
    Begin(Formation());
    ATKAndDamage& animal = Part(12000);
    animal.AddContinueDamage({ ._buffType = BuffType::毒蛇武器, ._damage = 10, ._damageCounts = 2, ._waitTurns = 1 });
    // The first check only uses up the waiting turn; the next two add 10 each. Hit points stay as
    // they are until the camera looks, and then all 20 go at once.
    const float expected[] = { 0, 10, 20 };
    for (const float gathered : expected) {
        animal.CheckContinueDamage();
        EXPECT_EQ(animal.continueDamage, gathered);
    }
    const float hp = animal.Hp;
    animal.CheckWhenCameraLookAt();
    EXPECT_EQ(animal.Hp, hp - 20);
    EXPECT_EQ(animal.continueDamage, 0);
    EXPECT_TRUE(animal.GetContinueDamageInfoList().empty());
}

TEST_F(DamageTest, AnEndingLifeBonusLeavesNoMoreThanFullHitPoints)
{
    Begin(Formation());
    ATKAndDamage& animal = Part(12000);
    // With a bonus of a half, 600 stand for 400 without it, as 600 / 1.5 is 400. Having 300 is
    // under that and stays, while 500 is cut down to 400.
    for (const auto& [before, after] : { std::pair(300.f, 300.f), { 500.f, 400.f } }) {
        animal.InitialHp = 600;
        animal.Hp = before;
        animal.AddContinueDamage({ ._buffType = BuffType::生命加成, ._damage = 0.5, ._damageCounts = 1 });
        animal.CheckContinueDamage();
        EXPECT_EQ(animal.InitialHp, 400);
        EXPECT_EQ(animal.Hp, after);
        animal.CheckWhenCameraLookAt();
    }
}

/// Levels of props and kinds of buffs come from the other side as they are.
TEST_F(DamageTest, RecordsOutsideTheTablesDoNoHarm)
{
    Begin(Formation());
    ATKAndDamage& animal = Part(12000);
    // One level lies below and one far above what a table can hold; the bonus must still come out
    // as a finite number.
    for (const double level : { -5.0, 1e9 }) {
        animal.AddContinueDamage({ ._buffType = BuffType::魔化, ._damage = level, ._damageCounts = 1 });
    }
    animal.AddContinueDamage({ ._buffType = static_cast<BuffType>(-77), ._damage = 1, ._damageCounts = 1 });
    EXPECT_TRUE(std::isfinite(animal.Get伤害加成()));
    animal.RecoverHpWhenTurnsOver(3, { .level = 4000 });
    animal.CheckContinueDamage();
    animal.CheckWhenCameraLookAt();
    EXPECT_GT(animal.Hp, 0);
}

}
