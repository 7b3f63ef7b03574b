/*
 * Checks the UIHelp functions on a small tree of nodes under one root. The fixture sends the log
 * into a string, so a test can read the complaint as well as the neutral value returned. Its
 * destructor puts back the world, the build flag and the log sink, which outlive a single test.
 */
#include "ui/framework/UIHelp.h"
#include "engine/object/World.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "settings/GameDefines.h"

#include <gtest/gtest.h>

namespace {

class UIHelpTest : public testing::Test {
protected:
    UIHelpTest()
    {
        // The sink writes into a member, so the destructor has to replace it before that member
        // goes.
        Log::SetSink([this](Log::Level, std::string_view line) { logged += line; });
    }
    ~UIHelpTest() override
    {
        World::Instance().Reset();
        GameDefines::IS_RELEASE_BUILD = release;
        Log::SetSink({});
    }

    Node& root = Node::Make("root");
    const bool release = std::exchange(GameDefines::IS_RELEASE_BUILD, false); // else nothing is logged
    std::string logged;
};

}

TEST_F(UIHelpTest, WhatIsMissingIsLoggedAndNeutral)
{
    EXPECT_EQ(UIHelp::GetLocalScale(root, "a/b"), Vec2(1, 1));
    EXPECT_TRUE(Text::Contains(logged, "a/bis not exist!"));
    EXPECT_EQ(UIHelp::GetLabelText(nullptr, "a"), "");
    EXPECT_TRUE(Text::Contains(logged, "trans is nulll"));
}

TEST_F(UIHelpTest, ABarIsAsWideAsItsShare)
{
    struct Case {
        float value, most;
        int full, width;
    };
    // 301 × 5 / 10 = 150.5 is cut to 150, 12 of 10 stops at the full 200, and a maximum of 0 shows
    // nothing.
    constexpr Case kCases[] = { { 5, 10, 301, 150 }, { 12, 10, 200, 200 }, { 5, 0, 200, 0 } };
    const Sprite& bar = root.Add<Sprite>();
    for (const Case& one : kCases) {
        UIHelp::UpdateSpriteProgress(root, {}, one.value, one.most, one.full);
        EXPECT_EQ(root.Active() ? bar.Width() : 0, one.width);
    }
}

TEST_F(UIHelpTest, AGridGrowsByCopiesAndHidesWhatIsLeftOver)
{
    Node::Make("name", &Node::Make("item", &root)).Add<Label>();
    UIHelp::UpdateGridItemText(root, 3, "name", "last");
    ASSERT_EQ(root.ChildCount(), 2U);
    EXPECT_EQ(UIHelp::GetLabelText(root.Child(1), "name"), "last");
    // The surplus copy stays in the tree and is only switched off.
    UIHelp::SetGridElementActive(root, 1);
    EXPECT_TRUE(root.Child(0)->Active());
    EXPECT_FALSE(root.Child(1)->Active());
}
