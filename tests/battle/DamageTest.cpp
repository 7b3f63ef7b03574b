#include "tests/battle/BattleFixture.h"

#include "battle/field/LoadedParts.h"
#include "core/player/PlayerBattle.h"
#include "engine/widget/Label.h"
#include "features/guild/GVGManager.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "ui/widgets/FloatDamageItem.h"
#include "util/room/AttributeDefines.h"
#include "util/text/FixedText.h"

namespace {

class DamageTest : public BattleFixture {
protected:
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
        DamageAttributeType element = DamageAttributeType::物理伤害;
        float rate = 1;
        EXPECT_NEAR(target.GetDamageCount({ info }, element, rate), c.expected, 0.01f) << c.what;
        EXPECT_EQ(element, c.element) << c.what;
        EXPECT_EQ(rate, 1) << c.what;
    }
}

/// The pages that promise points say so.
TEST_F(DamageTest, FiftyPointsAreWorthALevel)
{
    Begin(Formation());
    GameConfige::_gameType = GameType::Rank;
    ATKAndDamage& animal = Part(112000);
    ++animal.Level;
    const float raised = animal.CheckHp();
    --animal.Level;
    EXPECT_LT(animal.CheckHp(), raised);
    PlayerBattle::Instance()._leftFormation->otherAttributeDic.Set(AttributeDefines::AnimalBody, 50);
    EXPECT_NEAR(animal.CheckHp(), raised, 0.01f);
}

TEST_F(DamageTest, SeveralRecordsAddUpAndTheStrictestCapShows)
{
    Begin(Formation());
    GameConfige::_gameType = GameType::FriendBattle;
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
    EXPECT_LT(Part(12000).Hp, Part(12000).InitialHp);
    EXPECT_EQ(Part(112000).Hp, Part(12000).Hp);
}

TEST_F(DamageTest, AgainstTheProgramWhatHoldsSeveralAnimalsStandsSomeThrows)
{
    const auto throwsUntilCut = [](int rope) {
        int throws = 0;
        while (Part(rope).Hp > 0 && throws < 20) {
            Battle().curTurnHitDic.Clear(); // a new turn
            for (int hit = 0; hit < 3; ++hit) {
                Part(rope).TakeDamage(Hit(1e6f), DamageType::飞镖, true, false);
            }
            ++throws;
        }
        return throws;
    };
    struct Case {
        const char* what;
        GameType mode;
        bool againstProgram;
        int stage, others, othersTop, own, ownTop; // throws; the first holds two animals, the top the other four
    };
    constexpr Case kCases[] = {
        { "a first chapter", GameType::Stage_tree, false, 1, 1, 1, 2, 4 }, // its tables make the others strong enough
        { "chapter 4", GameType::Stage_tree, false, 19, 2, 3, 2, 3 },
        { "an elite stage", GameType::Stage_tree, false, 9001, 2, 3, 2, 3 },
        { "the tower", GameType::Stage_Trial_Tower, false, 0, 2, 3, 2, 3 },
        { "a robot", GameType::Rank, true, 0, 2, 3, 2, 3 },
        { "another player", GameType::Rank, false, 0, 1, 1, 1, 1 },
        { "a city", GameType::GVG, true, 0, 1, 1, 1, 1 },
    };
    for (const Case& c : kCases) {
        Reset();
        BeginStage(1, Formation(), 24); // a full team
        GameConfige::_gameType = c.mode;
        GameConfige::_isPlayWithAI = c.againstProgram;
        GameConfige::stageID = c.stage;
        EXPECT_EQ(throwsUntilCut(4000), c.others) << c.what;
        EXPECT_EQ(throwsUntilCut(15000), c.othersTop) << c.what;
        EXPECT_EQ(throwsUntilCut(104000), c.own) << c.what;
        EXPECT_EQ(throwsUntilCut(115000), c.ownTop) << c.what;
    }
}

