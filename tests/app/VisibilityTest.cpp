/*
 * Moves a box of 100 by 100 sideways over a screen 1280 wide and checks when its node is switched
 * off and on again. SetUp makes the manager and the box; each ShownAt then moves the box, runs a
 * frame and reads whether the node is active.
 */
#include "app/update/UpdateManager.h"

#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Widget.h"

#include <gtest/gtest.h>

namespace {

class VisibilityTest : public testing::Test {
protected:
    void SetUp() override
    {
        World::Instance().Reset();
        Preferences::SetInt("NEWBEE_IS_DONE", 1);
        Interface::SetScreen({ 1280, 720 });
        manager = Node::Make("root").Add<UpdateManager>();
        Step();
        animal = Node::Make("animal");
        animal->Add<Box>().SetSize({ 100, 100 });
        visibility = animal->Add<Visibility>();
        Step();
    }
    void TearDown() override { World::Instance().Reset(); }
    static void Step() { World::Instance().RunFrame(0.02); }
    bool ShownAt(float x)
    {
        animal->SetPosition({ x, 0 });
        Step();
        return animal->Active();
    }

    Ref<UpdateManager> manager;
    Ref<Node> animal;
    Ref<Visibility> visibility;
};

TEST_F(VisibilityTest, SwitchesOffWhatIsOutOfView)
{
    EXPECT_TRUE(ShownAt(0));
    // Half the screen and half the box make 640 + 50 = 690. Touching still counts as visible; one
    // unit further does not.
    EXPECT_TRUE(ShownAt(690)); // its left edge touches the right one of the view
    EXPECT_FALSE(ShownAt(691));
    EXPECT_FALSE(ShownAt(-700));
    EXPECT_TRUE(ShownAt(-689));
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    EXPECT_TRUE(ShownAt(691)) << "a guide may lead there";
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    manager->SetEnabled(false);
    EXPECT_TRUE(ShownAt(9000)) << "the tutorial has switched the culling off";
}

TEST_F(VisibilityTest, HiddenAnimalsStayAsTheyAre)
{
    visibility->isActor = true;
    GameConfige::GameHideMainAnimal = true;
    animal->SetActive(false);
    // In view, but an actor hidden by the game's setting must not be switched on by the culling.
    // Once it is no actor, the same setting has no effect.
    EXPECT_FALSE(ShownAt(0));
    visibility->isActor = false;
    EXPECT_TRUE(ShownAt(0));
    animal->Destroy();
    Step(); // the manager lets go of it
}

}
