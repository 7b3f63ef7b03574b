/*
 * Puts single weapons into a running battle and checks what they leave: lost life, lasting
 * records, pieces in the air, layers or looks. A test calls Start, which resets the stage and
 * gives each part 1000 life, then throws by ThrowAt or Aloft, or calls TakeDamage itself to skip
 * the flight. Short steps or FinishTurn then let the battle work before the results are read. The
 * battle is shared state, so parts and weapons have to be fetched after Start, and changes to the
 * thrower come before its throw.
 */
#include "battle/sync/SideState.h"
#include "battle/weapons/WeaponClasses.h"
#include "battle/weapons/animals/YeZhuWeapon.h"
#include "battle/weapons/animals/ZhangLang.h"
#include "engine/object/Layers.h"
#include "engine/object/Tilt.h"
#include "engine/widget/GradientLabel.h"
#include "services/ParticleManager.h"
#include "tables/battle/WeaponTables.h"
#include "tests/battle/weapons/WeaponFixture.h"
#include "ui/widgets/FloatDamageItem.h"
#include "util/text/FixedText.h"

#include <set>

using namespace Throwing;

namespace {

class WeaponsTest : public WeaponFixture {
protected:
    /// A weapon of the left front animal that is high above everything.
    static Weapon& Aloft() { return ThrowAt(true, FrontOf(false) + Vec2 { 0, 4 }); }
    static ATKAndDamage& FrontKnot(bool left)
    {
        return *Front(left)._hangTrans->Parent()->Find("woodM")->Get<ATKAndDamage>();
    }
    /// What the hit costs.
    static float Hit(Weapon& weapon, ATKAndDamage& part)
    {
        // Taken from the life itself, so it holds whatever the call applies at once, but nothing
        // that follows in later frames.
        const float before = part.Hp;
        weapon.TakeDamage(part);
        return before - part.Hp;
    }
};

/// The sloth's bugs and the boar's bombs look for wood.
bool ClingsToWood(AnimalATKAndDamage& thrower)
{
    // The class that MakeWeapon builds decides this, not the animal's number. The sample is made
    // far from the stage and destroyed before the real throw.
    Weapon& sample = MakeWeapon(thrower, { -100, -100 });
    const bool clings = dynamic_cast<ZhangLang*>(&sample) || dynamic_cast<YeZhuWeapon*>(&sample);
    sample.GetNode().Destroy();
    return clings;
}

class EveryWeapon : public WeaponsTest, public testing::WithParamInterface<int> { };

/// Odd kinds throw as heroes with all their stars.
TEST_P(EveryWeapon, DoesTheSameFromEitherSideAndEndsItsTurn)
{
    const int kind = GetParam();
    std::map<int, float> losses[2];
    for (const bool left : { true, false }) {
        // Made anew for each side, so that both throws start from the same seed.
        const Util::RepeatableRandom chance(1);
        // Kind 5 becomes 20005 with five stars, kind 6 becomes 10006 with none.
        kind % 2 ? Start(20000 + kind, 5) : Start(10000 + kind);
        Battle()._laoShuStr.fill(0); // the same draws in both turns
        const bool atWood = ClingsToWood(Front(left));
        // A clinging weapon is aimed at the knot of the opposing front animal, the others at the
        // animal's body.
        Weapon& weapon = ThrowAt(left, atWood ? FrontKnot(!left).GetNode().WorldPosition() : FrontOf(!left));
        if (dynamic_cast<YeZhuWeapon*>(&weapon) || weapon._damageType == DamageType::松果) {
            weapon._destoryTime = atWood ? 1 : 0.4f; // before it bounces, which the least difference changes
        }
        ASSERT_TRUE(FinishTurn());
        losses[left] = Losses(!left);
    }
    // Without a loss the loop below would have nothing to compare and would pass.
    EXPECT_FALSE(losses[true].empty());
    ASSERT_EQ(losses[true].size(), losses[false].size());
    for (const auto& [part, loss] : losses[true]) {
        // The tolerance is one percent: a loss of 200 allows 2. A part hit from the left alone
        // reads as 0 here, because operator[] inserts it, and so fails too. With equal sizes this
        // also proves that the same parts were hit.
        EXPECT_NEAR(losses[false][part], loss, loss / 100) << part;
    }
}
// Range leaves out its end, hence the + 1 for the last kind.
INSTANTIATE_TEST_SUITE_P(Weapons, EveryWeapon, testing::Range(1, kAnimalKinds + 1), testing::PrintToStringParamName());

/// Two clients of a duel would see different fights. These throw several times, strike again or split.
TEST_F(WeaponsTest, AFlightIsTheSameHoweverLongTheFramesAre)
{
    // A time that both frame lengths divide: about 150 frames of 1/60 or 60 frames of 1/24.
    constexpr double kFlight = 2.5;
    for (const Species species : { Species::Panda, Species::Bear, Species::Squirrel }) {
        std::map<int, float> losses[2];
        for (const bool slow : { false, true }) {
            const Util::RepeatableRandom chance(1);
            Start(Animals::Type(species));
            Battle()._laoShuStr.fill(0);
            ThrowAt(true, FrontOf(false));
            const double frame = slow ? 1 / 24. : 1 / 60.;
            for (double time = 0; time < kFlight; time += frame) {
                World::Instance().RunFrame(frame);
            }
            losses[slow] = Losses(false);
        }
        EXPECT_FALSE(losses[true].empty());
        // Compared without a tolerance: the same parts must have lost exactly the same life.
        EXPECT_EQ(losses[true], losses[false]) << Animals::Type(species);
    }
}

/// Which has many frames between two physics steps.
TEST_F(WeaponsTest, WhatTumblesTurnsInEachFrameOfSlowMotion)
{
    for (const auto& [thrower, child] : { std::pair { Species::Hamster, "icon" }, { Species::Yak, "flyIcon" } }) {
        Start(Animals::Type(thrower));
        const Node& weapon = Aloft().GetNode();
        // A frame now moves the game on by about a seventeenth of its usual time. A child that
        // turned with the physics steps alone would keep its angle over some of these frames.
        Clock::SetScale(0.06f);
        for (int frame = 0; frame < 5; ++frame) {
            const float before = weapon.Find(child)->WorldAngle();
            Step(kFrame);
            EXPECT_NE(weapon.Find(child)->WorldAngle(), before) << child;
        }
    }
}

TEST_F(WeaponsTest, OnTheArmATipPointsWhereItWillFly)
{
    for (const Species species : { Species::Cat, Species::Fox, Species::Giraffe, Species::Dragon, Species::Snake }) {
        Start(Animals::Type(species));
        for (const bool left : { true, false }) {
            ThrowingArm arm;
            const Node& held = arm.TakeWeapon(Front(left).GetNode(), left ? "LeftStone" : "RightStone").GetNode();
            // The hand is pulled to the opposite side of the flight: for the left, 0.5 back and
            // 0.3 down from the body, so the weapon should leave forward and up.
            const Vec2 ahead { left ? 0.5f : -0.5f, 0.3f };
            arm.Pull(Front(left).GetBodyTrans().WorldPosition() - ahead);
            Step(kFrame);
            // The weapon's own x axis in the world. It carries the node's scale, so it is
            // normalized before the dot product; 0.99 allows about 8 degrees between tip and
            // flight.
            const Vec2 tip = held.ToWorld({ 1, 0 }) - held.WorldPosition();
            EXPECT_GT(Vec2::Dot(tip.Normalized(), ahead.Normalized()), 0.99f) << Animals::Type(species) << left;
            arm.DropWeapon();
        }
    }
}

TEST_F(WeaponsTest, AHippoFallsUprightAndLooksWhereItFlew)
{
    for (const bool left : { true, false }) {
        Start(Animals::Type(Species::Hippo));
        ThrowAtFront(left);
        Maybe<Node> hippo;
        for (float time = 0; time < 4 && !hippo; time += kFrame) {
            Step(kFrame);
            // The number of the falling effect isn't known here, so 1 to 199 are tried after each
            // frame until one has a child named hippo.
            for (int effect = 1; effect < 200 && !hippo; ++effect) {
                const Maybe<Node> drop = ParticleManager::Instance().GetParticleByID(effect);
                hippo = drop ? drop->Find("hippo") : nullptr;
            }
        }
        ASSERT_TRUE(hippo);
        const Vec2 middle = hippo->WorldPosition();
        // The x axis must follow the flight while the y axis below stays up. So the right side
        // needs a mirrored picture; one turned by 180 degrees would stand on its head.
        EXPECT_EQ((hippo->ToWorld({ 1, 0 }) - middle).x > 0, left) << left;
        EXPECT_GT((hippo->ToWorld({ 0, 1 }) - middle).y, 0) << left;
    }
}

TEST_F(WeaponsTest, AClassThatNobodyKnowsIsReported)
{
    EXPECT_THROW(MakeWeapon(987654, {}), std::runtime_error);
    // Now id 1 has a row, but one that holds Anvil. This too must throw instead of giving back a
    // weapon of some other class.
    LoadRows(TableWeapons::Instance(), { { { 0, "1" }, { 29, "Anvil" } } });
    EXPECT_THROW(MakeWeapon(1, {}), std::runtime_error);
}

TEST_F(WeaponsTest, OfAFiveFoldConeThePieceNextToTheTopLeadsToTheRightAndNextToTheBottomToTheLeft)
{
    for (const bool left : { true, false }) {
        Start(10001);
        Weapon& cone = ThrowAtFront(left);
        // The sheep's weapon is made to split as a cone by setting its type and the prop it has
        // taken. Its speed is read before the split, as the measure for the piece that leads.
        cone._damageType = DamageType::松果;
        cone.splitProps.eat_fenshen = true;
        const float middle = cone.Velocity().y;
        cone.OnFenShen();
        const float lead = Battle().CurrentWeapon()->Get<Weapon>()->Velocity().y;
        // From the left the new current weapon must climb faster than the cone did; from the right
        // it must not.
        EXPECT_EQ(lead > middle, left);
    }
}

TEST_F(WeaponsTest, ACloneHasItsSourcesClassSizeAndStrength)
{
    Start(10023);
    // Added before the throw, because the weapon gets its size from the thrower when it is made.
    Front(true).AddContinueDamage({ ._buffType = BuffType::蓄力, ._damageCounts = 2 }); // larger weapons
    Weapon& source = Aloft();
    // A factor other than 1, so that a clone which began afresh would do different damage and be
    // noticed.
    source.SetBase伤害倍数(2);
    Weapon& clone = source.Clone({ 30, 22 }, 0);
    EXPECT_EQ(typeid(clone), typeid(source));
    EXPECT_EQ(clone.GetNode().Scale(), source.GetNode().Scale());
    EXPECT_EQ(clone.DamageOn(Front(false)), source.DamageOn(Front(false)));
}

TEST_F(WeaponsTest, HitsLeaveWhatLasts)
{
    // counts and wait are compared with _damageCounts and _waitTurns of the record on the front
    // animal; victims is how many parts of the right side hold such a record. So 20008 with five
    // stars must leave 感电 with 4 counts and 1 turn of waiting, on two parts.
    const struct {
        int type, stars;
        BuffType buff;
        int counts, wait, victims;
    } cases[] = {
        { 10003, 0, BuffType::香蕉, 2, 1, 1 },
        { 10007, 0, BuffType::冰块, 4, 0, 1 },
        { 20008, 5, BuffType::感电, 4, 1, 2 },
        { 10020, 0, BuffType::睡眠, 7, 0, 1 },
        { 20020, 5, BuffType::睡眠, 11, 0, 1 },
        { 10021, 0, BuffType::毒蛇武器, 2, 0, 1 },
        { 10026, 0, BuffType::龙宝宝武器, INT_MAX, 1, 1 },
    };
    for (const auto& each : cases) {
        Start(each.type, each.stars);
        Aloft().TakeDamage(Front(false));
        Step(0.06f);
        const ContinueDamageInfo record = RecordOf(Front(false), each.buff);
        EXPECT_EQ(record._damageCounts, each.counts) << each.type;
        EXPECT_EQ(record._waitTurns, each.wait) << each.type;
        EXPECT_EQ(CountWith(false, each.buff), each.victims) << each.type;
    }
}

TEST_F(WeaponsTest, TheSnakePoisonsAllOfAKindAndNoDoseIsUndefined)
{
    Start(20021, 5);
    Weapon& spit = Aloft();
    // The hit itself is worth nothing now. A dose worked out by dividing by such a value would be
    // 0 / 0, which is not a number, and the loop at the end looks for that.
    spit.SetBase伤害倍数(0);
    AnimalATKAndDamage& sheep = AnimalAt(false, kBehindFront);
    spit.TakeDamage(sheep);
    Step(0.6f);
    EXPECT_EQ(CountWith(false, BuffType::毒蛇武器), 5) << "all but the snake";
    for (const ContinueDamageInfo& record : sheep.GetContinueDamageInfoList()) {
        EXPECT_FALSE(std::isnan(record._damage));
    }
}

TEST_F(WeaponsTest, SomeHitsCountMoreThanOthers)
{
    // Asks for the damage first, which costs no life, then applies the change and really hits. A
    // result of 1 means that the change made no difference. Each call starts a new stage, so
    // earlier hits don't count.
    const auto ratio = [this](int type, const std::function<void(Weapon&)>& change) {
        Start(type);
        Weapon& weapon = Aloft();
        const float plain = weapon.DamageOn(Front(false));
        change(weapon);
        return Hit(weapon, Front(false)) / plain;
    };
    const auto twoAnimals = [](Weapon& weapon) {
        for (const int place : { 1, 2 }) {
            weapon.TakeDamage(AnimalAt(false, place));
        }
        // A knot is hit between the second and the third animal. The expected 1.2 has to hold with
        // it among the boomerang's hits.
        weapon.TakeDamage(FrontKnot(false));
    };
    EXPECT_NEAR(ratio(10005, twoAnimals), 1.2f, 0.03f) << "a boomerang's third animal";
    // One point less of 1000 is enough: the yak has 999 and must hit twice as hard.
    EXPECT_NEAR(ratio(10010, [](Weapon&) { --Front(true).Hp; }), 2, 0.05f) << "a hurt yak";
    EXPECT_NEAR(ratio(10019, [](Weapon&) { ++Front(true).AttackTimes; }), 1 / 3.f, 0.02f) << "a lion's second";
    // Moved after the plain damage was read, so the ratio compares the weapon near its start with
    // the same weapon at its target.
    const auto onTarget = [](Weapon& weapon) { weapon.GetNode().SetWorldPosition(FrontOf(false)); };
    EXPECT_NEAR(ratio(10015, onTarget), 4, 0.1f) << "a giraffe's, on much life";
}

TEST_F(WeaponsTest, APineConeSplitsOverTheMiddleIntoWhatItHasTaken)
{
    for (const bool frozen : { false, true }) {
        Start(10009);
        Weapon& cone = Aloft();
        // Kept now, since the pieces are measured against the cone as it was before it split.
        const float size = cone.GetNode().Scale().x;
        cone.OnGetProp(frozen ? PropType::冰冻 : PropType::分身, true, 0);
        // Taking the prop splits nothing yet; that comes during the step below.
        EXPECT_EQ(InAir(), 1);
        Step(0.8f);
        EXPECT_EQ(InAir(), frozen ? 3 : 5);
        const Weapon& lead = *Battle().CurrentWeapon()->Get<Weapon>();
        EXPECT_EQ(lead._damageType, frozen ? DamageType::冰块 : DamageType::松果);
        EXPECT_FLOAT_EQ(lead.GetNode().Scale().x, size * 0.67f);
        for (const Ref<Weapon>& piece : Battle().weaponList) {
            // Each piece carries 0.7 of the base factor, so five can do 3.5 times the damage of
            // one, and three 2.1 times.
            EXPECT_FLOAT_EQ(piece->base伤害倍数, 0.7f);
        }
    }
}

TEST_F(WeaponsTest, ABoomerangComesBack)
{
    Start(10005);
    const Ref<Weapon> boomerang = ThrowAtFront(true);
    float farthest = 0, last = 0;
    // Ends early when the boomerang is gone. last then keeps the place of its final frame, which
    // the check below compares with the farthest one.
    for (int frame = 0; frame < 100 && boomerang; ++frame) {
        last = boomerang->GetNode().WorldPosition().x;
        farthest = std::max(farthest, last);
        Step(kFrame);
    }
    EXPECT_GT(farthest, AnimalAt(false, 5).GetBodyTrans().WorldPosition().x - 0.45f) << "it reaches the last animal";
    EXPECT_LT(last, farthest - 2);
}

TEST_F(WeaponsTest, EachKillWakesAnotherClaw)
{
    Start(10027);
    // With one point of life the hit below is sure to kill, while the other parts keep their 1000.
    Front(false).Hp = 1;
    const Ref<Weapon> first = Aloft();
    Step(0.46f);
    // A claw counts as awake while it is on the layer of the left side's weapons. Of the nine in
    // the air two are; the kill takes one off and adds one, which leaves two.
    const auto awake = [] {
        return std::ranges::count_if(Battle().weaponList,
            [](const Ref<Weapon>& claw) { return claw->GetNode().Layer() == Layers::Number("LeftStone"); });
    };
    EXPECT_EQ(InAir(), 9);
    EXPECT_EQ(awake(), 2);
    first->GetNode().SetWorldPosition(FrontOf(false));
    first->TakeDamage(Front(false));
    EXPECT_EQ(awake(), 2) << "one is spent, one woken";
}

/// In the same turn it may also come from the right: sent back, or from a boss in the middle.
TEST_F(WeaponsTest, AFlagLeansBackToWhereItCameFromEvenInASqueezedBoard)
{
    for (const float way : { 1.f, -1.f }) {
        Start(Animals::Type(Species::Turtle));
        // Goes through a copy of the list, so a hit that changes the battle's own list can't
        // disturb the loop.
        for (const Ref<ATKAndDamage>& part : ATKList(Battle().Parts(false))) {
            if (part->Kind() == ObjType::Board) {
                Weapon& shell = Aloft();
                // The direction is set by hand and one frame runs before the hit. With way 1 the
                // flag must lean by 45 degrees, with -1 by -45.
                shell.SetVelocity({ 5 * way, 0 });
                Step(kFrame);
                shell.takeDamage(*part);
                const Node& flag = *part->GetBodyTrans().FindDeep("wuGuiWeaponFlag");
                EXPECT_NEAR(TiltOf(flag.Matrix()), 45 * way, 1) << part->ATKID;
                // The flag must undo the scale of its board: on one that is twice as wide as high
                // it would otherwise come out at 2. The sign is left open, as a mirrored flag is
                // fine.
                EXPECT_NEAR(std::abs(flag.WorldScale().x / flag.WorldScale().y), 1, 0.001) << part->ATKID;
            }
        }
    }
}

TEST_F(WeaponsTest, WhatFallsIntoTheCloudsRaisesAPuffUnlessItIsSpent)
{
    // Puffs are known by the names of their nodes, which begin with splash.
    const auto puffs = [] {
        return std::ranges::count_if(World::Instance().AllComponents<ParticleSystem>(),
            [](const Ref<ParticleSystem>& system) { return system->GetNode().Name().starts_with("splash"); });
    };
    for (const Species species : { Species::Sheep, Species::Cat, Species::Elephant, Species::Fox, Species::Boar }) {
        for (const bool spent : { false, true }) {
            Start(Animals::Type(species));
            Weapon& weapon = Aloft();
            weapon.GetNode().SetWorldPosition({ 28, 17 });
            weapon.SetVelocity({ 0, -20 }); // in one frame through all the clouds
            if (spent) {
                weapon.GetNode().SetLayer(Layers::Number("CannotSee"), true);
            }
            // At a speed of 20 this frame covers at least 2 units, from 17 down to 15 or lower.
            World::Instance().RunFrame(0.1);
            EXPECT_EQ(puffs() > 0, !spent) << Animals::Type(species);
        }
    }
}

TEST_F(WeaponsTest, ATurtlesShellStandsForTwoRounds)
{
    Start(10011);
    // The right turtle's shell is checked around each turn of the left side. It outlasts the first
    // such turn and is still there when the second begins, but not when that one ends.
    for (const bool stands : { true, false }) {
        EXPECT_GT(RecordOf(Front(false), BuffType::乌龟反弹)._damageCounts, 0);
        // Aimed high up and behind the thrower, so that the turn passes without a hit on the
        // opponents.
        ThrowAt(true, FrontOf(true) + Vec2 { -5, 20 });
        ASSERT_TRUE(FinishTurn());
        EXPECT_EQ(RecordOf(Front(false), BuffType::乌龟反弹)._damageCounts > 0, stands);
        ThrowAt(false, FrontOf(false) + Vec2 { 5, 20 });
        ASSERT_TRUE(FinishTurn());
    }
}

TEST_F(WeaponsTest, ALionsWoolFliesPastAllButWhoThrewLast)
{
    Start(10019);
    AnimalATKAndDamage& last = AnimalAt(false, kBehindFront);
    // Names the animal behind the front one. It has to be set before the throw, which is aimed at
    // the front all the same, so the single loss shows that the target counts and not the aim.
    Front(true).WeaponTarget = last.GetBodyTrans();
    ThrowAtFront(true);
    ASSERT_TRUE(FinishTurn());
    const auto losses = Losses(false);
    EXPECT_EQ(losses.size(), 1u);
    EXPECT_TRUE(losses.contains(last.ATKID)) << "though others hang in front";
}

TEST_F(WeaponsTest, ALionWithStarsJoinsAFriendsThrowAsOftenAsItMay)
{
    FormationData formation = WithFront(10023); // each piece of a volley asks it
    formation.actorsDic.Get(kBehindFront)->typeId = 20019;
    formation.actorsDic.Get(kBehindFront)->star = 1;
    Start(formation);
    Aloft();
    Step(1.6f);
    // The volley has had time to leave, and its pieces have asked more than once. The count must
    // still be 1.
    EXPECT_EQ(AnimalAt(true, kBehindFront).CurTurnAbilityAttackTimes(), 1);
    EXPECT_EQ(Battle().CurrentWeapon()->Get<Weapon>()->_damageType, DamageType::狮子武器);
}

TEST_F(WeaponsTest, ABugCrawlsToItsKnotAndPlantsAFlower)
{
    Start(10004);
    ThrowAt(true, Front(false)._hangTrans->Find("Target")->WorldPosition());
    ASSERT_TRUE(FinishTurn());
    Step(4);
    // A cast to a reference throws if the knot is of another class, so the test fails here instead
    // of reading a wrong object.
    auto& knot = dynamic_cast<knotATKAndDamage&>(FrontKnot(false));
    EXPECT_EQ(knot.DaZuiHuaLevel, 1);
    EXPECT_TRUE(knot.GetNode().Find("ZhanglangFlag"));
}

TEST_F(WeaponsTest, ABoarsBombGoesOffAmongTheOpponentsFromEveryPlace)
{
    constexpr int kPlaces[] = { 1, 2, 5, 8, 9, 12 };
    constexpr size_t kSome = 3;
    for (const int stars : { 0, 5 }) {
        FormationData boars = HeadlessBattle::Formation();
        for (const auto& [place, boar] : boars.actorsDic) {
            boar->typeId = stars > 0 ? 20022 : 10022;
            boar->star = stars;
        }
        Start(boars);
        for (const int from : kPlaces) {
            std::set<int> reached;
            // Tries up to 19 throws, from 0 to 72 degrees, and stops as soon as three different
            // places have been reached.
            for (float angle = 0; angle < 76 && reached.size() < kSome; angle += 4) {
                // After a finished turn the right side would be next. Throw then raises the turn
                // count by one, so the left throws again.
                Throw(AnimalAt(true, from), [=](Weapon&) { return Rotate({ 1, 0 }, angle); });
                ASSERT_TRUE(FinishTurn());
                for (const int to : kPlaces) {
                    AnimalATKAndDamage& opponent = AnimalAt(false, to);
                    // Refills the life while it compares the old value, so each throw is judged by
                    // its own damage.
                    if (std::exchange(opponent.Hp, opponent.InitialHp) < opponent.InitialHp) {
                        reached.insert(to);
                    }
                }
            }
            EXPECT_GE(reached.size(), kSome) << "from " << from << " with stars " << stars;
        }
    }
}

TEST_F(WeaponsTest, NeitherABoarsBombNorItsCopyEverTouchesAKnot)
{
    for (const bool copied : { false, true }) {
        Start(Animals::Type(Species::Boar));
        const Node& knot = FrontKnot(false).GetNode();
        for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
            for (const Ref<Collider>& collider : part->GetNode().AllBelow<Collider>()) {
                // Leaves the knot's own colliders as the sole ones of that side that could stop or
                // turn the bomb.
                collider->SetEnabled(&collider->GetNode() == &knot);
            }
        }
        FrontKnot(true).GetNode().Destroy(); // as what has fallen
        Weapon& thrown = Aloft();
        Weapon& bomb = copied ? thrown.Clone({}, 0) : thrown;
        bomb.eat_baoPo = 1;
        // Starts 1 before the knot at a speed of 10. The 0.2 seconds carry it 2 units, so it ends
        // about 1 beyond unless something holds it.
        bomb.GetNode().SetWorldPosition(knot.WorldPosition() - Vec2 { 1, 0 });
        bomb.SetVelocity({ 10, 0 });
        Step(0.2f);
        EXPECT_GT(bomb.GetNode().WorldPosition().x, knot.WorldPosition().x) << copied;
        EXPECT_EQ(bomb.GetNode().Angle(), 0) << "nothing has made it spin " << copied;
        EXPECT_EQ(bomb.eat_baoPo, 1) << "the blast that it has taken " << copied;
    }
}

