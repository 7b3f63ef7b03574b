/*
 * Checks the numbers a battle keeps for its judgement afterwards: stage targets and stars, the
 * damage report of each side, and the summary sent with the result. Each test begins a
 * HeadlessBattle, feeds BattleTally or changes life directly instead of playing, then reads what
 * PVEMissionManager, HitReport or GetBattleResultStr make of it. The stage test runs as one
 * sequence, in which later expectations build on earlier counts.
 */
#include "battle/flow/BattleTally.h"
#include "battle/flow/PVEMissionManager.h"
#include "net/requests/BattleResultRequests.h"
#include "tests/battle/HeadlessBattle.h"

#include <gtest/gtest.h>

TEST(StageTargets, AreJudgedByTheBattlesCounters)
{
    HeadlessBattle field;
    field.Begin(HeadlessBattle::Formation());
    GameManager& battle = field.Battle();
    battle.SetTurns(9);
    battle.LeftAliveAnimalCount = 3;
    BattleTally& tally = battle.Tally();
    for (const ObjType broken : { ObjType::Rope, ObjType::Rope, ObjType::Board }) {
        tally.CountDestroyed(true, broken);
        tally.CountShot(20001);
    }
    // Two turns with 2 and 3 kills, five in all. The kills of a turn must be entered before
    // CloseTurn ends it.
    for (const int kills : { 2, 3 }) {
        for (int i = 0; i < kills; ++i) {
            tally.AddCurrentTurnKill(*battle._rightAnimalList[0]->Get<AnimalATKAndDamage>());
        }
        tally.AddMutiKillDic(20001);
        tally.CloseTurn(6, 6);
    }
    tally.CountStageDamage(1000);
    // Most pairs sit on both sides of a limit. Type 3 is met up to its number: turn 9 is round 5,
    // so 5 passes and 4 doesn't. Type 5 needs at least its number, and type 15 more than it: 1000
    // damage fails 1000 but passes 999. Progress is -1 where a type has nothing to count.
    constexpr struct {
        int type, param;
        bool met;
        int progress;
    } kCases[] = { { 1, 10001, false, -1 }, { 1, 10011, true, -1 }, { 2, 20001, false, -1 }, { 3, 5, true, 5 },
        { 3, 4, false, 5 }, { 4, 5, true, 5 }, { 4, 6, false, 5 }, { 5, 3, true, 3 }, { 5, 4, false, 3 },
        { 6, 1, false, 0 }, { 7, 1, true, 2 }, { 8, 2, false, 1 }, { 9, 2, true, 2 }, { 10, 2, false, 1 },
        { 13, 1, false, 0 }, { 14, 2, false, -1 }, { 14, 3, true, -1 }, { 15, 1000, false, 1000 },
        { 15, 999, true, 1000 }, { 16, 0, false, -1 } };
    PVEMissionManager& missions = PVEMissionManager::Instance();
    for (const auto& each : kCases) {
        int progress = 0;
        EXPECT_EQ(missions.bLightTarget(each.type, each.param, progress), each.met) << each.type << " " << each.param;
        EXPECT_EQ(progress, each.progress) << each.type;
    }

    tally.CountDestroyed(true, ObjType::Knot);
    EXPECT_FALSE(missions.bTargetAchieve(8, 2)) << "a knot is neither a board";
    EXPECT_FALSE(missions.bTargetAchieve(7, 3)) << "nor a rope";

    LoadRows(TableStage::Instance(), { { { 0, "1" }, { 21, "3,5;5,4" } } });
    missions.CheckStageMission(1);
    // The first star is for the victory, which is still to come, though displayStars shows it
    // already. The others follow the row: five rounds are within "3,5", but three animals are too
    // few for "5,4".
    EXPECT_EQ(missions.stars, (Ints { 0, 1, 0 }));
    EXPECT_EQ(missions.displayStars, (Ints { 1, 1, 0 }));
    battle.SetGameState(GameState::Victory);
    // Turn 10 begins round 6, one too many, so the second star is lost while the first is won.
    battle.SetTurns(10);
    missions.CheckStageMission(1);
    EXPECT_EQ(missions.stars, (Ints { 1, 0, 0 }));
    EXPECT_EQ(missions.progressList, (Ints { 6, 3 }));
    EXPECT_TRUE(missions.bTargetAchieve(2, 20001));

    // Round 1 would meet the limit of five again, yet no second star comes: a boss stage doesn't
    // grant it.
    battle.SetTurns(0);
    GameConfige::_gameType = GameType::Stage_Boss;
    missions.CheckStageMission(1);
    EXPECT_EQ(missions.stars, (Ints { 1, 0, 0 }));
}

