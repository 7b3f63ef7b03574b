/*
 * Plays battles in the fixture's world to check what becomes of a thrown stone: its damage, its
 * way, what it hits, and how it is sent and replayed. Most tests begin with Start, put a stone in
 * the air with Throw or ThrowAt, let time pass with Step and read the outcome from Losses or from
 * the Weapon itself. Drag goes through AttackManage instead, as a finger would, and so covers the
 * preview and the release as well. Battle, game mode and player data are shared singletons, so
 * tests with several rounds begin a new battle or call Reset in between.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/EnemyAI.h"
#include "battle/props/FieldProps.h"
#include "battle/props/HuDun.h"
#include "battle/sync/NetSync.h"
#include "battle/sync/SideState.h"
#include "battle/weapons/BaoPo.h"
#include "battle/weapons/Stone.h"
#include "core/player/PlayerBattle.h"
#include "engine/physics/Body.h"
#include "settings/Animals.h"
#include "tables/battle/MatchingTables.h"
#include "tables/battle/WeaponTables.h"
#include "tests/battle/BattleFixture.h"
#include "util/battle/Aim.h"
#include "util/room/UnitPower.h"

namespace {

class ShotTest : public BattleFixture {
protected:
    void Start()
    {
        Begin(Formation());
        // A failed ASSERT leaves only Start and not the test that called it, so later failures in
        // the same test may merely follow from this one.
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(0.1f); // the right side turns round
    }
    static Node& Animal(bool left, int place)
    {
        // Left animals carry their place plus 100 as posID: place 8 is 108 on the left and 8 on
        // the right. A place that nobody holds throws, so a wrong number ends the test instead of
        // yielding a bad reference.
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
        // Even turns are the left side's and odd ones the right's, so 0 or 1 makes the thrower's
        // side the one to play, whoever's turn it was before.
        Battle().SetTurns(left ? 0 : 1);
        ThrowingArm arm;
        arm.TakeWeapon(Animal(left, place), left ? "LeftStone" : "RightStone");
        // Only x changes its sign, after normalising, so the length stays one: { 1, 1 } becomes
        // about (0.71, 0.71) for the left and (-0.71, 0.71) for the right.
        Weapon& weapon = arm.Throw(direction.Normalized() * Vec2 { left ? 1.f : -1.f, 1 });
        Battle().SetGameState(GameState::StoneFlying);
        return weapon;
    }
    /// A stone of the left side's front animal, put one unit before a part and sent straight at it.
    Weapon& ThrowAt(ATKAndDamage& target, float speed)
    {
        // The stone is first thrown properly so that it has an owner and the battle is in
        // StoneFlying. Place and velocity are overwritten afterwards. It starts to the left of its
        // target and flies right, so the target should be a part of the right side.
        Weapon& weapon = Throw(true, 8, { 1, 0 });
        weapon.GetNode().SetWorldPosition(target.GetBodyTrans().WorldPosition() - Vec2 { 1, 0 });
        weapon.GetNode().Get<Body>()->SetVelocity({ speed, 0 });
        return weapon;
    }
    /// What each part of a side has lost.
    static Dict<int, float> Losses(bool left)
    {
        // Keys are cut to the last five digits, so part 108000 of the left and 8000 of the right
        // are both found under 8000 and the two sides can be compared. Unhurt parts are left out,
        // which makes an empty result mean that nothing was hit.
        Dict<int, float> losses;
        for (const Ref<ATKAndDamage>& atk : Battle().Parts(left)) {
            if (atk->Hp < atk->InitialHp) {
                losses.Set(atk->ATKID % 100000, atk->InitialHp - atk->Hp);
            }
        }
        return losses;
    }
    /// The preview of a shot.
    static std::vector<Vec2> Dots()
    {
        std::vector<Vec2> places;
        for (const Ref<PictureDrawable>& picture : World::Instance().AllComponents<PictureDrawable>()) {
            // Dots that aren't running are skipped, as they are no part of the current preview.
            // Callers rely on the order: Drag takes the first two as the start of the way, and the
            // preview test takes the last as its far end.
            if (picture->Running() && picture->GetNode().Name() == "point") {
                places.push_back(picture->GetNode().WorldPosition());
            }
        }
        return places;
    }
    /// A drag: the finger moves from the animal's body by `pull`. Tells the direction in which the preview went.
    static Vec2 Drag(Node& animal, Vec2 pull)
    {
        AttackManage& attack = AttackManage::Instance();
        attack.AnimalAttacker = animal;
        attack.SetAttackDir(pull);
        attack.InstantiteWeapon();
        attack.PullingWeapon();
        // The dots must be read between pulling and releasing, because a throw clears them.
        const std::vector<Vec2> dots = Dots();
        attack.ReleaseStone();
        // With fewer than two dots there is no direction, and the result is a zero vector.
        return dots.size() > 1 ? (dots[1] - dots[0]).Normalized() : Vec2();
    }
};

TEST_F(ShotTest, EachStepOfGrowthHitsHarder)
{
    // Each row changes one thing against the row before it: the level from 10 to 30, then the
    // type, then the stars from 0 to 3. A loss that fails to grow therefore points at a single
    // cause.
    constexpr struct {
        int type, level, star;
    } kSteps[] = { { 10001, 10, 0 }, { 10001, 30, 0 }, { 20001, 30, 0 }, { 20001, 30, 3 } };
    float before = 0;
    for (const auto& step : kSteps) {
        Reset();
        FormationData own = Formation();
        NewActorData& thrower = *own.actorsDic.Get(8);
        thrower.typeId = step.type;
        thrower.level = step.level;
        thrower.star = step.star;
        // Only the left side's animal at place 8 is changed, the one that ThrowAt throws with. The
        // right side keeps the plain formation, so the target is alike in each round.
        Begin(own, Formation());
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(0.1f);
        GameConfige::_gameType = GameType::FriendBattle; // neither caps nor curves
        ATKAndDamage& target = Part(8000);
        // Life far above what a stone takes keeps the target standing, so the loss shows the whole
        // hit and isn't cut off at what life was left.
        target.Hp = target.InitialHp = 10000;
        ThrowAt(target, 10);
        Step(0.3f);
        const float lost = target.InitialHp - target.Hp;
        EXPECT_GT(lost, before) << step.type << " " << step.level << " " << step.star;
        before = lost;
    }
}

TEST_F(ShotTest, DamageFollowsShooterTargetAndBattle)
{
    Start();
    GameConfige::_gameType = GameType::FriendBattle; // neither caps nor curves
    ATKAndDamage& target = *Animal(false, 1).Get<ATKAndDamage>();
    AnimalATKAndDamage& shooter = *Animal(true, 1).Get<AnimalATKAndDamage>();
    Weapon& weapon = Throw(true, 1, { 0, 1 });
    // Asks anew on each call, so it sees whatever a case below has just changed in the battle or
    // in the weapon.
    const auto damage = [&] { return weapon.GetDamageInfoList(target).at(0).乘以各系数后的伤害; };
    const float plain = damage();
    // The factor for growth is the table's value for type 10001 at level 10 plus a thousandth of
    // the shooter's attack. The stone's 45 points are multiplied by it.
    const float worth = Util::GetObjLevelValue(10001, 10, true) + shooter.Get动物攻击() / 1000;
    EXPECT_FLOAT_EQ(plain, 45 * worth) << "what the table says for a stone on an animal";

    GameManager& battle = Battle();
    // Each case states its factor against the plain hit, so `back` must restore everything.
    // SetBase伤害倍数 multiplies what is there, hence 1/3 undoes 3. The last two can't be undone and
    // build on each other: every target hit leaves 0.6 of the damage, and 0.6 * 0.6 gives 0.36.
    // They have to stay at the end and in this order.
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
    // Up to twice what the opponent bears, a shot keeps its strength. Beyond that the table row
    // decides: a strength of 5 comes down to 2.875 with "1" and "1", and to 2 with "2" and "0".
    const struct {
        const char *a, *x;
        float strength, expected; // in what the strongest opponent bears
    } cases[] = { { "1", "1", 1.9f, 1.9f }, { "1", "1", 2, 2 }, { "1", "1", 5, 2.875f }, { "2", "0", 5, 2 } };
    for (const auto& each : cases) {
        LoadRows(TablePowerEffect::Instance(), { { { 0, "1" }, { 1, "0" }, { 5, each.a }, { 6, each.x } } });
        float curve = 1;
        // Filled in by the call with the share that is left: 2.875 of 5 gives 0.575, 2 of 5 gives
        // 0.4, and a shot below the limit keeps 1. The game type isn't set to FriendBattle here,
        // since that mode has no cap.
        float cap = 1;
        const float capped = weapon.Get即将造成的伤害系数(own * each.strength, 0, 0, curve, cap);
        EXPECT_NEAR(capped / own, each.expected, 0.001f) << each.a << " " << each.x;
        EXPECT_NEAR(cap, each.expected / each.strength, 0.001f);
    }
    EXPECT_GT(target.Hp, 0);
}

TEST_F(ShotTest, MirroredShotsHitTheSame)
{
    for (const auto& [place, rise] : { std::pair(1, 0.6f), { 12, 0.25f } }) {
        Dict<int, float> losses[2];
        for (const bool left : { true, false }) {
            Start();
            Step(3);
            Throw(left, place, { 1, rise });
            Step(1.5f); // with its bounces
            // The flag is the index: losses[1] is what the left side's shot did to the right,
            // losses[0] the reverse.
            losses[left] = Losses(!left);
            Reset();
        }
        // Two shots that both miss would also be equal, so something must have been hit for the
        // comparison to mean anything.
        ASSERT_FALSE(losses[0].Empty()) << place;
        EXPECT_EQ(losses[0].Size(), losses[1].Size()) << place;
        for (const auto& [id, loss] : losses[0]) {
            EXPECT_NEAR(losses[1].Get(id), loss, 0.01f) << id;
        }
    }
}

TEST_F(ShotTest, AFastShotHitsWhatIsInItsWay)
{
    Start();
    const struct {
        int target;
        float speed; // a stone's is 7.8; a rope is 0.1 thick
    } cases[] = { { 8000, 20 }, { 12000, 300 }, { 15000, 300 } };
    // With physics steps of 0.01 a stone at 300 moves 3 units in one step, yet it starts only one
    // unit before its target. Looking at its place after each step alone would miss the part, so
    // the way between two places has to count.
    for (const auto& each : cases) {
        ThrowAt(Part(each.target), each.speed);
        Step(0.1f);
        EXPECT_TRUE(Losses(false).Contains(each.target)) << each.target;
        // The stone must be gone before the next throw, or it would fly on among the parts that
        // the next case looks at.
        Battle().CurrentWeapon()->Destroy();
    }
}

TEST_F(ShotTest, ThePreviewShowsTheWayThatTheStoneTakes)
{
    Start();
    ThrowingArm arm;
    Weapon& weapon = arm.TakeWeapon(Animal(true, 8), "LeftStone");
    // DrawTrack takes the pull, and the stone flies the opposite way. A pull to the right would
    // throw the left side's stone backwards, so no dots appear, while (-0.6, -0.8) previews the
    // throw (0.6, 0.8) made below.
    weapon.DrawTrack({ 0.8f, -0.6f }, *arm.pelkoBody, 1);
    EXPECT_TRUE(Dots().empty()) << "pulled the wrong way";
    weapon.DrawTrack({ -0.6f, -0.8f }, *arm.pelkoBody, 1);
    ASSERT_GT(Dots().size(), 5u);
    // Copied before the throw, which takes the dots away.
    const Vec2 last = Dots().back();
    arm.Throw({ 0.6f, 0.8f });
    EXPECT_TRUE(Dots().empty());
    // Small frames bring the stone just past the last dot's x, so the distance measured afterwards
    // is the error of the preview and hardly that of the step.
    while (weapon.GetNode().WorldPosition().x < last.x) {
        World::Instance().RunFrame(0.01f);
    }
    EXPECT_LT(Vec2::Distance(weapon.GetNode().WorldPosition(), last), 0.1f);
}

TEST_F(ShotTest, PropsGoOverWithItInTheirPlacesAlsoThoseThatAreGone)
{
    Start();
    FieldProps& props = Battle().Props();
    // Both props are listed but not yet thrown up. In that state an entry is sent with x at 0 and
    // the prop's id in z, hence the 6 for the second one.
    props._propIDList = { { .propId = 4, .stars = 2, .level = 0 }, { .propId = 6, .stars = 1, .level = 0 } };
    AttackNetInfo waiting, shot;
    SideState::AddProps(waiting);
    ASSERT_EQ(waiting._propPosList.size(), 2u);
    EXPECT_EQ(float { waiting._propPosList[1].x }, 0);
    EXPECT_EQ(float { waiting._propPosList[1].z }, 6);

    props.InstatiatePropList();
    // The first of two is removed on purpose: its entry must still be sent, marked by x = -100, or
    // the second would move up to index 0 and the other client would place the wrong prop.
    props.CurrentPropList.at(0)->Destroy();
    Step(0.5f);
    SideState::AddProps(shot);
    ASSERT_EQ(shot._propPosList.size(), 2u);
    EXPECT_EQ(float { shot._propPosList[0].x }, -100);
    const Vec2 place = props.CurrentPropList.at(1)->WorldPosition();
    SideState::SetProps(shot); // as the other client does
    ASSERT_EQ(props.CurrentPropList.size(), 2u);
    EXPECT_LT(Vec2::Distance(props.CurrentPropList[1]->WorldPosition(), place), 0.01f);
}

/// A finger lets go between two physics steps, the other client and a replay throw in the midst of one. From the first
/// step on forces act: the moon's on the stone, others on the arms of all that hang there.
TEST_F(ShotTest, InAReplayAShotTakesTheWayThatItTookAndTheFieldMovesAsItDid)
{
    constexpr float kPhysicsStep = 0.01f;
    constexpr size_t kWay = 30;
    const auto fly = [] {
        std::vector<std::vector<Vec2>> way;
        // Gathers 30 steps of flight. The limit of 300 steps, three seconds, ends the loop when no
        // stone ever flies, and the size check at the end then reports it.
        for (int step = 0; step < 300 && way.size() < kWay; ++step) {
            World::Instance().RunFrame(kPhysicsStep);
            const Maybe<Node> weapon = Battle().CurrentWeapon();
            if (weapon && weapon->Get<Weapon>()->weaponState == WeaponState::Flying) {
                // Each entry holds the stone's place first, then every body of the left side and
                // of the right. Both runs walk the lists in the same order, so entries can be
                // compared as a whole.
                std::vector<Vec2>& places = way.emplace_back(std::vector { weapon->Get<Body>()->Position() });
                for (const bool left : { true, false }) {
                    for (const Ref<Node>& piece : Battle().Objects(left)) {
                        for (const Ref<Body>& body : piece->AllBelow<Body>(false)) {
                            places.push_back(body->Position());
                        }
                    }
                }
            }
        }
        return way;
    };
    const auto startOnTheMoon = [this] {
        FormationData own = Formation();
        own.actorsDic.Get(1)->typeId = Animals::Type(Species::Yak); // who holds his arms up
        Begin(own);
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(0.1f);
        GameConfige::_specialTypeList = { SpecialGameType::月亮 };
    };
    startOnTheMoon();
    const Vec2 direction { 0.8f, 0.6f };
    Node& sheep = Animal(true, 8);
    EnemyAI::Instance().OPEN_COMPONENT = false;
    ThrowingArm arm;
    arm.TakeWeapon(sheep, "LeftStone");
    Weapon& weapon = arm.Throw(direction, { 24, 18 });
    // Sends the shot as a client would, before any frame has moved the stone. This also fills
    // _rePlayBattleDataDic, from which the second run throws.
    NetSync::Instance().SendSyncOnAttack(
        weapon, Battle().Objects(false), sheep, direction, AttackManage::Instance().MaxMagnitude());
    Battle().SetGameState(GameState::StoneFlying);
    const auto live = fly();
    // A copy, put back once the second battle has begun, so the replay doesn't depend on what
    // beginning a battle does to the dictionary.
    const auto record = PlayerBattle::Instance()._rePlayBattleDataDic;

    startOnTheMoon();
    GameConfige::_replayType = ReplayType::NormalPVP;
    GameConfige::_isClient = false;
    PlayerBattle::Instance()._rePlayBattleDataDic = record;
    // Nobody throws by hand this time: the stone that fly waits for comes from the record.
    const auto shown = fly();
    ASSERT_EQ(live.size(), kWay);
    // Compared without any tolerance. Even a tiny difference would grow over the steps until a
    // stone hits in one run and misses in the other.
    EXPECT_TRUE(live == shown);
}

TEST_F(ShotTest, AReboundSendsTheStoneBackOnce)
{
    Start();
    ATKAndDamage& guarded = Part(8000);
    // One use at twice the strength: the stone goes back with a factor of 2 and the buff is spent,
    // so a second stone would not rebound.
    guarded.AddContinueDamage({ ._buffType = BuffType::反弹, ._damage = 2, ._damageCounts = 1 });
    Weapon& weapon = ThrowAt(guarded, 8);
    Step(0.2f);
    EXPECT_EQ(weapon.base伤害倍数, 2);
    EXPECT_FALSE(Weapon::IsRebound(guarded.GetNode()));
    Step(0.8f);
    EXPECT_TRUE(Losses(false).Empty());
    // Losses drops the side from the id, so 8000 among the left side's losses is part 108000, the
    // animal at place 8 that ThrowAt used.
    EXPECT_TRUE(Losses(true).Contains(8000)) << "the thrower";
}

TEST_F(ShotTest, AShieldWeakensOnceWhatTheOtherSideThrowsThroughIt)
{
    for (const bool left : { false, true }) { // whose it is
        Start();
        Weapon& placing = Throw(left, 8, { 1, 0.1f });
        const float size = placing.GetNode().Scale().x;
        Step(0.2f);
        // The shield takes 0.3 of the damage, which leaves the 0.7 expected below. The stone that
        // places it must pass unweakened, as must the owner's next one.
        placing.InstantiateHuDun(0.3f);
        const Ref<Node> shield = Battle()._chaiQuanHuDun;
        EXPECT_EQ(shield->Child(0)->Active(), left) << "each side's has a look of its own";
        Step(0.2f);
        EXPECT_EQ(placing.base伤害倍数, 1) << left;
        placing.GetNode().Destroy();
        ASSERT_TRUE(StepUntil(left ? GameState::WaitingForRightInput : GameState::WaitingForLeftInput));

        Weapon& own = Throw(left, 8, { 1, 0.1f });
        Step(0.4f);
        EXPECT_EQ(own.base伤害倍数, 1) << left;
        EXPECT_EQ(own.GetNode().Scale().x, size) << left;

        Weapon& other = Throw(!left, 8, { 1, 0.1f });
        // Stops in the very frame in which the shield weakens the stone, so that the copy is made
        // while still at the shield. A second weakening of either would show as 0.49 instead of
        // 0.7, and as 0.36 instead of 0.6 in size.
        for (float time = 0; time < 1 && other.base伤害倍数 == 1; time += kFrame) {
            Step(kFrame);
        }
        Weapon& copy = other.Clone(other.GetNode().WorldPosition(), 0);
        copy.SetVelocity(other.Velocity());
        Step(0.2f);
        for (const Weapon* weapon : { &other, &copy }) {
            EXPECT_FLOAT_EQ(weapon->base伤害倍数, 0.7f) << left;
            EXPECT_FLOAT_EQ(weapon->GetNode().Scale().x, size * 0.6f) << left;
        }
        shield->Get<HuDun>()->ShowOff();
        Step(0.8f);
        // A Ref turns false once its node is destroyed, so this tells that the shield has gone and
        // not merely been hidden.
        EXPECT_FALSE(shield);
        Reset();
    }
}

TEST_F(ShotTest, ABlastPropGoesOffOnceBesideTheHit)
{
    // -1 stands for no blast. Each call plays a battle of its own, so the two losses don't add up.
    const auto lossWith = [this](int blast) {
        Reset();
        Start();
        Weapon& weapon = ThrowAt(Part(8000), 8);
        weapon.eat_baoPo = blast;
        // At a tenth of its strength neither the stone nor the blast uses up the target's life,
        // which would cut the loss short and spoil the ratio.
        weapon.SetBase伤害倍数(0.1f);
        Step(0.2f);
        EXPECT_EQ(weapon.eat_baoPo, -1);
        EXPECT_TRUE(World::Instance().AllComponents<BaoPo>().empty());
        return Losses(false).Get(8000);
    };
    // The stone does 45 and the blast 70, so the ratio should be 115 / 45, about 2.56. A blast
    // that went off twice would give about 4.1.
    EXPECT_NEAR(lossWith(2) / lossWith(-1), (45 + 70) / 45.f, 0.3f) << "a stone and a blast";
}

/// The level comes from the other side as it is.
TEST_F(ShotTest, ADemonOfAnUnknownLevelThrowsAPlainStone)
{
    Start();
    LoadRows(TableProps::Instance(), { { { 0, "35" }, { 4, "10,20" }, { 5, "30,50" } } });
    // Levels count from zero, and the row has two. Level 1 finds the 50 and makes the stone 1.5
    // times as large; 2 is already past the end. -1 and 1e12, which no 32-bit int can hold, must
    // not be used as an index either.
    for (const auto& [level, size] : { std::pair(1.0, 1.5f), { 2.0, 1.f }, { -1.0, 1.f }, { 1e12, 1.f } }) {
        // The list is replaced and not added to, so no buff from an earlier round is left to
        // choose from.
        Part(101000).GetContinueDamageInfoList()
            = { { ._buffType = BuffType::魔化, ._damage = level, ._damageCounts = 1 } };
        EXPECT_FLOAT_EQ(Throw(true, 1, { 0, 1 }).GetNode().Scale().x, size * 0.15f) << level;
    }
}

TEST_F(ShotTest, ADragThrowsAgainstItsDirectionAtOneSpeed)
{
    // A tenfold difference in pull must not change the speed: both throws leave at 7.8, which is
    // 6.24 to the right and 4.68 upwards.
    for (const float pull : { 0.3f, 3.f }) {
        Start();
        Drag(Animal(true, 1), Vec2 { -0.8f, -0.6f } * pull);
        EXPECT_EQ(Battle().GameState(), GameState::StoneFlying);
        EXPECT_FALSE(Animal(true, 1).Get<ATKAndDamage>()->isPullingArm); // its bar may fade again
        const Maybe<Node> weapon = Battle().CurrentWeapon();
        ASSERT_TRUE(weapon);
        const Vec2 speed = weapon->Get<Body>()->Velocity();
        EXPECT_NEAR(speed.x, 7.8f * 0.8f, 0.01f);
        EXPECT_NEAR(speed.y, 7.8f * 0.6f, 0.01f);
        Reset();
    }
}

TEST_F(ShotTest, ABeginnersShotIsTurnedTowardsTheOtherSidesRopes)
{
    constexpr int kRopeCutter = 10002;
    constexpr Vec2 kFlat { 0.921f, 0.391f };
    const auto throwFrom = [this](bool left, GameType mode, Vec2 aim) {
        FormationData own = Formation();
        own.actorsDic.Get(1)->typeId = kRopeCutter;
        Begin(own);
        EXPECT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(0.1f);
        GameConfige::_gameType = mode;
        GameConfige::_isClient = left;
        PlayerData::Instance().relaxWinCountFromBeginning = 0;
        Battle().SetTurns(left ? 0 : 1);
        Battle().SetGameState(left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
        // Turns the aim into a pull, which points the other way. An aim of (0.921, 0.391) is
        // pulled as (-0.921, -0.391) on the left and as (0.921, -0.391) on the right. The result
        // is mirrored back below, so callers compare both sides in the left one's terms.
        const Vec2 shown = Drag(Animal(left, 1), { left ? -aim.x : aim.x, -aim.y });
        const Vec2 direction = Battle().CurrentWeapon()->Get<Body>()->Velocity().Normalized();
        EXPECT_LT(Vec2::Distance(shown, { left ? aim.x : -aim.x, aim.y }), 0.05f) << "the dots follow the finger";
        Reset();
        return Vec2 { left ? direction.x : -direction.x, direction.y };
    };
    const Vec2 turned = throwFrom(true, GameType::Rank, kFlat);
    EXPECT_GT(Vec2::Distance(turned, kFlat), 0.02f);
    // A slightly different aim must end in exactly the same direction: the shot is set onto the
    // target's direction and not just moved some way towards it.
    EXPECT_EQ(turned, throwFrom(true, GameType::Rank, Rotate(turned, 2)));
    const Vec2 steep { 0, 1 };
    EXPECT_LT(Vec2::Distance(steep, throwFrom(true, GameType::Rank, steep)), 0.02f) << "far from all";
    EXPECT_LT(Vec2::Distance(turned, throwFrom(false, GameType::Rank, kFlat)), 0.02f);
    EXPECT_LT(Vec2::Distance(kFlat, throwFrom(true, GameType::P2VE, kFlat)), 0.02f) << "not at a partner's";
}

TEST_F(ShotTest, ADragForwardsIsTakenBack)
{
    Start();
    Drag(Animal(true, 1), { 1, -0.2f });
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    // A shot taken back must not count as an attack, or the animal would have used up its try.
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
    PlayerData::Instance().Stage_AI_IQ = 250; // no better than 100
    Start();
    // Lets the left side's time run out at once, so the turn passes to the computer without a
    // shot.
    Battle()._inputTimer = 0.1f;
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    // Turn 0 was the idle left side's and turn 1 the computer's, so 2 means that it threw exactly
    // once.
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
    // Bounded by 1200 seconds of game time, so a battle in which neither side can win fails the
    // test instead of hanging it.
    for (float time = 0; time < kLongest && !isOver(); time += kFrame) {
        Step(kFrame);
    }
    EXPECT_TRUE(isOver()) << Battle().Turns() << " turns";
    EXPECT_TRUE(Battle().LeftAliveAnimalCount == 0 || Battle().RightAliveAnimalCount == 0);
}

}