TEST_F(WeaponsTest, AGorillaSpendsWhatItHasGatheredInOneThrow)
{
    Start(10018);
    for (int round = 0; round < 5; ++round) {
        // Five are gathered, so a throw that spent just one would leave four and fail.
        Front(true).AddAnimalBuff(BuffType::猩猩之力, 0);
    }
    ThrowAtFront(true);
    ASSERT_TRUE(FinishTurn());
    EXPECT_EQ(Front(true).GetAnimalBuffCounts(BuffType::猩猩之力), 0);
}

TEST_F(WeaponsTest, ABearFreezesWithItsLastClawAndIsSwallowedAtTheFirst)
{
    for (const Species victim : { Species::Sheep, Species::Piglet }) {
        FormationData formation = WithFront(Animals::Type(victim));
        formation.actorsDic.Get(kBehindFront)->typeId = Animals::Type(Species::Bear);
        Start(formation);
        GameConfige::_specialTypeList = { SpecialGameType::冰块 };
        ThrowAt(AnimalAt(true, kBehindFront), FrontOf(false));
        ASSERT_TRUE(FinishTurn());
        EXPECT_GT(RecordOf(Front(false), BuffType::冰块)._damageCounts, 0);
        // Exactly 1 for the piglet: the claws of one throw count as one meal, not as one each. The
        // sheep eats nothing.
        EXPECT_EQ(Front(false).XiaoZhuEatTimes, victim == Species::Piglet ? 1 : 0);
    }
}

