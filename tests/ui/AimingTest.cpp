/*
 * Feeds touches to the battle frame by frame and checks which animal is pulled, whether a throw
 * results, where it goes and what the camera shows of the side in turn. Drag leaves the finger
 * down, so a test can look at the pull before Lift ends it and releases the shot. Touches are
 * given in pixels, whose y grows downwards, while aims and flights are measured in the world. As
 * the view moves and widens, PixelOf has to be asked again whenever the camera may have changed.
 */
#include "battle/ai/AttackManage.h"
#include "battle/flow/PartLists.h"
#include "battle/weapons/Weapon.h"
#include "core/player/PlayerScores.h"
#include "settings/BattleSettings.h"
#include "settings/ModeSettings.h"
#include "tests/battle/weapons/Throwing.h"
#include "tests/ui/BattleScreenFixture.h"
#include "util/battle/Aim.h"

/// The finger that pulls an animal, and the view in which it does.
class AimingTest : public BattleScreenFixture {
protected:
    // Each way is an offset from where the finger went down, not from the previous one. The finger
    // stays down afterwards, so a Lift has to follow before the next Drag.
    static void Drag(Vec2 from, std::initializer_list<Vec2> ways)
    {
        Input::FingerDown(0, from);
        Step();
        for (const Vec2 way : ways) {
            Input::FingerMove(0, from + way);
            Step(0.04f);
        }
    }
    // The default is evaluated at each call, so the finger leaves the screen where it is at that
    // moment.
    static void Lift(Vec2 pixel = Input::GetPrimary().pixel)
    {
        Input::FingerUp(0, pixel);
        Step(0.04f);
    }
};

TEST_F(AimingTest, OnlyAPullBackwardsThrowsAndItIsTheAnimalThatWasPulled)
{
    BeginStage();
    const Vec2 front = PixelOf(Animal(108)), back = PixelOf(Animal(105));

    // The cases run one after another in the same battle. Each must leave the turn with the
    // player, or the next one would begin in a wrong state.
    const std::pair<const char*, std::function<void()>> misses[] = {
        { "towards the other side", [&] { Drag(front, { { 40, 0 } }); } },
        { "too short", [&] { Drag(front, { { -25, 0 } }); } },
        { "back over the animal", [&] { Drag(front, { { -120, 40 }, { 20, 0 } }); } },
        { "back to where it began, when the view is wide",
            [&] {
                Drag(front, { { -120, 40 } });
                // A second for the view to widen. The finger then returns to some 32 pixels from
                // its start, which must still count as taken back although these pixels now cover
                // more of the world.
                Step(1);
                EXPECT_EQ(Battle().GameState(), GameState::LeftPullingStone);
                Input::FingerMove(0, front + Vec2 { -30, 10 });
                Step();
            } },
        { "a second finger",
            [&] {
                Drag(front, { { -120, 40 } });
                Input::FingerDown(1, { 640, 300 });
                Step();
                Input::FingerUp(1, { 640, 300 });
            } },
        { "a call in the middle of the pull",
            [&] {
                Drag(front, { { -120, 40 } });
                Input::CancelFingers();
                Step();
                // Checked before the common Lift: the cancelling itself must end the pull.
                EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
            } },
        { "right after zooming",
            [&] {
                Input::Wheel(front, -1);
                Drag(front, { { -120, 40 } });
            } },
    };
    for (const auto& [name, touch] : misses) {
        touch();
        Lift();
        EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput) << name;
        // The last case shows that a pull right after zooming is ignored. This pause keeps that
        // from spoiling the real pull below, and lets the view settle, as the pixels were taken
        // only once.
        Step(0.4f);
    }

    Drag(back, { { -120, 60 } });
    EXPECT_EQ(Battle().GameState(), GameState::LeftPullingStone);
    EXPECT_TRUE(Visible("an_center/PushBack_left"));
    Lift();
    EXPECT_EQ(Battle().GameState(), GameState::StoneFlying);
    EXPECT_EQ(Battle()._lastAttacker, Ref<Node>(Animal(105).GetNode()));
    EXPECT_FALSE(Visible("an_br/BT_SkipRound"));
    EXPECT_FALSE(Visible("an_center/PushBack_left"));
}

