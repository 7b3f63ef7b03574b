/*
 * Checks what happens between one side's shot and the other side's turn: props thrown up or taken,
 * buffs that do harm, fire, heaven's punishment and the gorillas' help. Tests either let the state
 * machine run with StepUntil, often after SkipTurn so that no stone disturbs the numbers, or call
 * a single step such as CheckProp directly. Many guard against an effect that comes twice, too
 * late, or differently on two clients.
 */
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/ModeEffects.h"
#include "battle/flow/PartLists.h"
#include "battle/props/FieldProps.h"
#include "battle/props/PropItem.h"
#include "battle/props/TakenProps.h"
#include "battle/sync/NetSync.h"
#include "core/player/PlayerBattle.h"
#include "engine/physics/Body.h"
#include "tables/battle/WeaponTables.h"
#include "tests/battle/BattleFixture.h"
#include "util/Random.h"

namespace {

using BattleTurnEndTest = BattleFixture;

TEST_F(BattleTurnEndTest, AStageThrowsItsPropsUpInTheirTurns)
{
    Begin(Formation());
    LoadRows(TableStage_tree::Instance(), { { { 0, "1" }, { 4, "2,1" } } });
    for (const int prop : { 2, 1 }) {
        ASSERT_TRUE(StepUntil(prop == 2 ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput));
        Step(1.2f);
        // Exactly one prop may be there, so the left side's must have gone by the time the right
        // side's is looked at.
        ASSERT_EQ(Battle().Props().CurrentPropList.size(), 1u) << prop;
        const Node& node = *Battle().Props().CurrentPropList[0];
        EXPECT_EQ(node.Get<PropItem>()->type, static_cast<PropType>(prop));
        const float height = node.WorldPosition().y;
        Step(0.2f);
        EXPECT_GT(node.WorldPosition().y, height);
    }
}

TEST_F(BattleTurnEndTest, WhatWasTakenWorksAtTheTurnsEnd)
{
    Begin(Formation());
    // The rope gains 7 from row 32, doubled by RecoverCOE, so 14 a turn and 48 after two. The
    // buff's strength is row 10's 40 as a percentage, 0.4.
    LoadRows(
        TableProps::Instance(), { { { 0, "10" }, { 4, "40" }, { 5, "2" } }, { { 0, "32" }, { 4, "7" }, { 5, "0" } } });
    GameManager& battle = Battle();
    ATKAndDamage& rope = Part(106000);
    ATKAndDamage& attacker = Part(101000);
    rope.Hp = 20;
    battle._lastAttacker = attacker.GetNode();
    battle.Taken().RecoverCOE = 2;
    for (int turn = 0; turn < 2; ++turn) {
        // Setting both to 0 takes the props at their lowest level. CheckProp uses them up, so they
        // are set anew each turn, and the third call below finds nothing to do.
        battle.Taken()._getShengZhangThisRound = 0;
        battle.Taken()._getReboundThisRound = 0;
        battle.CheckProp();
    }
    EXPECT_EQ(rope.Hp, 20 + 2 * 14);
    const std::vector<ContinueDamageInfo>& buffs = attacker.GetContinueDamageInfoList();
    ASSERT_EQ(buffs.size(), 1u) << "a second one only renews it";
    EXPECT_EQ(buffs[0]._buffType, BuffType::反弹);
    EXPECT_NEAR(buffs[0]._damage, 0.4, 1e-6);
    battle.CheckProp();
    EXPECT_EQ(rope.Hp, 20 + 2 * 14) << "it works once";
}

/// A watching client stays in that view until it hears of the next turn.
TEST_F(BattleTurnEndTest, HelpComesOnceThoughTheCameraLooksAtSomethingMeanwhile)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    GameManager& battle = Battle();
    GameConfige::_gameType = GameType::Relex;
    battle.SetTurns(1);
    battle._lastAttacker = Part(1000).GetNode();
    auto& gorilla = dynamic_cast<AnimalATKAndDamage&>(Part(2000));
    battle.ReSetAnimalType(gorilla.GetNode(), Animals::Type(Species::Gorilla), false);
    battle.ClientTurnOver();
    ASSERT_EQ(battle.GameState(), GameState::InvisiableTransition);
    // Moving the camera in the midst of the transition may not start the help again, so the count
    // has to stay at 1 after both looks.
    for (int look = 0; look < 2; ++look) {
        Step(1.5f);
        EXPECT_EQ(gorilla.GetAnimalBuffCounts(BuffType::猩猩之力), 1);
        CameraManager::Instance().SetLookAtPos(gorilla.GetBodyTrans());
    }
}

