/*
 * Drives the interface's particle, animator and puppet displays without the rest of the program.
 * Before each test the world is emptied and four small effect templates are registered, because a
 * display finds its effect by name and the templates must be there first. A test then hangs a
 * display under the interface root, gives it an effect and looks at whether its node is active,
 * which effect object it holds and how many particles are alive. Time passes in frames of 0.05 s
 * that the test runs itself, so outcomes depend on frame counts and not on the speed of the
 * machine.
 */
#include "app/AppComponents.h"
#include "engine/effect/Animator.h"
#include "engine/effect/Effects.h"
#include "engine/effect/Puppet.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "tables/room/ItemTables.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "ui/widgets/UISkeldaDisplay.h"

#include <gtest/gtest.h>

namespace {

class EffectDisplayTest : public testing::Test {
protected:
    void SetUp() override
    {
        World::Instance().Reset();
        AddEffectComponents();
        // The burst emits three particles at time 0 and each lives 0.5 s, so it is over before 0.8
        // s; the glow loops. Several tests count on these numbers.
        Put("Effect/UI/test_burst", "<Particles bursts='0,3' duration='0.1' life='0.5,0.5'/>");
        Put("Effect/UI/test_glow", "<Particles loop='1' rate='9'/>");
        Put("Effect/UI/test_pop", "<Animator file='common' play='shake'/>");
        Put("Effect/UI/test_sway", "<Animator file='common' play='sway'/>");
    }
    void TearDown() override { World::Instance().Reset(); }
    static void Put(std::string_view name, std::string_view content)
    {
        const std::string xml = Format("<node name='effect'>{0}</node>", content);
        TemplateLibrary::Instance().Put(name, *NodeTemplate::Parse(xml, name));
    }
    static void Steps(int count) // of 0.05 s
    {
        for (int i = 0; i < count; ++i) {
            World::Instance().RunFrame(0.05);
        }
    }
    // The node belongs to the tree, so the reference holds until the node is destroyed or the
    // world is reset.
    template <class T> static T& Display() { return Node::Make("display", &Interface::Root()).Add<T>(); }
};

TEST_F(EffectDisplayTest, HidesWhenTheEffectIsOver)
{
    struct Case {
        const char* effect;
        bool shownAfter[2]; // 0.2 and 0.8 seconds
    };
    const Case cases[] = {
        { "test_burst", { true, false } },
        { "test_glow", { true, true } },
        { "test_pop", { true, false } },
        { "test_sway", { true, true } },
    };
    for (const Case& test : cases) {
        UIParticleDisplay& display = Display<UIParticleDisplay>();
        display.CreateEffectEntity(std::string(UIParticleDisplay::pathStart) + test.effect, 1, 1);
        // Four steps make 0.2 s, when the burst still has living particles. The twelve below bring
        // it to 0.8 s, past the burst and the shake, while glow and sway go on.
        Steps(4);
        EXPECT_EQ(display.GetNode().Active(), test.shownAfter[0]) << test.effect;
        Steps(12);
        EXPECT_EQ(display.GetNode().Active(), test.shownAfter[1]) << test.effect;
        // Show has to restart the effect as well as activate the node; an effect that stayed
        // finished could hide the display again in the next frame.
        display.Show();
        Steps(1);
        EXPECT_TRUE(display.GetNode().Active()) << test.effect << " begins anew";
        display.GetNode().Destroy();
    }
}

TEST_F(EffectDisplayTest, WhatPlaysOnceDoesNotBeginAnewWithItsScreen)
{
    Node& screen = Node::Make("screen", &Interface::Root());
    UIParticleDisplay& display = Node::Make("display", &screen).Add<UIParticleDisplay>();
    // The second round comes 0.1 s after the first, while the old particles still live. Finding 3
    // and not 6 shows that PlayOnce clears them before it starts over.
    for (int time = 0; time < 2; ++time) {
        display.PlayOnce("Effect/UI/test_burst");
        Steps(2);
        EXPECT_EQ(display.GetEffectObj()->Get<ParticleSystem>()->Count(), 3);
    }
    // No frame runs between these calls and the check, so the display must already be off when its
    // screen returns.
    screen.SetActive(false);
    screen.SetActive(true);
    EXPECT_FALSE(display.GetNode().Active());
}

TEST_F(EffectDisplayTest, LayoutsNameTheirEffects)
{
    AddAppComponents();
    // A bare name and a full path must lead to the same template.
    for (const std::string_view path : { "test_glow", "Effect/UI/test_glow" }) {
        const std::string xml = Format("<node name='display'><UIParticleDisplay effectPath='{0}'/></node>", path);
        Node& display = Build(*NodeTemplate::Parse(xml, "test"), &Interface::Root());
        EXPECT_TRUE(display.Get<UIParticleDisplay>()->GetEffectObj()) << path;
        display.Destroy();
    }
}

TEST_F(EffectDisplayTest, ItsIdRestartsHidesAndRemoves)
{
    UIParticleDisplay& display = Display<UIParticleDisplay>();
    display.CreateEffectEntity("Effect/UI/test_burst", 2, 3);
    display.CreateEffectEntity("Effect/UI/test_glow", 1, 1); // there is one already
    EXPECT_EQ(display.GetEffectObj()->Scale(), (Vec2 { 2, 3 }));
    const ParticleSystem& system = *display.GetEffectObj()->Get<ParticleSystem>();
    Steps(2);
    // Setting the same id again restarts the emission but keeps what is in the air: 3 old
    // particles plus 3 new ones make 6, unlike PlayOnce.
    display.SetEffectID(display.effectID());
    Steps(1);
    EXPECT_EQ(system.Count(), 6);
    display.SetEffectID(0);
    EXPECT_FALSE(display.GetNode().Active());
    // This id removes the effect object, where 0 merely hid the display; the system reference
    // taken above must not be used from here on.
    display.SetEffectID(182);
    EXPECT_FALSE(display.GetEffectObj());
    EXPECT_EQ(display.EffectType(), UIParticleDisplay::EET_End);
}

TEST_F(EffectDisplayTest, RunsInRealTimeWhenAsked)
{
    UIParticleDisplay& display = Display<UIParticleDisplay>();
    display.SetIgnoreTimeScale(false);
    display.CreateEffectEntity("Effect/UI/test_burst", 1, 1);
    // At scale 0 scaled time stands still, so the burst can appear and end only if the display
    // counts real time.
    Clock::SetScale(0);
    Steps(2);
    EXPECT_EQ(display.GetEffectObj()->Get<ParticleSystem>()->Count(), 3);
    Steps(12);
    EXPECT_FALSE(display.GetNode().Active());
}

TEST_F(EffectDisplayTest, ItemsGlowInTheirQuality)
{
    LoadText(TableItem::Instance(), "7\t1\t7\t3\n");
    UIParticleDisplay& display = Display<UIParticleDisplay>();
    display.CreateItemLightParticle(7, "ResUI/ItemLightUpPrefab", 1, 1);
    for (const std::string_view path : { "offset_x/offset_y/offset_z", "offset_x_2/offset_y/offset_z" }) {
        Node& glows = *display.GetEffectObj()->Find(path);
        // Without this an empty group would pass the loop below unnoticed.
        ASSERT_GE(glows.ChildCount(), 7u);
        for (size_t i = 0; i < glows.ChildCount(); ++i) {
            EXPECT_EQ(glows.Child(i)->Active(), i == 2) << path << " " << i;
        }
    }
    Steps(2);
    EXPECT_TRUE(display.GetNode().Active());
}

TEST_F(EffectDisplayTest, FiguresShowOffWhenClicked)
{
    UISkeldaDisplay& display = Display<UISkeldaDisplay>();
    // Clicking before there is a figure must do no harm, and Hide leaves the node active as long
    // as there is no figure.
    display.OnClickSkelda();
    display.Hide();
    EXPECT_TRUE(display.GetNode().Active()) << "nothing to hide yet";
    display.CreateEffectEntity("Skelda/shiba");
    const Puppet& puppet = *display.SkeldaObj()->Get<Puppet>();
    EXPECT_EQ(puppet.Current(), "animal_idle");
    display.OnClickSkelda();
    // After 0.5 s the show motion is still playing; 1.1 s later it has given way to idle by
    // itself.
    Steps(10);
    EXPECT_EQ(puppet.Current(), "show");
    Steps(22);
    EXPECT_EQ(puppet.Current(), "idle");

    DrawList list;
    // The group's alpha must reach the vertices: half of 255 is about 128, read from the top byte
    // of the colour.
    Interface::Root().Get<DepthGroup>()->SetAlpha(0.5f);
    display.DrawItself(list);
    ASSERT_FALSE(list.Vertices().empty());
    EXPECT_NEAR(list.Vertices()[0].color >> 24, 128, 1);
    Interface::Root().Get<DepthGroup>()->SetAlpha(1);
    display.Hide();
    EXPECT_FALSE(display.GetNode().Active());
}

}
