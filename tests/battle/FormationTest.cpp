/*
 * Builds a battle in memory, breaks parts of a hanging formation and looks at what the physics,
 * the tallies and the pictures make of it. `Begin` hangs a side left and right, `Step` lets
 * simulated time pass, and `Part` finds a part by its number so that a test can hurt it or read
 * it. The later tests take an account of a side, let the battle drift away from it, apply it again
 * and compare. Battle, world and managers are shared singletons, so a test that needs a fresh
 * client halfway calls `Reset` before the next `Begin`.
 */
#include "battle/abilities/BeastBattleManager.h"
#include "battle/flow/BattleTally.h"
#include "battle/props/HuDun.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/SideState.h"
#include "tests/battle/BattleFixture.h"

#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "util/battle/BattleSync.h"
#include "util/room/UnitPower.h"

namespace {

// Numbers are the place times 1000, with 100000 added on the left: 3000 and 3001 are the halves of
// the right board at place 3, 3002 is its knot, and 103000 is the first half of its mirror image.
// Ropes have numbers of their own, such as 4000 for that board. `Part` throws when a number isn't
// hanging there.
class BattleFormationTest : public BattleFixture {
protected:
    // Takes the greatest length of velocity over the bodies of both sides, so one swinging part is
    // enough to raise it. Spin isn't looked at, and a world without bodies gives 0.
    static float Fastest()
    {
        float fastest = 0;
        for (const Ref<Body>& body : World::Instance().AllComponents<Body>()) {
            fastest = std::max(fastest, body->Velocity().Length());
        }
        return fastest;
    }
    /// Degrees from level.
    static float Tilt(int atkId) { return std::abs(Part(atkId).GetNode().Get<Body>()->Angle()); }
    // Asks the part's body rather than its node, as it is the body that swings and falls.
    static Vec2 Place(int atkId) { return Part(atkId).GetBodyTrans().WorldPosition(); }
};

TEST_F(BattleFormationTest, PartsHaveTheirPlacesAndHitPoints)
{
    Begin(Formation());
    ASSERT_TRUE(Battle().READY);
    // Five boards bring four parts each (two halves, a knot and a rope) and six animals hang on
    // them: 5 * 4 + 6 = 26.
    EXPECT_EQ(Battle().Parts(true).size(), 5u * 4 + 6);
    EXPECT_EQ(Battle().Parts(false).size(), 5u * 4 + 6);
    // Shares double from layer to layer upwards: 1 in layer 2, 2 in layer 1, 4 in layer 0. Animals
    // go by their own layers, with 2 in layer 2 and 1 in layer 3.
    struct Case {
        int atkId;
        ObjType kind;
        int layer;
        float share; // of the hit points that its kind has at this level
    };
    const Case cases[] = {
        { 115000, ObjType::Rope, 0, 4 },
        { 116000, ObjType::Board, 0, 4 },
        { 116002, ObjType::Knot, 0, 4 },
        { 7001, ObjType::Board, 1, 2 },
        { 10000, ObjType::Rope, 2, 1 },
        { 105000, ObjType::Animal, 2, 2 },
        { 12000, ObjType::Animal, 2, 2 },
        { 1000, ObjType::Animal, 3, 1 },
    };
    // Type and level must match what `Formation` puts up, which is animals 10001 and boards 10010,
    // both at level 10. Knots and ropes take their value from the board.
    const float level = Util::GetObjLevelValue(10001, 10, true);
    const float board = Util::GetObjLevelValue(10010, 10, false);
    for (const Case& c : cases) {
        const ATKAndDamage& part = Part(c.atkId);
        const float base = c.kind == ObjType::Animal ? 90 * level
            : c.kind == ObjType::Board               ? 100 * board
            : c.kind == ObjType::Knot                ? 80 * board
                                                     : 60 * board;
        EXPECT_EQ(part._objType, c.kind) << c.atkId;
        EXPECT_EQ(part._atkLayer, c.layer) << c.atkId;
        // In layer 0 the part's own number goes into the maximum, so the check becomes a lower
        // bound: with 400 due, 500 passes because it is compared with itself, while 300 is
        // compared with 400 and fails.
        const float strengthened = c.layer == 0 ? part.InitialHp : 0; // by those who hang there
        EXPECT_NEAR(part.InitialHp, std::max(base * c.share, strengthened), 0.01f) << c.atkId;
        EXPECT_EQ(part.Hp, part.InitialHp);
    }
    // One half of the top board carries two boards and three animals, 2 * 4 + 3 = 11 parts. The
    // knot holds both halves and so has 22.
    EXPECT_EQ(Part(116001)._ChildrenList.size(), 2u * 4 + 3) << "everything below its half";
    EXPECT_EQ(Part(116002)._ChildrenList.size(), 4u * 4 + 6) << "both halves";
}

TEST_F(BattleFormationTest, HangsLevelAndCalmInAllLayouts)
{
    for (const int layout : { 1, 2, 3 }) {
        Begin(Formation(layout));
        ASSERT_TRUE(Battle().READY) << layout;
        // The greatest tilt over thirty looks in three seconds, since a board that swings out and
        // comes back would pass a single look at the end.
        float tilt = 0;
        for (int i = 0; i < 30; ++i) {
            Step(0.1f);
            for (const int board : { 116000, 107001, 111000, 14000, 3001 }) {
                tilt = std::max(tilt, Tilt(board));
            }
        }
        EXPECT_LT(tilt, 1.5f) << layout;
        EXPECT_LT(Fastest(), 0.1f) << layout;
        for (const int place : { 1, 5, 12 }) {
            const Vec2 left = Place(100000 + place * 1000);
            const Vec2 right = Place(place * 1000);
            // The sides mirror each other about x = 28.006, so the two positions add up to 56.012:
            // a left animal at 20 needs its counterpart at 36.012.
            EXPECT_NEAR(left.x, 56.012f - right.x, 0.01f) << layout << " " << place;
            EXPECT_NEAR(left.y, right.y, 0.01f) << layout << " " << place;
        }
        Step(4);
        EXPECT_LT(Fastest(), 0.02f) << layout << " stays calm";
        // The next layout needs a fresh client, or bodies and clock would carry over from this
        // one.
        Reset();
    }
}

TEST_F(BattleFormationTest, EmptyPlacesHangNothing)
{
    // `Formation` makes new actors and boards with each call, so emptying places here leaves the
    // other side's formation whole.
    FormationData thin = Formation();
    thin.actorsDic.Remove(5);
    (*thin.boardsDic.Find(11))->typeId = 0;
    Begin(Formation(), thin);
    ASSERT_TRUE(Battle().READY);
    // Animal 5 is taken out, and animals 8 and 9 have nothing to hang on without board 11. That
    // leaves 1, 2 and 12.
    EXPECT_EQ(Battle()._rightAnimalList.size(), 3u);
    EXPECT_EQ(Battle().Parts(false).size(), 4u * 4 + 3);
    Step(10);
    EXPECT_LT(Fastest(), 0.1f);
}

TEST_F(BattleFormationTest, ABoardCountsAsBrokenOnlyWhenSomebodyFallsWithIt)
{
    Begin(Formation());
    const auto hit
        = [](ATKAndDamage& part) { part.TakeDamage(DamageInfo::Direct(part.Hp), DamageType::石头, true, false); };
    // Goes through a copy of the list, so that animals leaving the original as they die can't
    // upset the loop.
    for (const Ref<Node>& animal : NodeList(Battle()._rightAnimalList)) {
        hit(*animal->Get<ATKAndDamage>());
    }
    // With the animals gone first, the board has nobody left to take down. The tally is asked with
    // `true` although the board hangs on the right, as that counter holds what is lost there.
    const ATKList parts = Battle().Parts(false);
    hit(**std::ranges::find(parts, ObjType::Board, &ATKAndDamage::_objType));
    EXPECT_EQ(Battle().Tally().Destroyed(true, ObjType::Board), 0);
}

TEST_F(BattleFormationTest, ARopeThatBreaksDropsWhatHangsOnIt)
{
    Begin(Formation());
    Step(3);
    ATKAndDamage& rope = Part(6000); // above two boards and three animals
    const float height = Place(5000).y;
    // The damage equals the hit points the rope has left, so this one hit breaks it.
    rope.TakeDamage(DamageInfo::Direct(rope.Hp), DamageType::飞镖, true, false);
    // Animals 1, 2 and 5 hang below this rope and count as kills of the turn, though nothing has
    // hit them.
    EXPECT_EQ(Battle().Tally().CurrentTurnKills(), 3);
    EXPECT_EQ(Battle().Tally().Destroyed(true, ObjType::Rope), 1);
    for (const int fallen : { 5000, 1000, 2000, 7000, 3002 }) {
        EXPECT_EQ(Part(fallen).Hp, 0) << fallen;
        // Zero hit points alone don't tell a part that was hit from one that went down with its
        // support; this flag does, and must stay unset for the latter.
        EXPECT_FALSE(Part(fallen)._directDeath) << fallen;
    }
    EXPECT_GT(Part(12000).Hp, 0);
    Step(2.5f); // part of it in slow motion
    EXPECT_LT(Place(5000).y, height - 1) << "it falls";
    EXPECT_EQ(Battle().RightAliveAnimalCount, 3);
    EXPECT_TRUE(rope.GetNode().Find("up/end")->Active()) << "frayed";
    Step(12);
    EXPECT_GT(Tilt(16000), 10) << "the top board leans to the side that still carries animals";
    // Board 14 hangs from the half that still has its load. It stays level by itself while the
    // board above leans.
    EXPECT_LT(Tilt(14000), 2);
    EXPECT_LT(Tilt(116000), 2) << "nothing happens to the other side";
}

TEST_F(BattleFormationTest, ABoardTiltsWhenItsWeightGoes)
{
    Begin(Formation());
    Step(3);
    for (const int part : { 101000, 11000 }) { // an animal on the left, half of a board on the right
        Part(part).TakeDamage(DamageInfo::Direct(Part(part).Hp), DamageType::石头, true, false);
    }
    Step(8);
    EXPECT_LT(Place(101000).y, 10) << "it let go";
    // Passes from 5 to 13 degrees. `Tilt` drops the sign, so the next check has to tell which way
    // the board leans.
    EXPECT_NEAR(Tilt(103000), 9, 4);
    // Animal 8 hangs in a part of the same side that nobody has touched, and so gives the height
    // to compare with.
    EXPECT_LT(Place(102000).y, Place(108000).y - 0.03f) << "towards the animal that is left";
    EXPECT_LT(Tilt(116000), 2) << "the counterweights keep the boards above level";

    EXPECT_LT(Place(8000).y, 10) << "it fell with its half";
    EXPECT_GT(Part(9000).Hp, 0);
    EXPECT_GT(Tilt(11001), 30) << "the other half hangs down";
    EXPECT_GT(Place(9000).y, 16);
}

TEST_F(BattleFormationTest, BoardsCrackAndRopesWearByQuarters)
{
    Begin(Formation());
    ATKAndDamage& board = Part(16000);
    ATKAndDamage& rope = Part(15000);
    const struct {
        float share;
        // The quarter itself belongs to the worse picture: at 0.76 board and rope are still whole,
        // at exactly 0.75 both have changed. Their numbering differs at the end, where the board
        // shows 4 and the rope 3.
        const char *crack, *rope;
    } cases[] = { { 0.76f, "field-clear", "field-rope" }, { 0.75f, "field-board-crack-1", "field-rope-1" },
        { 0.5f, "field-board-crack-2", "field-rope-2" }, { 0.25f, "field-board-crack-4", "field-rope-3" } };
    for (const auto& c : cases) {
        // Sets the hit points without a hit, so the picture has to follow from the number within a
        // single frame.
        board.Hp = board.InitialHp * c.share;
        rope.Hp = rope.InitialHp * c.share;
        Step(kFrame);
        EXPECT_EQ(board.GetNode().GetBelow<PictureDrawable>()->PictureName(), c.crack);
        EXPECT_EQ(rope.GetNode().GetBelow<RibbonDrawable>()->PictureName(), c.rope);
    }
    rope.SetAlpha(0, true);
    Step(1);
    rope.Hp = rope.InitialHp;
    Step(kFrame);
    // Looks the ribbon up again at each call, so it reads the colour of that moment.
    const auto opacity = [&] { return rope.GetNode().GetBelow<RibbonDrawable>()->GetColor().a; };
    EXPECT_EQ(opacity(), 0) << "healed, but still unseen";
    rope.TakeDamage(DamageInfo::Direct(1), DamageType::石头, true, false);
    // No time passes between the hit and this look, so the hit itself has to bring the rope back
    // to sight.
    EXPECT_EQ(opacity(), 1);
    Step(1.1f);
    EXPECT_EQ(opacity(), 0) << "a hit shows it for a moment";
    board.TakeDamage(DamageInfo::Direct(board.Hp), DamageType::石头, true, false);
    Step(kFrame);
    const PictureDrawable& broken = *board.GetNode().GetBelow<PictureDrawable>();
    EXPECT_EQ(broken.PictureName(), "field-board-break");
    EXPECT_EQ(broken.GetNode().Position().x, 0) << "where it has come off";
}

TEST_F(BattleFormationTest, AKnotTakesItsBoardAlong)
{
    Begin(Formation());
    Step(3);
    ATKAndDamage& knot = Part(3002);
    knot.TakeDamage(DamageInfo::Direct(knot.Hp), DamageType::石头, true, false);
    // The halves may end below zero, while the animal on one of them must stand at exactly zero.
    EXPECT_LE(Part(3000).Hp, 0);
    EXPECT_LE(Part(3001).Hp, 0);
    EXPECT_EQ(Part(1000).Hp, 0);
    EXPECT_GT(Part(4000).Hp, 0) << "its rope stays";
    EXPECT_EQ(Battle().Tally().Destroyed(true, ObjType::Knot), 1);
}

TEST_F(BattleFormationTest, ARebuiltSideGoesOnWhereItWas)
{
    Begin(Formation());
    Step(3);
    Part(112000).TakeDamage(DamageInfo::Direct(10), DamageType::石头, false, false);
    const int rabbit = Animals::HeroType(Species::Rabbit);
    Battle().ReSetAnimalType(Part(105000).GetNode(), rabbit, true); // a hero brawl's
    // Points at an animal that is about to be rebuilt. `Part` searches anew afterwards, so a
    // reference left on the old node would fail the comparison below.
    Battle()._lastAttacker = Part(105000).GetNode();
    Battle().Builder().InstantiateTree(FormationBuilder::LeftSide);
    Step(0.2f);
    EXPECT_EQ(Part(105000).GetObjRealID(), rabbit);
    EXPECT_EQ(Battle()._lastAttacker, &Part(105000).GetNode());
    // Old parts that were kept beside the new ones would raise this count and that of the animals.
    EXPECT_EQ(Battle().Parts(true).size(), 5u * 4 + 6);
    EXPECT_EQ(Battle()._leftAnimalList.size(), 6u);
    EXPECT_EQ(Part(112000)._lastHp, Part(112000).Hp);
    Step(3);
    EXPECT_LT(Tilt(116000), 1.5f);
}

TEST_F(BattleFormationTest, TheAccountTellsWhatPartsCanHaveAndHaveUsedUp)
{
    Begin(Formation());
    Step(1);
    Part(103002).abilityTriggerDic.Set(3, 2);
    const AttackOverNetInfo account = SideState::GetInfo(true);
    Part(103002).abilityTriggerDic.Set(3, 1); // on a client that has seen the flight otherwise
    Part(104000).升星特性触发次数 = 1;
    // Read after the account was taken but before the healing, so it is still the number that the
    // account holds.
    const float full = Part(104000).InitialHp;
    Part(104000).RecoverHp(20, true);
    SideState::SetLife(account, true);
    EXPECT_EQ(Part(104000).InitialHp, full);
    EXPECT_EQ(Part(103002).abilityTriggerDic.Get(3), 2);
    EXPECT_EQ(Part(104000).升星特性触发次数, 0);
}

/// Who watches learns in the same frame who has fallen; the other client has known it for long.
TEST_F(BattleFormationTest, DizzinessLastsByWhoIsLeftAfterTheAccount)
{
    Begin(Formation());
    Step(1);
    constexpr int kLeft = 2;
    const NodeList& animals = Battle().Animals(false);
    for (size_t i = kLeft; i < animals.size(); ++i) {
        // Writes the hit points directly, past `TakeDamage`, so these four have fallen by their
        // number alone and nothing else in the battle has been told.
        animals[i]->Get<ATKAndDamage>()->Hp = 0;
    }
    Battle().Taken()._getMiHuanPropThisRound = 0;
    Battle().CheckContinueDamage();
    std::vector<int> turns;
    for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
        for (const ContinueDamageInfo& info : part->GetContinueDamageInfoList()) {
            turns.push_back(info._damageCounts);
        }
    }
    // Comparing the whole list also demands that a single entry exists on the right side, with 2 +
    // 2 = 4 turns.
    EXPECT_EQ(turns, std::vector { kLeft + 2 });
}