TEST_F(DamageTest, WhoLeadsADuelAgainstTheProgramStandsFirmer)
{
    constexpr int kAnimal = 12000, kRopeOfTwo = 4000;
    struct Case {
        bool againstProgram;
        int own, others, animal, rope; // animals left; throws
    };
    for (const Case& c :
        { Case { true, 6, 2, 2, 6 }, { true, 6, 5, 1, 3 }, { true, 2, 6, 1, 2 }, { false, 6, 2, 1, 1 } }) {
        Reset();
        BeginStage(1, Formation(), 24); // a full team
        GameConfige::_gameType = GameType::Rank;
        GameConfige::_isPlayWithAI = c.againstProgram;
        Battle().RightAliveAnimalCount = c.own;
        Battle().LeftAliveAnimalCount = c.others;
        for (const auto& [part, expected] : { std::pair(kAnimal, c.animal), { kRopeOfTwo, c.rope } }) {
            Part(part).InitialHp = Part(part).Hp = 100;
            int throws = 0;
            for (; Part(part).Hp > 0 && throws < 20; ++throws) {
                Battle().curTurnHitDic.Clear(); // a new turn
                Part(part).TakeDamage(Hit(1e6f), DamageType::飞镖, true, false);
            }
            EXPECT_EQ(throws, expected) << c.own << ':' << c.others << " part " << part;
        }
    }
}

TEST_F(DamageTest, AHitsNumberIsWhatThePartLoses)
{
    BeginStage(1, Formation(), 24); // a full team
    GameConfige::stageID = 19;
    const auto hitAgain = [](int part, float damage) {
        Part(part).TakeDamage(DamageInfo::Direct(damage), DamageType::飞镖, true, false);
        return FloatDamage::ActiveDamages().back()->GetNode().GetBelow<Label>()->Text();
    };
    const auto hit = [&](int part, float hp, float damage) {
        Battle().curTurnHitDic.Clear(); // a new turn
        Part(part).InitialHp = 100;
        Part(part).Hp = hp;
        return hitAgain(part, damage);
    };
    constexpr int kHalf = 6000, kSpared = 112000; // the first holds a half of the side
    EXPECT_EQ(hit(kHalf, 100, 1e6f), "50");
    EXPECT_EQ(hitAgain(kHalf, 1e6f), Util::FixedText("刚打过了")) << "by the same throw";
    EXPECT_EQ(hit(kHalf, 100, 30), "30");
    EXPECT_EQ(hitAgain(kHalf, 1e6f), "20");
    EXPECT_EQ(hit(kHalf, 20, 1e6f), "20") << "it falls";

    LoadRows(TableTutotialStage::Instance(), { { { 0, "100001" }, { 1, "112000" } } });
    PlayerData::Instance().relaxWinCountFromBeginning = 0;
    GameConfige::_gameType = GameType::Relex;
    GameConfige::_isPlayWithAI = true;
    EXPECT_EQ(hit(kSpared, 5, 60), Util::FixedText("差一点！")) << "in a beginner's first duels";
    EXPECT_EQ(Part(kSpared).Hp, 1);
}

/// So a player can count how many throws are left.
TEST_F(DamageTest, AThrowTakesOneSectionOfABarAtMost)
{
    const auto filled = [](const ATKAndDamage& part) {
        const float section = part.InitialHp / static_cast<float>(LoadedParts::Sections(part));
        return std::ceil(std::max(part.Hp - 1, 0.f) / section); // a hit's points are whole
    };
    constexpr int kAnimal = 12000, kHalf = 6000, kAll = 15000;
    for (const auto& [part, throws] : { std::pair(kAnimal, 1), { kHalf, 2 }, { kAll, 9 } }) {
        Reset();
        BeginStage(1, Formation(), 24); // a full team
        GameConfige::stageID = 19;
        Part(part).InitialHp = Part(part).Hp = 100;
        for (int left = throws; left >= 0; --left) {
            EXPECT_EQ(filled(Part(part)), left) << part;
            Battle().curTurnHitDic.Clear(); // a new turn
            Part(part).TakeDamage(Hit(1e6f), DamageType::飞镖, true, false);
        }
    }
}

TEST_F(DamageTest, AnEncoreTakesAnotherSection)
{
    BeginStage(1, Formation(), 24); // a full team
    GameConfige::stageID = 19;
    ATKAndDamage& rope = Part(15000); // holds all
    const auto hit = [&] { rope.TakeDamage(Hit(1e6f), DamageType::飞镖, true, false); };
    hit();
    const float once = rope.InitialHp - rope.Hp;
    EXPECT_TRUE(LoadedParts::IsSpent(rope));
    ++Battle().throwsOfTurn;
    hit();
    EXPECT_NEAR(rope.InitialHp - rope.Hp, 2 * once, 1);
}