/// However far the view has widened or been zoomed meanwhile, under a finger that rests or trembles.
TEST_F(AimingTest, TheSamePullGivesTheSameShot)
{
    constexpr Vec2 kPulls[] = { { -50, 15 }, { -90, 80 }, { -140, 10 }, { -260, 60 } }; // pixels, for the left side
    constexpr std::pair<float, float> kHolds[] = { { 0, 0 }, { 1.2f, 0 }, { 0.4f, -6 } }; // seconds, turns of the wheel
    constexpr float kFarthestOff = 3; // degrees
    constexpr int kFewest = 300;
    int thrown = 0;
    // Throws once and measures the angle between the flight and the opposite of the pull. The
    // timer and the view are set anew each time, so that earlier pulls have no influence.
    const auto pull = [&](AnimalATKAndDamage& animal, Vec2 way, float held, float zoom) {
        Battle()._inputTimer = 10;
        CameraManager::Instance().SetWaitForInputSize(100);
        Step(0.8f);
        if (zoom != 0) {
            Input::Wheel({ 300, 300 }, zoom);
            Step(0.8f);
        }
        const Vec2 from = PixelOf(animal), to = from + way;
        // A finger can't leave the display, so such pulls are left out. The upper edge needs no
        // check, since all ways in kPulls lead downwards.
        if (to.x < 0 || to.x > Interface::Screen().x || to.y > Interface::Screen().y) {
            return;
        }
        Drag(from, { way / 2, way });
        for (int frame = 0; frame < ToInt(held / 0.04f); ++frame) {
            // Trembles by two pixels in every other frame; 1.2 seconds make thirty such frames.
            Input::FingerMove(0, to + Vec2 { frame % 2 == 0 ? 2.f : 0, 0 });
            Step(0.04f);
        }
        Lift(to);
        ++thrown;
        // Leaves only this lambda when it fails; the loops below go on with the next pull.
        ASSERT_EQ(Battle()._lastAttacker, Ref<Node>(animal.GetNode()));
        // The shot goes against the pull. Only x changes its sign, because y is already reversed
        // between pixels and world: a pull by { -90, 80 } means a flight along { 90, 80 }.
        const Vec2 flight = Battle().CurrentWeapon()->Get<Weapon>()->Velocity(), meant { -way.x, way.y };
        const float off = std::atan2(Vec2::Cross(flight, meant), Vec2::Dot(flight, meant)) * kDegrees;
        EXPECT_LT(std::abs(off), kFarthestOff);
        // The stone is removed in mid-flight, so that it hits nothing and the next pull finds
        // none.
        Battle().CurrentWeapon()->Destroy();
        Battle().SetCurrentWeapon(nullptr);
    };
    for (const int width : { 960, 1280, 1560 }) {
        for (const bool left : { true, false }) {
            Display(width, 720);
            Enter(GameType::Relex, left, { .name = "Bob" }, true);
            Battle().SetTurns(left ? 0 : 1);
            GameConfige::_isClient = left;
            for (const Ref<Node>& animal : NodeList(Battle().Animals(left))) {
                for (const Vec2 way : kPulls) {
                    for (const auto& [held, zoom] : kHolds) {
                        SCOPED_TRACE(Format("{0} {1}: animal {2} by {3}, {4} for {5} s, zoom {6}", width,
                            left ? "left" : "right", animal->Get<ObjIndex>()->posID, way.x, way.y, held, zoom));
                        // The previous throw has left this state, so it is set again before each
                        // pull.
                        Battle().SetGameState(left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
                        // kPulls is written for the left side; for the right one x is mirrored, as
                        // backwards is the other way there.
                        pull(*animal->Get<AnimalATKAndDamage>(), { left ? way.x : -way.x, way.y }, held, zoom);
                    }
                }
            }
        }
    }
    // Pulls beyond the display are passed over silently, so this makes sure that enough were
    // really thrown. Each place on a side offers twelve for each width.
    EXPECT_GT(thrown, kFewest);
}

/// The finger may go down while the view still comes from the other side.
TEST_F(AimingTest, AnEarlyPressAimsFromWhereTheAnimalHasComeTo)
{
    constexpr Vec2 kPull { -120, 40 };
    BeginStage();
    Node& camera = Camera::Main()->GetNode();
    // Moves the view aside, as if it were still on its way from the other side when the finger
    // goes down.
    camera.SetPosition(camera.Position() + Vec2 { 1, 0 });
    AnimalATKAndDamage& animal = Animal(108);
    const Vec2 pressed = PixelOf(animal);
    Input::FingerDown(0, pressed);
    Step(0.04f);
    Step(1);
    const Vec2 body = PixelOf(animal);
    // Without a clear shift between press and body the two ways of aiming couldn't be told apart.
    ASSERT_GT(Vec2::Distance(pressed, body), 20);
    // Measured from the place that the body has reached; an aim taken from the pressed pixel would
    // be off by the way the view has come since.
    const Vec2 aim = Camera::Main()->ToWorld(body + kPull) - Camera::Main()->ToWorld(body);
    Input::FingerMove(0, body + kPull);
    Step(0.04f);
    EXPECT_LT(Vec2::Distance(AttackManage::Instance().AttackDir(), aim), 0.05f);
    Lift();
}

TEST_F(AimingTest, AThrowTellsHowMuchItsMomentAdds)
{
    BeginStage();
    GameConfige::_gameType = GameType::Relex;
    for (const int fallen : { 101, 102, 105, 109 }) {
        Animal(fallen).Hp = 0;
    }
    // One past the limit, so that the late turns' addition applies. It is set before the step
    // below, in which the battle can take it up along with the fallen.
    Battle().turns = GameDefines::AddDamageTurns + 1;
    Step(0.1f);
    AnimalATKAndDamage& thrower = Animal(108);
    Drag(PixelOf(thrower), { { -120, 60 } });
    Shot("duel-strong-throw.png");
    const float place = Util::GetTreeLayerDamageCOE(thrower.GetNode(), thrower._atkLayer);
    // The label has to show both parts multiplied: a place worth 1 reads 150%.
    EXPECT_EQ(Text("an_center/PushBack_left/FR_Damage/LB_Damage"), Format("{0}%", ToInt(place * 150)));
}

TEST_F(AimingTest, AFastPullTakesTheAnimalUnderTheFingerAndNotItsNeighbour)
{
    BeginStage();
    const Vec2 animal = PixelOf(Animal(108)), neighbour = PixelOf(Animal(109));
    // The neighbour must lie on the way of the pull, or the finger wouldn't pass over it.
    ASSERT_LT(neighbour.x, animal.x);
    Input::FingerDown(0, animal);
    Input::FingerMove(0, neighbour); // in the same frame
    Step();
    Input::FingerMove(0, neighbour - Vec2 { 60, -30 });
    Step(0.04f);
    Lift();
    EXPECT_EQ(Battle()._lastAttacker, Ref<Node>(Animal(108).GetNode()));
}

TEST_F(AimingTest, AFastPullCountsHoweverLongTheFramesAre)
{
    constexpr int kEvents = 3;
    const auto runLongFrame = [] {
        Input::Step();
        World::Instance().RunFrame(0.3);
    };
    for (const int before : { 0, 1, 2 }) { // of the events, in a frame of their own
        BeginStage();
        const Vec2 animal = PixelOf(Animal(108)), end = animal + Vec2 { -120, 60 };
        for (int event = 0; event < kEvents; ++event) {
            // The long frame runs just before the event with this number. With 0 all three events
            // fall into one frame, with 1 the press has a frame of its own, with 2 the press and
            // the move share one before the finger lifts.
            if (event == before) {
                runLongFrame();
            }
            event == 0       ? Input::FingerDown(0, animal)
                : event == 1 ? Input::FingerMove(0, end)
                             : Input::FingerUp(0, end);
        }
        runLongFrame();
        EXPECT_EQ(Battle()._lastAttacker, Ref<Node>(Animal(108).GetNode())) << before;
        EXPECT_EQ(Battle().GameState(), GameState::StoneFlying) << before;
    }
}

TEST_F(AimingTest, OnlyATouchWithinTheOwnTurnPulls)
{
    BeginStage();
    const Vec2 place = PixelOf(Animal(108));
    Drag(place, { { -120, 40 } });
    ASSERT_EQ(Battle().GameState(), GameState::LeftPullingStone);
    // The turn runs out during the next step while the finger is still pulling.
    Battle()._inputTimer = 0.01f;
    Step(0.1f);
    Lift();
    EXPECT_FALSE(Battle()._lastAttacker) << "the time is over, and nothing flies";

    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    // Pressed while the other side's stone flies and held into the own turn. Moving it then must
    // not start a pull; only a new touch does, as the last lines show.
    Input::FingerDown(0, place);
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    Step(1.2f);
    Input::FingerMove(0, place - Vec2 { 120, -40 });
    Step(0.04f);
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    Lift();
    Drag(place, { { -120, 40 } });
    EXPECT_EQ(Battle().GameState(), GameState::LeftPullingStone);
    Lift();
}

TEST_F(AimingTest, TheNearestAnimalThatCanThrowIsPulledFromItsBodyToTheFinger)
{
    BeginStage();
    AnimalATKAndDamage& bound = Animal(108);
    const Vec2 place = PixelOf(bound), pull { -200, 60 };
    PartLists::Give(bound, { ._buffType = BuffType::恐惧, ._damageCounts = 2 });
    // Animals that can't throw count as endlessly far, so the bound one loses although it is right
    // under the finger.
    const Ref<Node> nearest = *std::ranges::min_element(Battle().Animals(true), {}, [&](const Ref<Node>& animal) {
        const float distance = Vec2::Distance(PixelOf(*animal->Get<ATKAndDamage>()), place);
        return Battle().CanAniamlAttack(*animal) ? distance : std::numeric_limits<float>::max();
    });
    const Vec2 body = PixelOf(*nearest->Get<ATKAndDamage>());
    Drag(place, { pull });
    const AttackManage& attack = AttackManage::Instance();
    EXPECT_EQ(attack.AnimalAttacker, nearest);
    const Camera& view = *Camera::Main();
    // The pull runs from the middle of the animal that was taken to the finger, not from where the
    // finger went down.
    EXPECT_LT(Vec2::Distance(attack.AttackDir(), view.ToWorld(place + pull) - view.ToWorld(body)), 0.05f);
    Lift();
}

TEST_F(AimingTest, InALessonTheAnimalThatItSpeaksOfIsPulledWhereverTheFingerIs)
{
    BeginStage();
    // Set once the battle stands, so it has to take effect at the touch: the finger presses 108,
    // and 102 is pulled.
    GameConfige::stageID = GameDefines::_newbeeStageStartID + 1;
    Drag(PixelOf(Animal(108)), { { -120, 60 } });
    EXPECT_EQ(AttackManage::Instance().AnimalAttacker, &Animal(102).GetNode());
    Lift();
}

TEST_F(AimingTest, ATurnBeginsCloseToTheOwnSideUnlessTheDisplayIsNarrow)
{
    constexpr struct {
        int width, battles;
        bool far;
    } kCases[] = { { 1560, 9, false }, { 1280, 9, false }, { 960, 8, false }, { 960, 9, true } };
    // Space behind an animal, to the left, that must be in view so that the finger can pull
    // straight back.
    constexpr Vec2 kRoom { 0.45f, 0 };
    for (const auto& [width, battles, far] : kCases) {
        Display(width, 720);
        Enter(GameType::Stage_tree, true, {});
        PlayerData& player = PlayerData::Instance();
        // Raises one of the counters by what the sum lacks: with a sum of 3 and 9 wanted, it adds
        // 6.
        player.relaxWinCountFromBeginning += battles - player.SumBattleTimesFromBeginning();
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(1.2f);
        const Rect view = Camera::Main()->VisibleWorld();
        // More than 8 units of height count as far. That takes both a narrow display and nine
        // battles: eight on the same width, or nine on a wider one, still begin close.
        EXPECT_EQ(view.max.y - view.min.y > 8, far) << width << " " << battles;
        for (const Ref<Node>& animal : Battle().Animals(true)) {
            const Vec2 place = animal->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition();
            EXPECT_TRUE(view.Contains(place - kRoom)) << width << " " << battles << ": to pull it flat";
        }
    }
}

TEST_F(AimingTest, WhoIsLeftOfASideHangsInViewInItsTurn)
{
    constexpr float kShown = 0.35f; // of an animal, from its middle down, while it swings
    constexpr struct {
        int layout, place;
        int width = 1280;
    } kCases[]
        = { { 1, 101 }, { 1, 102 }, { 1, 108 }, { 1, 109 }, { 3, 108 }, { 3, 112 }, { 3, 112, 960 }, { 3, 112, 1560 } };
    for (const auto& [layout, place, width] : kCases) {
        Display(width, 720);
        Enter(GameType::Stage_tree, true, {}, false, layout);
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        for (const Ref<Node>& animal : NodeList(Battle().Animals(true))) {
            if (animal->Get<ObjIndex>()->posID != place) {
                animal->Get<ATKAndDamage>()->TakeDamage(
                    DamageInfo::Direct(DamageInfo::kDeadly), DamageType::石头, true, false);
            }
        }
        Step(5);
        // The five seconds of falling have used up the turn's time, so it is filled again before
        // the view is judged.
        Battle()._inputTimer = 10;
        Step(1);
        // How far the animal's middle lies above the lower edge of the view.
        const float low = Animal(place).GetBodyTrans().WorldPosition().y - Camera::Main()->VisibleWorld().min.y;
        EXPECT_GT(low, kShown) << layout << " " << place;
        Shot(Format("last-{0}-{1}-{2}.png", layout, place, width));

        GameConfige::_specialTypeList = { SpecialGameType::狙击 }; // a flat shot comes at it
        // An odd count makes it the other side's turn, whose foremost animal throws at the one
        // that is left.
        Battle().SetTurns(1);
        Throwing::ThrowAt(
            *Battle().Animals(false).front()->Get<AnimalATKAndDamage>(), Animal(place).GetBodyTrans().WorldPosition());
        Step(0.5f);
        EXPECT_GT(Animal(place).GetBodyTrans().WorldPosition().y - Camera::Main()->VisibleWorld().min.y, kShown);
        Shot(Format("shot-at-{0}-{1}-{2}.png", layout, place, width));
        // The list is global and would make the shots of later battles flat as well.
        GameConfige::_specialTypeList.clear();
    }
}

TEST_F(AimingTest, ATurnBeginsAtItsHeightWhereverTheViewHasBeenZoomedBefore)
{
    BeginStage();
    const Rect usual = Camera::Main()->VisibleWorld();
    for (int notch = 0; notch < 6; ++notch) {
        Input::Wheel({ 300, 300 }, -1);
        Step(0.4f);
    }
    // Makes sure that the zooming had an effect; otherwise the return to the usual height would
    // prove nothing.
    EXPECT_GT(Camera::Main()->VisibleWorld().Size().y, usual.Size().y * 1.5f);
    CameraManager::Instance().SetWaitForInputSize(100); // as a turn's end does
    Step(1);
    // The lower edge is compared, since a view set back in size alone could still hang too high or
    // too low.
    EXPECT_NEAR(Camera::Main()->VisibleWorld().min.y, usual.min.y, 0.01f);
}
