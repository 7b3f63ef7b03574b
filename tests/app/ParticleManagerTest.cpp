/*
 * Follows particle effects from their creation by table row or by name to their removal. The
 * fixture puts small templates into the library and rows into the table, and the tests ask the
 * manager for effects by the ids it returned. The world does not call the manager here, so Steps
 * runs a frame and then the manager's two updates in turn. Some tests leave the manager's list
 * aside and check the length, the drawing or the depth of an effect directly.
 */
#include "services/ParticleManager.h"

#include "engine/effect/Effects.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "services/FieldEffects.h"
#include "tables/AssetTables.h"

#include <gtest/gtest.h>

namespace {

class ParticleManagerTest : public testing::Test {
protected:
    void SetUp() override
    {
        World::Instance().Reset();
        owner = Node::Make("owner");
        AddEffectComponents();
        // Three particles at time 0 that live for half a second. The other template loops and
        // never ends by itself.
        Put("Effect/puff", "bursts='0,3' life='0.5,0.5'");
        Put("Effect/burning", "loop='1' rate='10'");
        // The third row names an effect without a template, for the case that a row alone is not
        // enough.
        LoadText(TableParticle::Instance(), "1\tpuff\n2\tburning\n3\tlost\n");
    }
    void TearDown() override
    {
        World::Instance().Reset();
        ResetAllManagers();
    }
    static void Put(std::string_view name, std::string_view settings)
    {
        const std::string xml = Format("<node name='effect'><Particles {0}/></node>", settings);
        TemplateLibrary::Instance().Put(name, *NodeTemplate::Parse(xml, name));
    }
    void Steps(int count) // of 0.1 s
    {
        for (int i = 0; i < count; ++i) {
            World::Instance().RunFrame(0.1);
            manager.Update();
            manager.LateUpdate();
        }
    }

