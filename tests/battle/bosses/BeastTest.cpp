/*
 * Battles with beasts on both sides check how the gauges fill, which parts a beast strikes or
 * heals and how hard, and what treasures change at the start. BeginWith equips the formations and
 * runs to the left side's input. LetBeastStrike then sets the turn and ends it without a throw, so
 * that the beast acts while the battle steps on to the other side's input. Ids from 100000 are
 * parts of the left side and plain ids parts of the right, so what a left beast does to its
 * opponents is read from a plain id.
 */
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/BeastWeapon.h"
#include "core/player/PlayerBattle.h"
#include "features/collections/BeastManager.h"
#include "settings/BattleSettings.h"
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

    // Both sides get the same beasts, but only the left one gets treasures. A failed ASSERT_TRUE
    // leaves just this helper, so the calling test would still go on.
    void BeginWith(std::initializer_list<int> beasts, std::vector<int> treasureSkills = {})
    {
        LoadRows(TablePowerEffect::Instance(), {}); // no cap on anybody's strength
        Begin(Formation());
        for (const Ptr<FormationData>& side :
            { PlayerBattle::Instance()._leftFormation, PlayerBattle::Instance()._rightFormation }) {
            GiveBeasts(*side, beasts);
        }
        PlayerBattle::Instance()._leftFormation->treasureSkillList = std::move(treasureSkills);
        // The order matters: both formations are complete before the manager is released, and the
        // battle is stepped on only after that.
        BeastBattleManager::Release();
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    }
    /// As if that side's animal had shot and missed.
    void LetBeastStrike(bool left)
    {
        // Turn 0 is the left side's and turn 1 the right side's; the last attacker has to come
        // from the same side.
        Battle().SetTurns(left ? 0 : 1);
        Battle()._lastAttacker = Battle().Animals(left)[0];
        Battle().ClientTurnOver();
        ASSERT_TRUE(StepUntil(left ? GameState::WaitingForRightInput : GameState::WaitingForLeftInput));
    }
    // Negative after healing. It holds only while InitialHp and Hp start out equal, so a test that
    // raises one must raise the other.
    static float Lost(int part) { return Part(part).InitialHp - Part(part).Hp; }
    static BeastBattleManager& Beasts() { return BeastBattleManager::Instance(); }

    Util::RepeatableRandom _repeatable { 5 };
};

// Part 5000 is on the right, so its death brings the left gauge from 30 to 50 and the owner's from
// 10 to 20. Setting 130 is cut to 100, and a reset leaves 10, not 0.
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
            GameDefines::BeastBattleParam = { 0.06f, 0.18f }; // nothing breaks
            const int id = target + (left ? 0 : 100000);
            Battle().curTurnHitDic[Part(id)] = 25;
            // A second part with the same 25 makes it a tie, which the part under test has to win.
            Battle().curTurnHitDic[Part(left ? 2000 : 102000)] = 25;
            Beasts().LeftTreasureDamageRate = 1;
            LetBeastStrike(left);
            const float base = BeastManager::Instance().GetBattleParam(kCloud, 30, left)[target == 1000 ? 0 : 1];
            ASSERT_GT(base, 0);
            // A treasure rate of 1 adds the whole damage once more, but for the left side only:
            // base * 1.05 * 2 there, base * 1.05 on the right.
            EXPECT_NEAR(Lost(id), base * 1.05f * (left ? 2 : 1), 0.01f) << id;
        }
    }
}

TEST_F(BeastInBattle, AfterAMissItStrikesWhatHoldsTheWholeSide)
{
    constexpr int kTopRope = 15000;
    for (const bool left : { true, false }) {
        Reset();
        BeginWith({ kCloud });
        // Nothing has been entered as hit this turn, so the beast has no sufferer to follow and
        // must fall back on part 15000 of the opposing side.
        LetBeastStrike(left);
        EXPECT_GT(Lost(kTopRope + (left ? 0 : 100000)), 0) << left;
    }
}

TEST_F(BeastInBattle, ItsShotStaysInThePictureAlsoWhereThingsFallUpward)
{
    constexpr float kPicturesEnd = 16.2f;
    BeginWith({ kCloud });
    GameConfige::_specialTypeList = { SpecialGameType::月亮 };
    for (const int target : { 1000, 2000, 5000, 8000, 9000, 12000 }) {
        BeastWeapon::Launch(true, { 21.7f, 24.5f }, Part(target), true, 1);
        // Flies until the target is hurt or three seconds are over, and checks the height after
        // every frame, not just at the end.
        for (float time = 0; time < 3 && Lost(target) == 0; time += kFrame) {
            Step(kFrame);
            ASSERT_GT(Battle().CurrentWeapon()->WorldPosition().y, kPicturesEnd) << target;
        }
        EXPECT_GT(Lost(target), 0) << target;
    }
}

