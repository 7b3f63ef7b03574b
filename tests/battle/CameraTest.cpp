/*
 * Checks what the camera shows during pulls, shots, pauses and slow motion. The fixture begins a
 * battle and waits until the view has come to rest, so that each test starts from the same
 * picture. Tests then pull and throw through AttackManage or hold the weapon in place, step the
 * clock and compare the main camera's position and half height with the limits in CameraViews.
 */
#include "engine/render/Camera.h"
#include "battle/camera/BackgroundScale.h"
#include "battle/camera/CameraViews.h"
#include "engine/object/Clock.h"
#include "engine/physics/Body.h"
#include "tests/battle/BattleFixture.h"

class BattleCameraTest : public BattleFixture {
protected:
    BattleCameraTest()
    {
        Begin(Formation());
        // EXPECT rather than ASSERT, because a fatal assertion can't return from a constructor.
        EXPECT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(1);
    }
    static float X() { return Camera::Main()->GetNode().Position().x; }
    static float Size() { return Camera::Main()->HalfHeight(); }
};

TEST_F(BattleCameraTest, ALongPullOpensTheViewAndTheShotDrawsItOnlyForwards)
{
    AttackManage& attack = AttackManage::Instance();
    attack.AnimalAttacker = Part(108000).GetNode();
    // A pull of about 0.32 leaves the view at its smallest; the one of about 1.26 below opens it
    // fully.
    attack.SetAttackDir({ -0.3f, -0.1f });
    attack.InstantiteWeapon();
    attack.PullingWeapon();
    Step(1);
    EXPECT_FLOAT_EQ(Size(), CameraViews::MinSize);
    attack.SetAttackDir({ -1.2f, -0.4f });
    attack.PullingWeapon();
    Step(1);
    EXPECT_FLOAT_EQ(Size(), CameraViews::MaxSize);

    attack.ReleaseStone();
    Step(0.2f);
    for (int frame = 0; frame < 70; ++frame) {
        const float before = X();
        Step(kFrame);
        // The small tolerance is for rounding; a real step backwards fails in the frame where it
        // happens.
        ASSERT_GE(X(), before - 0.001f) << frame;
    }
    EXPECT_GT(X(), CameraViews::LeftBorderFar + 1);
}

TEST_F(BattleCameraTest, ItFollowsAPullThatNoFingerMakes)
{
    ASSERT_LT(Battle().armLongLocalScaleCurPulling.x, 1);
    Battle().isTuoGuan = true;
    for (const GameState pull : { GameState::LeftPullingStone, GameState::RightPullingStone }) {
        ASSERT_TRUE(StepUntil(pull));
        Step(0.9f);
        EXPECT_GT(Size(), (CameraViews::MinSize + CameraViews::MaxSize) / 2);
        // Clears the left side's pull, so that the right side's has to open the view anew.
        Battle().armLongLocalScaleCurPulling = {};
    }
}

TEST_F(BattleCameraTest, AHitOnTheTopRopeIsntHiddenByTheNames)
{
    AttackManage& attack = AttackManage::Instance();
    attack.AnimalAttacker = Part(108000).GetNode();
    attack.InstantiteWeapon();
    attack.ReleaseStone(Vec2 { 1, 1 }.Normalized());
    Step(1.2f);
    const Maybe<Node> weapon = Battle().CurrentWeapon();
    ASSERT_TRUE(weapon);
    const Vec2 rope = Part(15000).GetBodyTrans().WorldPosition();
    // Holds the weapon in place, frame by frame against its own flight, and returns the rope's
    // height above the view's centre in half heights. 1 is the upper edge, so below 0.7 the top 15
    // percent of the picture stays free.
    const auto height = [&](int frames, Vec2 place) {
        for (int frame = 0; frame < frames; ++frame) {
            weapon->Get<Body>()->SetPosition(place);
            Step(kFrame);
        }
        return (rope.y - Camera::Main()->GetNode().Position().y) / Size();
    };
    EXPECT_LT(height(20, rope), 0.7f);
    EXPECT_LT(height(60, rope - Vec2 { 0, 10 }), 0.7f) << "its number can still be read";
}

TEST_F(BattleCameraTest, WhatHoversAboveTheFarViewIsSeen)
{
    AttackManage& attack = AttackManage::Instance();
    attack.AnimalAttacker = Part(108000).GetNode();
    attack.InstantiteWeapon();
    attack.ReleaseStone(Vec2 { 1, 1 }.Normalized());
    // Just 0.3 above the upper edge of the far view at its largest, so the camera has to rise to
    // show it.
    const Vec2 place { 28, CameraViews::StaticHeightFar + CameraViews::MaxSize + 0.3f };
    for (int frame = 0; frame < 80; ++frame) {
        Battle().CurrentWeapon()->Get<Body>()->SetPosition(place);
        Step(kFrame);
    }
    EXPECT_GT(Camera::Main()->VisibleWorld().max.y, place.y + 0.4f);
}

TEST_F(BattleCameraTest, ANewBackgroundsFarIslandsStandInTheirPlacesAtOnce)
{
    Node& islands = Node::Make("2");
    islands.Add<BackgroundScale>();
    // Taken right after adding the component; the second that follows must not let the islands
    // drift.
    const Vec2 size = islands.Scale(), place = islands.WorldPosition();
    Step(1);
    EXPECT_NEAR(islands.Scale().x, size.x, 0.001f);
    EXPECT_NEAR(Vec2::Distance(islands.WorldPosition(), place), 0, 0.001f);
}

TEST_F(BattleCameraTest, SlowMotionWaitsOutAPauseAndEndsByItself)
{
    CameraManager::Instance().GoToBulletTime();
    Step(0.1f);
    EXPECT_FLOAT_EQ(Clock::Scale(), 0.06f);
    Battle().PauseGame();
    // Longer than the slow motion itself lasts, so it would be over by now if it ran on during the
    // pause.
    Step(2);
    Battle().ResumeGame();
    Step(0.1f);
    EXPECT_FLOAT_EQ(Clock::Scale(), 0.06f);
    Step(1.4f);
    EXPECT_FLOAT_EQ(Clock::Scale(), 1);
}
