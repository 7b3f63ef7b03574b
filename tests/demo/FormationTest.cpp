/*
 * Hangs two mirrored formations in a physics world and checks that they come to rest, lose a rope,
 * take shots and replay alike. SetUp installs physics, drawables and layers before it hangs either
 * side, and the tests let time pass through Steps, in frames of 0.01. Bodies lists the left side
 * first and then the right; State, Fastest and the restoring of a saved state all go by that list,
 * so its order must stay the same between calls.
 */
#include "demo/Formation.h"
#include "base/Numbers.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawables.h"

#include <gtest/gtest.h>

using namespace Demo;

namespace {

constexpr Vec2 kLeft { 24.384f, 21.02f };
constexpr Vec2 kRight { 31.628f, 21.02f };
// The sum of both x turns a point of one side into its twin on the other: 24.384 + 31.628 =
// 56.012, so x = 25 on the left matches 31.012 on the right.
constexpr float kMirror = kLeft.x + kRight.x;

// Keeps the first contact and ignores later ones. An empty part means that nothing has been hit
// yet, and the point then still has its starting value.
class FirstHit : public Component, public ContactListener {
public:
    std::string part;
    Vec2 point;

    void OnCollisionEnter(const Contact& contact) override
    {
        if (part.empty()) {
            part = contact.other->GetNode().Path();
            point = contact.points[0];
        }
    }
};

class FormationTest : public testing::Test {
protected:
    void SetUp() override
    {
        Physics::Install();
        InstallDrawables();
        SetUpLayers();
        _left = Formation::Hang(kLeft, true);
        _right = Formation::Hang(kRight, false);
    }
    void TearDown() override { World::Instance().Reset(); }
    static void Steps(int count)
    {
        for (int i = 0; i < count; ++i) {
            World::Instance().RunFrame(0.01);
        }
    }
    std::vector<Ref<Body>> Bodies() const
    {
        std::vector<Ref<Body>> all = _left->GetNode().AllBelow<Body>();
        const std::vector<Ref<Body>> right = _right->GetNode().AllBelow<Body>();
        all.insert(all.end(), right.begin(), right.end());
        return all;
    }
    float Fastest() const
    {
        float fastest = 0;
        for (const Ref<Body>& body : Bodies()) {
            fastest = std::max(fastest, body->Velocity().Length());
        }
        return fastest;
    }
    float Tilt(int board) const { return _left->At(board)->node->Find("woodL")->Get<Body>()->Angle(); }
    std::string State() const
    {
        std::string state;
        for (const Ref<Body>& body : Bodies()) {
            const Vec2 place = body->Position();
            const Vec2 velocity = body->Velocity();
            state += Format(
                "{0},{1},{2},{3},{4},{5};", place.x, place.y, body->Angle(), velocity.x, velocity.y, body->Spin());
        }
        return state;
    }

    Ref<Formation> _left;
    Ref<Formation> _right;
};

}

TEST_F(FormationTest, HangsLevelAndCalmAndBothSidesAreMirrorImages)
{
    float tilt = 0;
    for (int i = 0; i < 400; ++i) {
        Steps(1);
        for (const int board : { 3, 7, 11, 14, 16 }) {
            // Takes the worst tilt of all 400 frames, so a swing that has died down by the end
            // still counts. The speed below is measured at the end alone.
            tilt = std::max(tilt, std::abs(Tilt(board)));
        }
    }
    EXPECT_LT(tilt, 0.8f);
    EXPECT_LT(Fastest(), 0.02f);
    for (const Piece& piece : _left->Pieces()) {
        const Vec2 left = piece.node->Child(1)->WorldPosition();
        const Vec2 right = _right->At(piece.position)->node->Child(1)->WorldPosition();
        EXPECT_NEAR(left.x, kMirror - right.x, 2e-3f) << piece.position;
        EXPECT_NEAR(left.y, right.y, 2e-3f) << piece.position;
    }
}

TEST_F(FormationTest, ACutRopeDropsWhatHangsBelowAndTheRestComesToRest)
{
    Steps(200);
    const Node& dropped = *_left->At(5)->node->Find("pelkoBody");
    const Node& kept = *_left->At(12)->node->Find("pelkoBody");
    // Read before the rope is cut, as the fall is the difference: it must be between 1.6 and 2.0
    // after 100 frames.
    const float height = dropped.WorldPosition().y;
    _left->Drop(*_left->At(6));
    Steps(100);
    EXPECT_NEAR(height - dropped.WorldPosition().y, 1.8f, 0.2f);
    Steps(1200);
    EXPECT_NEAR(Tilt(16), -21, 2); // it leans to the side that still carries animals
    EXPECT_NEAR(Tilt(14), 0, 1);
    EXPECT_GT(kept.WorldPosition().y, 17);
}