TEST(BattleLog, HoldsTheNumbersThatFloated)
{
    HeadlessBattle field;
    field.Begin(HeadlessBattle::Formation());
    GameManager& battle = field.Battle();
    field.Step(HeadlessBattle::kFrame);
    battle._lastAttacker = battle._leftAnimalList[0];
    battle.ReSetAnimalType(*battle._lastAttacker, Animals::HeroType(Species::Gorilla), true); // a hero brawl's
    constexpr int kTopKnot = 16002, kAnimal = 12000;
    ATKAndDamage& knot = HeadlessBattle::Part(kTopKnot);
    // Part numbers depend on the formation, so this makes sure that 16002 still is a knot.
    ASSERT_TRUE(dynamic_cast<knotATKAndDamage*>(&knot));
    HeadlessBattle::Part(kAnimal).TakeDamage(DamageInfo::Direct(20), DamageType::石头, true, false);
    knot.TakeDamage(DamageInfo::Direct(1e7f), DamageType::石头, true, false); // its board comes down unseen
    // A hit counts only up to the life that was there, so 1e7 is entered as the knot's InitialHp.
    // The attacker's report adds it to the 20, under 10001 although he has become a hero. The
    // other side's report shows only the 20 its animal lost.
    const int wood = ToInt(knot.InitialHp);
    const BattleTally& tally = battle.Tally();
    EXPECT_EQ(tally.HitReport(true, { 10001 }), Format("10001,{0},0,0;", 20 + wood));
    EXPECT_EQ(tally.HitReport(false, { 10001 }), "10001,0,0,20;");
}

TEST(BattleSummary, CountsTheOwnSideByType)
{
    HeadlessBattle field;
    FormationData own = HeadlessBattle::Formation();
    own.actorsDic.Get(12)->typeId = 10011;
    field.Begin(own, HeadlessBattle::Formation());
    GameManager& battle = field.Battle();
    EXPECT_EQ(NetManager::GetBattleResultStr().animalused, "");

    // Kills the one animal of type 10011 and breaks the boards of the other five, so that the
    // totals and what is left differ for both.
    for (const Ref<Node>& object : battle.Objects(true)) {
        if (const auto animal = object->Get<AnimalATKAndDamage>(); animal && animal->GetObjRealID() == 10011) {
            animal->Hp = 0;
        } else if (const Maybe<Node> knot = object->Find("woodM")) {
            knot->Get<ATKAndDamage>()->Hp = 0;
        }
    }
    for (const int animal : { 10011, 10011, 10001 }) {
        battle.Tally().CountShot(animal);
    }
    const auto texts = NetManager::GetBattleResultStr();
    // Either order will do, as only the counts matter here.
    EXPECT_TRUE(texts.animals == "10001,5;10011,1" || texts.animals == "10011,1;10001,5") << texts.animals;
    EXPECT_EQ(texts.animalrest, "10001,5");
    EXPECT_EQ(texts.boards, "10010,5");
    EXPECT_EQ(texts.boardrest, "");
    EXPECT_EQ(texts.animalused, "10011,2;10001,1");
}
