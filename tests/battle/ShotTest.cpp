#include "battle/AITacticManager.h"
#include "battle/AttackManage.h"
#include "battle/EnemyAI.h"
#include "battle/Stone.h"
#include "engine/physics/Body.h"
#include "tables/MatchingTables.h"
#include "tests/battle/BattleFixture.h"
#include "util/Aim.h"
#include "util/UnitPower.h"

namespace {

class ShotTest : public BattleFixture {
protected:
    void Start()
    {
        Begin(Formation());
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    }
    static Node& Animal(bool left, int place)
    {
        for (const Ref<Node>& node : Battle().Animals(left)) {
            if (node->Get<ObjIndex>()->posID == (left ? place + 100 : place)) {
                return *node;
            }
        }
        throw std::out_of_range(Format("No animal {0}", place));
    }
    /// An animal throws by itself. The direction is the left side's, the other one's is its mirror image.
    Weapon& Throw(bool left, int place, Vec2 direction)
    {
        EnemyAI::Instance().OPEN_COMPONENT = false;
        Battle().SetTurns(left ? 0 : 1);
        ThrowingArm arm;
        arm.TakeWeapon(Animal(left, place), left ? "LeftStone" : "RightStone");
        Weapon& weapon = arm.Throw(direction.Normalized() * Vec2 { left ? 1.f : -1.f, 1 });
        Battle().SetGameState(GameState::StoneFlying);
        return weapon;
    }
    /// What each part of a side has lost.
    static Dict<int, float> Losses(bool left)
    {
        Dict<int, float> losses;
        for (const Ref<ATKAndDamage>& atk : Battle().Parts(left)) {
            if (atk->Hp < atk->InitialHp) {
                losses.Set(atk->ATKID % 100000, atk->InitialHp - atk->Hp);
            }
        }
        return losses;
    }
    /// A drag: the finger moves from the animal's body by `pull`.
    static void Drag(Node& animal, Vec2 pull)
    {
        AttackManage& attack = AttackManage::Instance();
        attack.AnimalAttacker = animal;
        attack.SetAttackDir(pull);
        attack.InstantiteWeapon();
        attack.PullingWeapon();
        attack.ReleaseStone();
    }
};

TEST_F(ShotTest, DamageFollowsShooterTargetAndBattle)
{
    Start();
    GameConfige::_gameType = GameType::FriendBattle; // neither caps nor curves
    ATKAndDamage& target = *Animal(false, 1).Get<ATKAndDamage>();
    AnimalATKAndDamage& shooter = *Animal(true, 1).Get<AnimalATKAndDamage>();
    Weapon& weapon = Throw(true, 1, { 0, 1 });
    const auto damage = [&] { return weapon.GetDamageInfoList(target).at(0).乘以各系数后的伤害; };
    const float plain = damage();
    const float worth = Util::GetObjLevelValue(10001, 10, true) + shooter.Get动物攻击() / 1000;
    EXPECT_FLOAT_EQ(plain, 45 * worth) << "what the table says for a stone on an animal";

    GameManager& battle = Battle();
    const struct {
        const char* name;
        float factor;
        std::function<void()> change;
        std::function<void()> back;
    } cases[] = {
        { "two animals left", 1.5f, [&] { battle.LeftAliveAnimalCount = 2; },
            [&] { battle.LeftAliveAnimalCount = 6; } },
        { "the last one", 2, [&] { battle.LeftAliveAnimalCount = 1; }, [&] { battle.LeftAliveAnimalCount = 6; } },
        { "a long battle", 2, [&] { battle.SetTurns(15); }, [&] { battle.SetTurns(0); } },
        { "three times as strong", 3, [&] { weapon.SetBase伤害倍数(3); }, [&] { weapon.SetBase伤害倍数(1 / 3.f); } },
        { "a level that the table lacks", 1, [&] { weapon.eat_qianghua = 1000; }, [&] { weapon.eat_qianghua = -1; } },
        { "the second target", 0.6f, [&] { weapon.TellEnemyDecreaseHP({}, target); }, [] {} },
        { "the third", 0.36f, [&] { weapon.TellEnemyDecreaseHP({}, target); }, [] {} },
    };
    for (const auto& each : cases) {
        each.change();
        EXPECT_NEAR(damage() / plain, each.factor, 0.001f) << each.name;
        each.back();
    }
}

TEST_F(ShotTest, NoShotIsMuchStrongerThanTheOtherSideCanBear)
{
    Start();
    ATKAndDamage& target = *Animal(false, 1).Get<ATKAndDamage>();
    const float own = Util::GetObjLevelValue(10001, 10, true);
    Weapon& weapon = Throw(true, 1, { 0, 1 });
    const struct {
        const char *a, *x;
        float strength, expected; // in what the strongest opponent bears
    } cases[] = { { "1", "1", 1.9f, 1.9f }, { "1", "1", 2, 2 }, { "1", "1", 5, 2.875f }, { "2", "0", 5, 2 } };
    for (const auto& each : cases) {
        LoadRows(TablePowerEffect::Instance(), { { { 0, "1" }, { 1, "0" }, { 5, each.a }, { 6, each.x } } });
        float curve = 1;
        float cap = 1;
        const float capped = weapon.Get即将造成的伤害系数(own * each.strength, 0, 0, curve, cap);
        EXPECT_NEAR(capped / own, each.expected, 0.001f) << each.a << " " << each.x;
        EXPECT_NEAR(cap, each.expected / each.strength, 0.001f);
    }
    EXPECT_GT(target.Hp, 0);
}

TEST_F(ShotTest, MirroredShotsHitTheSame)
{
    Dict<int, float> losses[2];
    for (const bool left : { true, false }) {
        Start();
        Step(3);
        Throw(left, 1, { 1, 0.6f });
        for (int frame = 0; frame < 200 && Losses(!left).Empty(); ++frame) {
            Step(kFrame);
        }
        losses[left] = Losses(!left);
        Reset();
    }
    ASSERT_FALSE(losses[0].Empty());
    for (const auto& [id, loss] : losses[0]) {
        EXPECT_NEAR(losses[1].Get(id), loss, 0.01f) << id;
    }
}

TEST_F(ShotTest, AFastShotHitsWhatIsInItsWay)
{
    for (const float speed : { 20.f, 300.f }) {
        Start();
        Weapon& weapon = Throw(true, 8, { 1, 0 });
        const Vec2 way
            = Animal(false, 8).Get<ATKAndDamage>()->GetBodyTrans().WorldPosition() - weapon.GetNode().WorldPosition();
        weapon.GetNode().Get<Body>()->SetVelocity(way.Normalized() * speed);
        Step(0.5f);
        EXPECT_FALSE(Losses(false).Empty()) << speed;
        Reset();
    }
}

TEST_F(ShotTest, ADragThrowsAgainstItsDirectionAtOneSpeed)
{
    for (const float pull : { 0.3f, 3.f }) {
        Start();
        Drag(Animal(true, 1), Vec2 { -0.8f, -0.6f } * pull);
        EXPECT_EQ(Battle().GameState(), GameState::StoneFlying);
        const Maybe<Node> weapon = Battle().CurrentWeapon();
        ASSERT_TRUE(weapon);
        const Vec2 speed = weapon->Get<Body>()->Velocity();
        EXPECT_NEAR(speed.x, 7.8f * 0.8f, 0.01f);
        EXPECT_NEAR(speed.y, 7.8f * 0.6f, 0.01f);
        Reset();
    }
}

TEST_F(ShotTest, ADragForwardsIsTakenBack)
{
    Start();
    Drag(Animal(true, 1), { 1, -0.2f });
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    EXPECT_EQ(Animal(true, 1).Get<AnimalATKAndDamage>()->AttackTimes, 0);
    Step(0.1f);
    EXPECT_FALSE(Battle().CurrentWeapon());
    Drag(Animal(true, 1), { -1, -0.2f });
    EXPECT_EQ(Battle().GameState(), GameState::StoneFlying) << "and may be tried again";
}

TEST_F(ShotTest, AHomingShotFliesStraightToTheMiddleOnBothSides)
{
    for (const bool left : { true, false }) {
        Start();
        Weapon& weapon = Throw(left, 1, { 1, 1 });
        weapon.TrackTarget = Animal(!left, 1).Get<ATKAndDamage>()->GetBodyTrans();
        Step(0.1f);
        EXPECT_FALSE(weapon.bStartTrack) << left;
        Reset();
    }
}

TEST_F(ShotTest, TheComputerHitsAndPassesTheTurnOn)
{
    PlayerData::Instance().Stage_AI_IQ = 100;
    Start();
    Battle()._inputTimer = 0.1f;
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 2);
    EXPECT_FALSE(Losses(true).Empty());
}

TEST_F(ShotTest, BothSidesFightABattleToItsEnd)
{
    constexpr float kLongest = 1200;
    PlayerData::Instance().Stage_AI_IQ = 100;
    Start();
    const auto isOver
        = [] { return Battle().GameState() == GameState::Victory || Battle().GameState() == GameState::GameOver; };
    Battle().isTuoGuan = true; // the player's side shoots by itself too
    for (float time = 0; time < kLongest && !isOver(); time += kFrame) {
        Step(kFrame);
    }
    EXPECT_TRUE(isOver()) << Battle().Turns() << " turns";
    EXPECT_TRUE(Battle().LeftAliveAnimalCount == 0 || Battle().RightAliveAnimalCount == 0);
}

}