TEST_F(FormationTest, MirroredShotsHitTheSamePartAtTheSameSpot)
{
    Steps(300);
    const auto shoot = [&](bool left, Vec2 velocity) {
        Node& stone = Build(*TemplateLibrary::Instance().Get("Prefabs/Weapons/Stone"));
        stone.SetScale(0.15f);
        stone.SetLayer(Layers::Number(left ? "LeftStone" : "RightStone"));
        // Both stones start from mirrored places, and only the x of the velocity changes its sign,
        // so the two flights are mirror images.
        stone.SetPosition({ left ? 25.f : kMirror - 25, 18.2f });
        stone.Get<Body>()->SetVelocity({ left ? velocity.x : -velocity.x, velocity.y });
        return Ref<FirstHit>(stone.Add<FirstHit>());
    };
    int hits = 0;
    for (int angle = 10; angle <= 50; angle += 8) {
        const Vec2 velocity = Rotate({ 7.8f, 0 }, static_cast<float>(angle));
        const Ref<FirstHit> ours = shoot(true, velocity);
        const Ref<FirstHit> theirs = shoot(false, velocity);
        // Both stones fly at once in the same world towards each other's side; without this they
        // could meet on the way and never reach a formation.
        Physics::IgnoreCollision(*ours->GetNode().Get<Collider>(), *theirs->GetNode().Get<Collider>());
        Steps(250);
        // The left stone flies to the right formation and the other way round, so the paths differ
        // by the name of the side, which is taken out before comparing.
        EXPECT_EQ(Text::Replace(ours->part, "Right", ""), Text::Replace(theirs->part, "Left", "")) << angle;
        // After a miss the point is still 0, and mirroring it would ask for 56.012.
        EXPECT_NEAR(ours->point.x, ours->part.empty() ? 0 : kMirror - theirs->point.x, 0.01f) << angle;
        EXPECT_NEAR(ours->point.y, theirs->point.y, 0.01f) << angle;
        // Two misses agree as well, so at least four of the six angles from 10 to 50 must really
        // hit.
        hits += ours->part.empty() ? 0 : 1;
        ours->GetNode().Destroy();
        theirs->GetNode().Destroy();
        // Lets both formations calm down, since the next angle is shot at the same ones.
        Steps(500);
    }
    EXPECT_GE(hits, 4);
}

TEST_F(FormationTest, EqualCallsGiveEqualBitsAndARoundedStateGoesOnAlike)
{
    // Two machines with different pasts take over the same rounded numbers.
    const auto restore = [&](const std::vector<std::array<float, 6>>& state) {
        size_t i = 0;
        for (const Ref<Body>& body : Bodies()) {
            const auto& [x, y, angle, vx, vy, spin] = state.at(i++);
            body->SetPose({ x, y }, angle);
            body->SetVelocity({ vx, vy });
            body->SetSpin(spin);
        }
        // Comes after every body has its pose and speed. The second restore starts from another
        // past than the first, and equal results show that only the numbers handed over count.
        Physics::Rebuild();
    };
    // A push and 37 frames catch the formation in mid-swing, so that velocities and spins matter
    // in the saved state too.
    _left->At(12)->node->Find("pelkoBody")->Get<Body>()->SetVelocity({ 2, 1 });
    Steps(37);
    const auto round = [](float value) { return static_cast<float>(RoundHalfToEven(value, 2)); };
    std::vector<std::array<float, 6>> state;
    for (const Ref<Body>& body : Bodies()) {
        const Vec2 place = body->Position();
        const Vec2 velocity = body->Velocity();
        state.push_back({ round(place.x), round(place.y), round(body->Angle()), round(velocity.x), round(velocity.y),
            round(body->Spin()) });
    }
    restore(state);
    Steps(300);
    const std::string first = State();
    // Rounding shifts the bodies slightly against what holds them; 300 frames later that must not
    // have shaken them up.
    EXPECT_LT(Fastest(), 0.5f);
    restore(state);
    Steps(300);
    EXPECT_EQ(State(), first);

    // Builds the whole world anew, twice, and lets the same 100 frames pass. The framework's own
    // TearDown then clears the second one.
    TearDown();
    SetUp();
    Steps(100);
    const std::string once = State();
    TearDown();
    SetUp();
    Steps(100);
    EXPECT_EQ(State(), once);
}
