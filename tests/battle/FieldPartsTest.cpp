/*
 * Tries two parts of the field on bare nodes, without a battle: the choice of a tile from the
 * pixels around a corner, and a joint that limits how far a body may drift. Both are called
 * directly, and each test resets the world at its end so that its nodes don't reach the next one.
 */
#include "battle/rigging/StableLengthJoint2D.h"
#include "battle/rigging/TileCreator.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

namespace {

TEST(TileCreatorTest, TilesFollowTheWhitePixelsAround)
{
    TileCreator& tiles = Node::Make("Tiles").Add<TileCreator>();
    struct Case {
        std::vector<std::vector<bool>> map; // the left column, the right one, both from below
        TileCreator::Tile tile;
    };
    // The first number is the count of white pixels, the second tells how they lie. Two on a
    // diagonal share { 2, 0 } with two at the bottom. In the last case the right column is missing
    // and counts as black.
    const Case cases[] = {
        { { { false, false }, { false, false } }, { 0, 0 } }, { { { true, false }, { false, false } }, { 1, 1 } },
        { { { false, false }, { true, false } }, { 1, 0 } }, { { { false, true }, { false, false } }, { 1, 2 } },
        { { { false, false }, { false, true } }, { 1, 3 } }, { { { true, true }, { false, false } }, { 2, 1 } },
        { { { false, true }, { false, true } }, { 2, 2 } }, { { { false, false }, { true, true } }, { 2, 3 } },
        { { { true, false }, { true, false } }, { 2, 0 } }, { { { true, false }, { false, true } }, { 2, 0 } },
        { { { false, true }, { true, true } }, { 3, 1 } }, { { { true, true }, { true, false } }, { 3, 3 } },
        { { { true, true }, { true, true } }, { 4, 0 } }, { { { true, true } }, { 2, 1 } }, // nothing beyond the map
    };
    for (const Case& c : cases) {
        tiles.GoMap = c.map;
        EXPECT_EQ(tiles.TileAt(0, 0), c.tile) << &c - cases;
    }
    World::Instance().Reset();
}

TEST(StableLengthJoint2DTest, PullsBackWhatDriftedTooFar)
{
    Physics::Install();
    Body& own = Node::Make("Own").Add<Body>();
    Body& child = Node::Make("Child").Add<Body>();
    own.SetType(Body::Type::Static);
    // Without gravity only the joint can change the child's place or speed.
    child.SetGravityScale(0);
    StableLengthJoint2D& joint = own.GetNode().Add<StableLengthJoint2D>();
    joint.childBody = child;
    joint.maxLen = 2;
    World::Instance().RunFrame(0.02f);
    // Exactly at the greatest length nothing may happen, and the speed stays.
    child.SetPosition({ 0, 2 });
    child.SetVelocity({ 0, 0.5f });
    joint.OnFixedStep();
    EXPECT_EQ(child.Velocity(), Vec2(0, 0.5f));
    // At (3, 4) the distance is 5, so the place is scaled by 2 / 5 to (1.2, 1.6), and the speed is
    // taken away.
    child.SetPosition({ 3, 4 });
    joint.OnFixedStep();
    EXPECT_NEAR(child.Position().x, 1.2f, 1e-5f);
    EXPECT_NEAR(child.Position().y, 1.6f, 1e-5f);
    EXPECT_EQ(child.Velocity(), Vec2());
    World::Instance().Reset();
}

}