TEST_F(BeastInBattle, ASkillPicksItsTargetsAndRepeatedHitsCountAQuarter)
{
    BeginWith({ kCloud });
    Part(8000).Hp = 30, Part(2000).Hp = 20, Part(9000).Hp = 40;
    DataBeastDetail& row = const_cast<DataBeastDetail&>(*TableBeastDetail::Instance().GetData(kCloud));
    // The three weakest come in rising order of Hp: 20, 30, 40.
    EXPECT_EQ(Beasts().GetBeastSkillAttackTarget(row, true), (ATKList { Part(2000), Part(8000), Part(9000) }));

    row.skillParam[0] = { 1, 3, 1, 4, 1, 4, 2, 0, 3 }; // three times the strongest animal, and ice
    // Both values are raised together so that Lost starts at 0, and 5000 makes this animal the
    // strongest and lets it survive all the hits.
    Part(12000).Hp = Part(12000).InitialHp = 5000;
    Beasts().SetLeftPower(999);
    LetBeastStrike(true);
    // The first hit counts in full and the two repeats a quarter each: 1 + 0.25 + 0.25 = 1.5.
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
    BeginWith({ kCloud });
    // Taken from a fight without treasures, so the factor of 1.2 can be checked whatever health
    // the part has by itself.
    const float without = Part(116002).Hp;
    Reset();
    LoadRows(TableTreasureSkill::Instance(),
        { { { 0, "1" }, { 1, "10200" }, { 10, "2,6,20,3" } }, { { 0, "2" }, { 1, "11300" }, { 10, "12,0,50,35" } } });
    BeginWith({ kCloud }, { 1, 2 });
    EXPECT_FLOAT_EQ(Part(116002).Hp, without * 1.2f);
    EXPECT_EQ(Beasts().LeftPower(), 55);
    EXPECT_EQ(Beasts().LeftTreasureDamageRate, 0.5f);
}

/// Heroes with stars on all kinds of stick, beasts, every kind of treasure and the rules of the day, all at once.
TEST_F(BeastInBattle, BattlesWithEveryAbilityEndAndRepeat)
{
    constexpr int kSticks[] = { 0, 1, 6, 9, 12, 22, 23, 24, 25, 61, 62, 63, 64, 65, 66 };
    constexpr int kHelpers[] = { 11, 16, 17, 18, 20, 23, 29, 30, 3, 7, 13, 26 };
    const auto play = [&](int round) {
        Reset();
        const Util::RepeatableRandom repeatable(round);
        FormationData side = Formation();
        // One counter runs on through sticks and helpers, and each round starts five further
        // along. The divisors 15 and 12 must match the lengths of the two arrays.
        int next = round * 5;
        for (const auto& [place, board] : side.boardsDic) {
            board->typeId = 20000 + kSticks[next++ % 15];
            board->star = 3;
        }
        for (const auto& [place, animal] : side.actorsDic) {
            animal->typeId = 20000 + kHelpers[next++ % 12];
            animal->star = 3;
        }
        LoadRows(TableTreasureSkill::Instance(),
            { { { 0, "1" } }, { { 0, "2" } }, { { 0, "3" } }, { { 0, "4" } }, { { 0, "5" } } });
        for (int id = 1; id <= 5; ++id) { // a third of the kinds in each round
            // Round 0 gives the kinds 1, 4, 7, 10, 13, round 1 gives 2, 5, 8, 11, 14 and round 2
            // gives 3, 6, 9, 12, 15, so the three rounds cover all fifteen.
            const_cast<Floats&>(TableTreasureSkill::Instance().GetData(id)->skillParam)
                = { 3.f * id + round - 2, 6, 30, 2 };
        }
        Begin(side);
        for (const bool left : { true, false }) {
            FormationData& own
                = *(left ? PlayerBattle::Instance()._leftFormation : PlayerBattle::Instance()._rightFormation);
            // In round 0 the left side gets 32002 and the right 32001; by round 2 all four beasts
            // have fought.
            GiveBeasts(own, { kCloud + (round + left) % 4 }, 2);
            own.treasureSkillList = { 1, 2, 3, 4, 5 };
        }
        GameConfige::_specialTypeList = { round == 1 ? SpecialGameType::昏睡 : SpecialGameType::燃烧 };
        BeastBattleManager::Release();
        EXPECT_TRUE(PlayToEnd()) << round << ": turn " << Battle().Turns();
        std::vector<float> outcome { static_cast<float>(Battle().Turns()) };
        std::ranges::transform(
            Battle().RightATKList(), std::back_inserter(outcome), [](const auto& part) { return part->Hp; });
        return outcome;
    };
    // The same seed must give the same number of turns and exactly the same Hp for every right
    // part, without any tolerance.
    EXPECT_EQ(play(0), play(0));
    play(1);
    play(2);
}

}