TEST_F(WeaponsTest, AHippoFreezesWhomItsDropHitsOnceMore)
{
    Start(Animals::Type(Species::Hippo));
    GameConfige::_specialTypeList = { SpecialGameType::冰块 };
    Weapon& hippo = ThrowAtFront(true);
    const float inFlight = Hit(hippo, Front(false));
    ASSERT_TRUE(FinishTurn());
    // Lost includes the hit above, so the rest of the turn must cost more than that hit did. If it
    // took 50, more than 100 must be gone.
    EXPECT_GT(Lost(Front(false)), inFlight * 2);
    EXPECT_GT(RecordOf(Front(false), BuffType::冰块)._damageCounts, 0);
}

TEST_F(WeaponsTest, AFireOfTheLastTurnIsNoMissOfThisOne)
{
    Start();
    for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
        part->AddContinueDamage({ ._buffType = BuffType::龙宝宝武器, ._damage = 20, ._damageCounts = 9 }, false);
    }
    ThrowAt(false, FrontOf(false) + Vec2 { 5, 20 });
    ASSERT_TRUE(FinishTurn());
    Step(1.5f);
    // Shows that the fire did burn; otherwise a sum of 0 would prove nothing.
    EXPECT_FALSE(Losses(true).empty());
    EXPECT_EQ(Battle().CurrentTurnSumDamage(), 0);
}