TEST_F(BattleTurnEndTest, AHotStagesFireBurnsTheSideThatHasJustPlayed)
{
    constexpr int kHot = 25;
    BeginStage(kHot, Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    const auto life = [](bool left) {
        std::vector<float> life;
        std::ranges::transform(
            Battle().Parts(left), std::back_inserter(life), [](const auto& part) { return part->Hp; });
        return life;
    };
    const std::vector<float> own = life(true), others = life(false);
    // Skipping means that no stone flies, so whatever life is missing afterwards was taken by the
    // fire.
    LocalAIManager::getInstance().SkipTurn();
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(life(false), others);
    const std::vector<float> left = life(true);
    // Compares by index, which relies on Parts keeping its order and on no part being lost; the
    // fire must hurt each one but kill none.
    for (size_t i = 0; i < own.size(); ++i) {
        EXPECT_LT(left[i], own[i]) << i;
        EXPECT_GT(left[i], 0) << i;
    }
}

/// What burns first weakens what shares its damage, so two clients must agree, though their boards swing differently.
TEST_F(BattleTurnEndTest, FireClimbsInOneOrderHoweverTheBoardsSwing)
{
    Begin(Formation());
    const auto order = [](float tilt) {
        // The two boards swing against each other: at 0.1 they are at 10.1 and 9.9, at -0.1 the
        // other way round. Sorting by their momentary height would swap them.
        Part(103000).GetNode().Get<Body>()->SetPose({ 3, 10 + tilt }, tilt);
        Part(103001).GetNode().Get<Body>()->SetPose({ 5, 10 - tilt }, tilt);
        // Sorts a copy, so the battle's own list keeps its order.
        ATKList parts = Battle().Parts(true);
        PartLists::SortByHeight(parts);
        Ints ids;
        std::ranges::transform(parts, std::back_inserter(ids), [](const auto& part) { return part->ATKID; });
        return ids;
    };
    const Ints ids = order(0.1f);
    EXPECT_EQ(ids, order(-0.1f));
    const auto place = [&](int id) { return std::ranges::find(ids, id); };
    EXPECT_LT(place(103000), place(104000)) << "a board hangs below its rope";
    EXPECT_LT(place(104000), place(107000)) << "and that below the next board";
    // The order runs from the bottom up, so the last one is the topmost part.
    EXPECT_EQ(place(115000) + 1, ids.end());
}

/// Help that comes at the turn's end, such as a healing, mustn't be lost on who is hurt only after it.
TEST_F(BattleTurnEndTest, WhatLastsHasDoneItsHarmBeforeTheTurnPassesOn)
{
    for (const BuffType harm : { BuffType::毒蛇武器, BuffType::龙宝宝武器, BuffType::天谴 }) {
        Begin(Formation());
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        const ATKList& parts = Battle().Parts(false);
        for (const Ref<ATKAndDamage>& part : parts) {
            // Full life makes a single point of harm visible as InitialHp - 1.
            part->Hp = part->InitialHp;
            part->AddContinueDamage({ ._buffType = harm, ._damage = 1, ._damageCounts = 2 });
        }
        LocalAIManager::getInstance().SkipTurn();
        ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
        const auto hurt = [&] {
            return std::ranges::count_if(parts, [](const auto& part) { return part->Hp == part->InitialHp - 1; });
        };
        const auto atOnce = hurt();
        EXPECT_GT(atOnce, 0) << static_cast<int>(harm);
        // Harm that came late would raise the count, and harm done twice would lower it, since
        // those parts would then lack two points.
        Step(1);
        EXPECT_EQ(atOnce, hurt()) << static_cast<int>(harm);
    }
}

/// On the other client they hang a little differently.
TEST_F(BattleTurnEndTest, WhomHeavenPunishesIsDecidedWithTheAccount)
{
    constexpr const char* kRadius = "3";
    LoadRows(TableProps::Instance(), { { { 0, "29" }, { 4, "1" }, { 5, kRadius } } });
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    const ATKList& parts = Battle().Parts(false);
    for (const Ref<ATKAndDamage>& part : parts) {
        part->AddContinueDamage({ ._buffType = BuffType::天谴, ._damage = 1, ._damageCounts = 1 });
    }
    const auto punished = [&] {
        return std::ranges::count_if(
            parts, [](const auto& part) { return GameManager::IsObjGetBuff(part->GetNode(), BuffType::天谴); });
    };
    // The choice falls here, when the turn's account is sent: parts out of reach lose the buff, so
    // counting its holders tells who was chosen. More than one but not all shows that the radius
    // has been used.
    NetSync::Instance().SendSyncOnAttackOver();
    const auto chosen = punished();
    EXPECT_GT(chosen, 1);
    EXPECT_LT(chosen, std::ssize(parts));
    for (const Ref<ATKAndDamage>& part : parts) {
        if (const Maybe<Body> body = part->GetNode().Get<Body>()) {
            // Moving everything ten times as far from the origin would change who lies within the
            // radius, so an equal count means that CheckAnimation_TianQian kept to the earlier
            // choice.
            body->SetPosition(body->Position() * 10);
        }
    }
    Battle().Taken().CheckAnimation_TianQian(parts);
    EXPECT_EQ(punished(), chosen);
}

TEST_F(BattleTurnEndTest, HeavenSparesTheFarAlsoInReplaysThatDontTellThem)
{
    LoadRows(TableProps::Instance(), { { { 0, "29" }, { 4, "1" }, { 5, "3" } } });
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    const ATKList& parts = Battle().Parts(false);
    for (const Ref<ATKAndDamage>& part : parts) {
        part->AddContinueDamage({ ._buffType = BuffType::天谴, ._damage = 1, ._damageCounts = 1 });
    }
    // An account that names nobody, as in such replays. The choice must then be made by distance
    // on the spot, or all would be punished.
    PlayerBattle::Instance()._rePlayBattleDataDic[Battle().Turns()].Set(NetSync::Account, "&");
    Battle().Taken().CheckAnimation_TianQian(parts);
    const auto punished = std::ranges::count_if(
        parts, [](const auto& part) { return GameManager::IsObjGetBuff(part->GetNode(), BuffType::天谴); });
    EXPECT_GT(punished, 1);
    EXPECT_LT(punished, std::ssize(parts));
}

TEST_F(BattleTurnEndTest, GorillasHelpThemselvesUnlessTheyShot)
{
    Begin(Formation());
    GameManager& battle = Battle();
    auto& shooter = dynamic_cast<AnimalATKAndDamage&>(Part(101000));
    auto& other = dynamic_cast<AnimalATKAndDamage&>(Part(102000));
    shooter.GetObjIndex().typeID = other.GetObjIndex().typeID = 10018;
    battle._lastAttacker = shooter.GetNode();
    EXPECT_TRUE(battle.Abilities().CheckXingXingAddBuff());
    EXPECT_FALSE(battle.Abilities().CheckXingXingAddBuff()) << "once a turn";
    // Runs the same check once more as part of the turn's end, and still the other gorilla may
    // have only one buff.
    battle.CheckProp();
    EXPECT_EQ(shooter.GetAnimalBuffCounts(BuffType::猩猩之力), 0);
    EXPECT_EQ(other.GetAnimalBuffCounts(BuffType::猩猩之力), 1);
}

TEST_F(BattleTurnEndTest, TheTowersSleepIsWastedOnAnAnimalThatIsHeldOtherwise)
{
    constexpr int kTurns = 20;
    Begin(Formation());
    GameConfige::_gameType = GameType::Stage_Trial_Tower;
    GameConfige::battleSpecialType = BattleSpecialType::每回合结束时后我方随机睡眠一个动物;
    // A fixed seed makes the draws the same on every run, so the bounds below can't fail by
    // chance.
    const Util::RepeatableRandom chance(1);
    const NodeList& animals = Battle()._leftAnimalList;
    for (const Ref<Node>& animal : animals) {
        animal->Get<ATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::迷幻, ._damageCounts = 99 });
    }
    ATKAndDamage& free = *animals[0]->Get<ATKAndDamage>();
    // All but this animal stay held by the other buff, so sleep drawn for any of them is wasted.
    free.GetContinueDamageInfoList().clear();
    int lulled = 0;
    for (int turn = 0; turn < kTurns; ++turn) {
        Battle().SetTurns(2 * turn);
        Battle().Effects().CheckAnimation_SleepGameType(animals);
        lulled += GameManager::IsObjGetBuff(free.GetNode(), BuffType::恐惧);
        // Woken again, so that each turn is counted by itself.
        free.CancelBuff(BuffType::恐惧);
    }
    // It was hit sometimes but not every time, which shows that the held animals are still in the
    // draw.
    EXPECT_GT(lulled, 0);
    EXPECT_LT(lulled, kTurns);

    for (const Ref<Node>& animal : animals) {
        // The comparison gives 1 life to the free animal and 0 to the rest, so it is the only one
        // left to draw.
        animal->Get<ATKAndDamage>()->Hp = animal->Get<ATKAndDamage>() == &free;
    }
    Battle().SetTurns(2 * kTurns);
    Battle().Effects().CheckAnimation_SleepGameType(animals);
    EXPECT_TRUE(GameManager::IsObjGetBuff(free.GetNode(), BuffType::恐惧)) << "also the last one";
}

}