/// Else one client's beast would strike with its skill, and the other's wouldn't.
TEST_F(BattleFormationTest, ARepairInTheMiddleOfATurnIsForTheFormationAlone)
{
    Begin(Formation());
    // Taken before turn, power and `JuJiTimes` are changed. Had the repair put back the whole
    // account, those three would fall to their earlier values and the checks below would notice.
    AttackOverNetInfo earlier = SideState::GetInfo(true);
    Battle().LastNetInfoStr_Self = Util::ConverToString_SyncAttackInfo(earlier, ',');
    Battle().SetTurns(3);
    BeastBattleManager& beasts = BeastBattleManager::Instance();
    beasts.RightMaxPower = 100;
    beasts.SetRightPower(60);
    Battle().Taken().JuJiTimes(false) = 2;
    Battle().ReSetFormation();
    EXPECT_EQ(Battle().lastCrashTurn, 3);
    EXPECT_EQ(beasts.RightPower(), 60);
    EXPECT_EQ(Battle().Taken().JuJiTimes(false), 2);
}

TEST_F(BattleFormationTest, TheAccountTellsWhatPropsHaveLeftASide)
{
    Begin(Formation());
    Step(1);
    // A counter of zero still means invisible, as `IsInvisible(true)` further down shows.
    Battle().Taken().InvisibleCounter(true) = 0;
    Battle().Taken().InvisibleDamageRate(true) = 0.4f;
    Battle().leftJingHuaShuiYueArr = { 2, 0.3f };
    AttackOverNetInfo account = SideState::GetInfo(true);
    HuDun::PutUp({ 28, 17 }, -20, Layers::Number("LeftStone"), nullptr).SetDecreaseCoe(0.2f);
    Battle()._chaiQuanHuDunTurns = 4;
    // The account was made before the shield stood, so the shield gets into it here. This has to
    // come before the account is turned into text.
    SideState::AddShield(account);
    const std::string text = Util::ConverToString_SyncAttackInfo(account, ',');

    Begin(Formation()); // on a client that has seen the flight otherwise
    Step(1);
    Battle().leftJingHuaShuiYueArr = { 3, 0.3f };
    const Ptr<AttackOverNetInfo> heard = SideState::ReadAccount(text);
    SideState::SetLife(*heard, true);
    SideState::SetShield(*heard);
    EXPECT_TRUE(Battle().Taken().IsInvisible(true));
    EXPECT_FALSE(Battle().Taken().IsInvisible(false));
    // The rate has gone through text and back and is still compared exactly.
    EXPECT_EQ(Battle().Taken().InvisibleDamageRate(true), 0.4f);
    EXPECT_EQ(Battle().leftJingHuaShuiYueArr[0], 2);
    EXPECT_EQ(Battle()._chaiQuanHuDunTurns, 4);
    ASSERT_TRUE(Battle()._chaiQuanHuDun);
    EXPECT_EQ(Battle()._chaiQuanHuDun->WorldPosition(), Vec2(28, 17));
}