TEST_F(DamageTest, LateInADuelAThrowTakesMoreThanASection)
{
    float lost[2] = {};
    for (const bool late : { false, true }) {
        Reset();
        BeginStage(1, Formation(), 24); // a full team
        GameConfige::_gameType = GameType::Relex;
        GameConfige::_isPlayWithAI = true;
        Battle().SetTurns(late ? GameDefines::AddDamageTurns : 0);
        ATKAndDamage& rope = Part(6000); // holds a half
        const float before = rope.Hp;
        rope.TakeDamage(Hit(1e4f), DamageType::飞镖, true, false);
        lost[late] = before - rope.Hp;
    }
    EXPECT_GT(lost[0], 0);
    EXPECT_NEAR(lost[1], 1.5f * lost[0], 2);
}

TEST_F(DamageTest, AThrowAtAllOfWhoLeadsHurtsEachAlike)
{
    BeginStage(1, Formation(), 24); // a full team
    GameConfige::_gameType = GameType::Rank;
    GameConfige::_isPlayWithAI = true;
    Battle().LeftAliveAnimalCount = 3;
    Battle().RightAliveAnimalCount = 6;
    for (const Ref<Node>& node : Battle().Animals(false)) {
        ATKAndDamage& animal = *node->Get<ATKAndDamage>();
        animal.InitialHp = animal.Hp = 100;
        animal.TakeDamage(Hit(60), DamageType::飞镖, true, false);
        EXPECT_EQ(animal.Hp, 50);
    }
}

TEST_F(DamageTest, NoThrowEndsADuelForWhoLeads)
{
    BeginStage(1, Formation(), 24); // a full team
    GameConfige::_gameType = GameType::Rank;
    GameConfige::_isPlayWithAI = true;
    constexpr int kTopRope = 15000;
    Part(kTopRope).Hp = 2; // worn
    Battle().LeftAliveAnimalCount = 2;
    Battle().RightAliveAnimalCount = 6;
    const auto hit = [] { Part(kTopRope).TakeDamage(Hit(1e6f), DamageType::飞镖, true, false); };
    hit();
    hit();
    EXPECT_EQ(Part(kTopRope).Hp, 1);
    Battle().curTurnHitDic.Clear(); // a new turn
    hit();
    EXPECT_LE(Part(kTopRope).Hp, 0);
}

TEST_F(DamageTest, AThrowThroughTwoLoadedRopesWearsTheSecondHalfAsMuch)
{
    BeginStage(1, Formation(), 24); // a full team
    GameConfige::stageID = 19;
    const auto lost = [](int rope) {
        Part(rope).TakeDamage(Hit(1e6f), DamageType::飞镖, true, false);
        return 1 - Part(rope).Hp / Part(rope).InitialHp;
    };
    constexpr int kLeft = 6000, kRight = 13000; // each holds a half of the side
    for (const int rope : { kLeft, kRight }) {
        Part(rope).InitialHp = Part(rope).Hp = 100;
    }
    EXPECT_FLOAT_EQ(lost(kLeft), 0.5f);
    EXPECT_FLOAT_EQ(lost(kRight), 0.25f);
    Battle().curTurnHitDic.Clear(); // a new turn
    EXPECT_FLOAT_EQ(lost(kRight), 0.75f);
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
    EXPECT_EQ(hit(8000, Part(8000).Hp), 0) << "a blow of exactly its hit points asks for no revival";
    EXPECT_EQ(hit(9000, Part(9000).Hp + 1), std::trunc(Part(9000).GetJingHuaShuiYueBaseHp() / 2));
    EXPECT_LT(hit(12000, Part(12000).InitialHp * 2), 0) << "too strong";
    EXPECT_EQ(Battle().rightJingHuaShuiYueArr[0], 0);
}

TEST_F(DamageTest, EachModeHasItsSourceOfStrength)
{
    Begin(Formation());
    LoadRows(TableStageAbility::Instance(), { { { 0, "7" }, { 1, "4,0.5;8,30;11,40" } } }); // life, body, defence
    LoadRows(TableTrial::Instance(), { { { 0, "0" }, { 13, "7" } }, { { 0, "1" }, { 13, "7" } } });
    GameConfige::AIAbilityDataID = 7;
    GameConfige::AIAbilityRate = 2;
    GameConfige::_isPlayWithAI = GameConfige::_isPlayWithAIAtLeft = true;
    GameConfige::stageID = 0;
    PlayerData& player = PlayerData::Instance(); // an even city duel
    player._rightInhibitValue = player._leftInhibitValue;
    GVGManager::Instance().gvgBattleInfo.enemyPower = player.GetPlayerPower();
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