TEST_F(WeaponsTest, WhatIsSentBackChangesSidesInAnybodysTurn)
{
    for (const DamageType row : { DamageType::石头, DamageType::流星火雨, DamageType::暴雪 }) {
        for (const bool left : { true, false }) {
            // Consecutive turns belong to different sides. A rebound that took its side from the
            // turn and not from the weapon would be wrong in one of them.
            for (const int turn : { 0, 1 }) {
                Start();
                Battle().SetTurns(turn);
                Weapon& drop = MakeWeapon(static_cast<int>(row), { 28, 22 });
                drop.InitWeaponData(static_cast<int>(row), Front(left).GetNode(), Front(left).GetNode(), false, false);
                drop.GetNode().SetLayer(Layers::Number(left ? "LeftStone" : "RightStone"), true);
                drop.DoRebound(Front(!left));
                EXPECT_EQ(drop.GetNode().Layer(), Layers::Number(left ? "RightStone" : "LeftStone"));
            }
        }
    }
}

TEST_F(WeaponsTest, AChinchillaCopiesWhatWasThrownWhateverTheThrowerIsByThen)
{
    FormationData formation = WithFront(10003);
    formation.actorsDic.Get(kBehindFront)->typeId = 10013;
    Start(formation);
    // Remembered before the throw, because the front animal is turned into another kind while its
    // weapon flies.
    const int thrown = Front(true).WeaponID();
    ThrowAtFront(true);
    Battle().ReSetAnimalType(Front(true).GetNode(), 10001, false);
    // If both kinds had the same weapon, the last check couldn't tell which of them was copied.
    ASSERT_NE(Front(true).WeaponID(), thrown);
    ASSERT_TRUE(FinishTurn());
    EXPECT_EQ(AnimalAt(false, kBehindFront).WeaponID(), thrown);
}

TEST_F(WeaponsTest, ALookEndsWithTheRecordThatTheAccountNoLongerNames)
{
    Start();
    // Taken before the animal shrinks, so this account doesn't name the record that is added next.
    const AttackOverNetInfo account = SideState::GetInfo(true);
    const float size = Front(true).GetNode().Scale().y;
    Front(true).AddContinueDamage({ ._buffType = BuffType::缩小, ._damageCounts = 3 });
    Front(true).CheckEff(BuffType::缩小);
    // Makes sure that the look has changed, or its return below would mean nothing.
    ASSERT_LT(Front(true).GetNode().Scale().y, size);
    SideState::SetLife(account, true);
    EXPECT_EQ(Front(true).GetNode().Scale().y, size);
}

}
