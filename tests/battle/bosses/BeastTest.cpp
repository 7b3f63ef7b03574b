#include "battle/abilities/BeastBattleManager.h"
#include "features/collections/BeastManager.h"
#include "tables/battle/MatchingTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/role/TreasureTables.h"
#include "tests/battle/HeadlessBattle.h"
#include "tests/battle/bosses/BossFixtures.h"
#include "util/Random.h"

#include <gtest/gtest.h>

namespace {

class BeastInBattle : public testing::Test, public HeadlessBattle {
protected:
    static constexpr int kCloud = 32001, kFish = 32002, kDeer = 32003, kDragon = 32004;

    void BeginWith(std::initializer_list<int> beasts, std::vector<int> treasureSkills = {})
    {
        LoadRows(TablePowerEffect::Instance(), {}); // no cap on anybody's strength
        Begin(Formation());
        for (const Ptr<FormationData>& side :
            { PlayerData::Instance()._leftFormation, PlayerData::Instance()._rightFormation }) {
            GiveBeasts(*side, beasts);
        }
        PlayerData::Instance()._leftFormation->treasureSkillList = std::move(treasureSkills);
        BeastBattleManager::Release();
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    }
    /// As if that side's animal had shot and missed.
    void LetBeastStrike(bool left)
    {
        Battle().SetTurns(left ? 0 : 1);
        Battle()._lastAttacker = Battle().Animals(left)[0];
        Battle().ClientTurnOver();
        ASSERT_TRUE(StepUntil(left ? GameState::WaitingForRightInput : GameState::WaitingForLeftInput));
    }
    static float Lost(int part) { return Part(part).InitialHp - Part(part).Hp; }
    static BeastBattleManager& Beasts() { return BeastBattleManager::Instance(); }

    Util::RepeatableRandom _repeatable { 5 };
};

TEST_F(BeastInBattle, GaugesGrowBySupportTurnsAndDeaths)
{
    BeginWith({ kDragon, kCloud, kFish });
    EXPECT_EQ(Beasts().LeftPower(), 30);
    EXPECT_EQ(Beasts().RightPower(), 10);
    Part(5000).TakeDamage(DamageInfo::Direct(1e6f), DamageType::石头, true, false); // on the second floor
    EXPECT_EQ(Beasts().LeftPower(), 50);
    EXPECT_EQ(Beasts().RightPower(), 20);
    Beasts().SetLeftPower(130);
    EXPECT_EQ(Beasts().LeftPower(), 100);
    Beasts().ResetPower(true);
    EXPECT_EQ(Beasts().LeftPower(), 10);
}

TEST_F(BeastInBattle, ANormalShotReachesWhatSufferedMostWithItsOwnSidesTreasure)
{
    for (const bool left : { true, false }) {
        for (const int target : { 1000, 15000, 16000, 3002 }) {
            Reset();
            BeginWith({ kCloud, kDeer });
            const int id = target + (left ? 0 : 100000);
            Battle().curTurnHitDic[Part(id)] = 25;
            Battle().curTurnHitDic[Part(left ? 2000 : 102000)] = 25;
            Beasts().LeftTreasureDamageRate = 1;
            LetBeastStrike(left);
            const float base = BeastManager::Instance().GetBattleParam(kCloud, 30, left)[target == 1000 ? 0 : 1];
            ASSERT_GT(base, 0);
            EXPECT_NEAR(Lost(id), base * 1.05f * (left ? 2 : 1), 0.01f) << id;
        }
    }
}

TEST_F(BeastInBattle, ASkillPicksItsTargetsAndRepeatedHitsCountAQuarter)
{
    BeginWith({ kCloud });
    Part(8000).Hp = 30, Part(2000).Hp = 20, Part(9000).Hp = 40;
    DataBeastDetail& row = const_cast<DataBeastDetail&>(*TableBeastDetail::Instance().GetData(kCloud));
    EXPECT_EQ(Beasts().GetBeastSkillAttackTarget(row, true), (ATKList { Part(2000), Part(8000), Part(9000) }));

    row.skillParam[0] = { 1, 3, 1, 4, 1, 4, 2, 0, 3 }; // three times the strongest animal, and ice
    Part(12000).Hp = Part(12000).InitialHp = 5000;
    Beasts().SetLeftPower(999);
    LetBeastStrike(true);
    EXPECT_NEAR(Lost(12000), 1.5f * BeastManager::Instance().GetBattleParam(kCloud, 30, true)[0], 0.01f);
    EXPECT_TRUE(GameManager::IsObjGetBuff(Part(12000).GetNode(), BuffType::冰块));
    EXPECT_EQ(Beasts().LeftPower(), 0);
}

TEST_F(BeastInBattle, AHealerReachesItsOwnSideUnlessItWaits)
{
    for (const bool waits : { false, true }) {
        Reset();
        BeginWith({ kDeer });
        Part(101000).Hp = Part(109000).Hp = 10;
        Beasts().SetLeftPower(999);
        Beasts().leftWait = waits;
        LetBeastStrike(true);
        EXPECT_EQ(Part(101000).Hp > 10, !waits);
        EXPECT_EQ(Part(109000).Hp > 10, !waits);
    }
}

TEST_F(BeastInBattle, TreasuresActAtTheStartWithoutAScreen)
{
    LoadRows(TableTreasureSkill::Instance(),
        { { { 0, "1" }, { 1, "10200" }, { 10, "2,6,20,3" } }, { { 0, "2" }, { 1, "11300" }, { 10, "12,0,50,35" } } });
    BeginWith({ kCloud }, { 1, 2 });
    EXPECT_FLOAT_EQ(Part(116002).Hp, Part(16002).Hp * 1.2f);
    EXPECT_EQ(Beasts().LeftPower(), 55);
    EXPECT_EQ(Beasts().LeftTreasureDamageRate, 0.5f);
}

}