/// Two machines that are sent the same rounded numbers must see the same from then on, to the last bit.
TEST_F(BattleFormationTest, GoesOnAlikeFromRoundedNumbers)
{
    struct Motion {
        Vec2 position, velocity;
        float angle, spin;
        bool operator==(const Motion&) const = default;
    };
    const auto motions = [](float unit) {
        // A unit of 0 leaves numbers as they are. With 0.01, 1.237 becomes 124 units and so 1.24.
        const auto rounded = [=](float number) { return unit > 0 ? std::nearbyint(number / unit) * unit : number; };
        std::vector<Motion> all;
        for (const Ref<Body>& body : World::Instance().AllComponents<Body>()) {
            all.push_back({ { rounded(body->Position().x), rounded(body->Position().y) },
                { rounded(body->Velocity().x), rounded(body->Velocity().y) }, rounded(body->Angle()),
                rounded(body->Spin()) });
        }
        return all;
    };
    std::vector<Motion> numbers;
    std::vector<Motion> later[2];
    for (int machine = 0; machine < 2; ++machine) {
        Begin(Formation());
        // The second run goes on for 1.2 seconds more, so its bodies come to the shared numbers
        // from another past.
        Step(machine ? 4.2f : 3); // one of them was late
        if (!machine) {
            numbers = motions(0.01f);
        }
        size_t i = 0;
        for (const Ref<Body>& body : World::Instance().AllComponents<Body>()) {
            // Bodies are matched by their order alone, so both runs must list the same bodies in
            // the same order. The first run takes over its own rounded numbers too, or it would go
            // on from the exact ones.
            const Motion& motion = numbers[i++];
            body->SetPose(motion.position, motion.angle);
            body->SetVelocity(motion.velocity);
            body->SetSpin(motion.spin);
        }
        // Has to follow the new poses: whatever the physics still remembers from before would
        // differ between the runs and show in the last bits.
        Physics::Rebuild();
        ATKAndDamage& rope = Part(6000);
        rope.TakeDamage(DamageInfo::Direct(rope.Hp), DamageType::飞镖, true, false);
        Step(3);
        // Taken unrounded this time, since rounding would hide the small differences that this
        // test looks for.
        later[machine] = motions(0);
        Reset();
    }
    EXPECT_TRUE(later[0] == later[1]);
}

}