    ParticleManager& manager = ParticleManager::Instance();
    Ref<Node> owner;
};

TEST_F(ParticleManagerTest, EffectsRunOut)
{
    const int id = manager.CreateParticleEffect(*owner, 1, false, false, false);
    EXPECT_EQ(id, 1);
    EXPECT_EQ(manager.CreateParticleEffect(*owner, 9, false, false, false), -1); // no row
    EXPECT_EQ(manager.CreateParticleEffect(*owner, 3, false, false, false), -1); // no template
    // The two failures have used up no id, so this one gets 2.
    EXPECT_EQ(manager.CreateParticleEffect(*owner, 2, false, true, false), 2);
    // After 0.3 s all three particles live; after 0.7 s they are gone and so is the effect, while
    // the looping one remains.
    Steps(3);
    EXPECT_EQ(manager.GetParticleByID(id)->Get<ParticleSystem>()->Count(), 3);
    Steps(4);
    EXPECT_FALSE(manager.GetParticleByID(id));
    EXPECT_TRUE(manager.GetParticleByID(2));
    manager.Reset();
    EXPECT_EQ(manager.CreateParticleEffect(*owner, 1, false, false, false), 1) << "ids begin anew with each scene";
}

TEST_F(ParticleManagerTest, EffectsFollowTheirOwnerUntilItIsGone)
{
    const int following = manager.CreateParticleEffect(*owner, 2, true, true, false);
    const int staying = manager.CreateParticleEffect(*owner, 2, false, true, false);
    owner->SetPose({ 3, 4 }, 30);
    owner->SetScale({ -1, 1 }); // mirrored, as all on the right side is
    Steps(2);
    EXPECT_EQ(manager.GetParticleByID(following)->WorldPosition(), (Vec2 { 3, 4 }));
    EXPECT_FLOAT_EQ(manager.GetParticleByID(following)->WorldAngle(), 30);
    // It keeps the place its owner had at its creation.
    EXPECT_EQ(manager.GetParticleByID(staying)->WorldPosition(), Vec2());
    manager.UnSyncAndDeleteParticle(staying); // a looping system has no length: over at once
    owner->Destroy();
    Steps(1);
    EXPECT_FALSE(manager.GetParticleByID(following));
    EXPECT_FALSE(manager.GetParticleByID(staying));
}

TEST_F(ParticleManagerTest, EndingTwiceIsHarmless)
{
    const int id = manager.CreateParticleEffect(*owner, 2, false, true, false);
    EXPECT_TRUE(manager.EndParticleEffect(id));
    // The first call only hides the effect, and the next step removes it. Until then its id is
    // still known, so ending it again succeeds.
    EXPECT_TRUE(manager.EndParticleEffect(id));
    EXPECT_FALSE(manager.GetParticleByID(id)->Active());
    Steps(1);
    EXPECT_FALSE(manager.GetParticleByID(id));
    EXPECT_FALSE(manager.EndParticleEffect(id));
}

TEST_F(ParticleManagerTest, EffectsByNameKeepAPause)
{
    Steps(1);
    EXPECT_EQ(manager.CreateUIParticleEffectByName(*owner, "puff", false, false, true), 1);
    Steps(1);
    // Only 0.1 s after the first one, so it is refused with 0 and uses up no id. At 0.25 s the
    // same call succeeds and gets 2.
    EXPECT_EQ(manager.CreateUIParticleEffectByName(*owner, "puff", false, false, true), 0);
    Steps(1);
    World::Instance().RunFrame(0.05);
    EXPECT_EQ(manager.CreateUIParticleEffectByName(*owner, "puff", false, false, true), 2);
}

TEST_F(ParticleManagerTest, ShowsEffectsOfTheFieldWhereTheInterfaceHasAPlaceForThem)
{
    // Twice 3.6 units fill the height of 720 pixels. The owner at (2, 1) therefore appears at
    // (200, 100).
    Node::Make("camera").Add<Camera>().SetHalfHeight(3.6f); // 100 pixels a unit
    owner->SetPosition({ 2, 1 });
    manager.CreateParticleEffect(*owner, 1, false, false, true);
    Steps(2);
    DrawList list;
    Node::Make("effects").Add<FieldEffects>().DrawItself(list);
    // Three particles with four corners each. The mean of the corners is the middle of the effect.
    ASSERT_EQ(list.Vertices().size(), 12u);
    Vec2 sum;
    for (const Vertex& vertex : list.Vertices()) {
        sum += vertex.position / 12;
    }
    EXPECT_NEAR(sum.x, 200, 0.5f);
    EXPECT_NEAR(sum.y, 100, 0.5f);
}

TEST_F(ParticleManagerTest, EffectsOfTheInterfaceLieInItAndGoWithTheScene)
{
    Node& button = Node::Make("button", &Interface::Root());
    button.SetPosition({ 300, 50 });
    const int id = manager.CreateParticleEffect(button, 1, false, false, false);
    // A Ref notices when its node is destroyed, which shows below that Reset takes the effect
    // away.
    const Ref<Node> effect = *manager.GetParticleByID(id);
    EXPECT_TRUE(effect->IsBelow(Interface::Root()));
    EXPECT_EQ(effect->WorldPosition(), (Vec2 { 300, 50 }));
    manager.Reset();
    EXPECT_FALSE(effect);
    button.Destroy();
}

TEST_F(ParticleManagerTest, LengthsComeFromTheSystemsThatEmit)
{
    struct Case {
        const char* settings;
        float length;
    };
    // The length is the delay plus the longer of emission and longest life. A burst at 0 gives 0.5
    // + 0.8 = 1.3 whatever the duration; a rate over 2 s gives 0.5 + 2 = 2.5, or 4 if the
    // particles live for 4 s. A loop gives -1, and a system that does not emit gives 0.
    const Case cases[] = {
        { "bursts='0,1' life='0.2,0.8' delay='0.5' duration='9'", 1.3f },
        { "rate='3' life='0.2,0.8' delay='0.5' duration='2'", 2.5f },
        { "rate='3' life='4,4' duration='2'", 4 },
        { "rate='3' loop='1'", -1 },
        { "rate='3' loop='1' emit='0'", 0 },
    };
    for (const Case& test : cases) {
        Put("Effect/test", test.settings);
        Node& effect = Build(*TemplateLibrary::Instance().Get("Effect/test"));
        EXPECT_FLOAT_EQ(ParticleManager::ParticleSystemLength(effect), test.length) << test.settings;
    }
}

TEST_F(ParticleManagerTest, UnscaledSystemsLiveWhileTimeStands)
{
    ParticleSystem& system = *Build(*TemplateLibrary::Instance().Get("Effect/puff")).Get<ParticleSystem>();
    system.GetNode().Add<UnscaledParticleSystem>();
    // With time standing still, the burst can only come from the unscaled component.
    Clock::SetScale(0);
    Steps(1);
    EXPECT_EQ(system.Count(), 3);
}

TEST_F(ParticleManagerTest, DrawsEffectsBetweenTwoPanels)
{
    DepthGroup& back = Node::Make("back", &Interface::Root()).Add<DepthGroup>();
    DepthGroup& fore = Node::Make("fore", &Interface::Root()).Add<DepthGroup>();
    Node& effect = Node::Make("effect", &Interface::Root());
    // Both panels start at the same depth, so the manager itself has to make room for the effect
    // between them.
    back.SetDepth(7);
    fore.SetDepth(7);
    manager.ChangeParticleRenderQueue(effect, back, fore);
    EXPECT_GT(effect.Get<DepthGroup>()->Depth(), back.Depth());
    EXPECT_GT(fore.Depth(), effect.Get<DepthGroup>()->Depth());
    // A missing back panel has to be accepted; nothing more is checked.
    manager.ChangeParticleRenderQueue(effect, nullptr, fore);
    for (Node* node : { &back.GetNode(), &fore.GetNode(), &effect }) {
        node->Destroy();
    }
}

}
