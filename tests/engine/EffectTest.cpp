/*
 * Steps the world by hand and checks particles, trails, animators and puppets by their counts,
 * times and drawn outlines. Most subjects are built from small XML templates or bare nodes, and
 * the last test walks through the template folders on disk. The fixture empties the shared world
 * around each test and collects log lines in a string, so a test can demand a certain message or
 * none. Time passes only through Step or an explicit Advance, which makes the expected numbers
 * exact.
 */
#include "engine/effect/Animator.h"
#include "engine/effect/Effects.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/effect/Puppet.h"
#include "engine/effect/Trail.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/widget/Sprite.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

class EffectTest : public testing::Test {
protected:
    void SetUp() override
    {
        World::Instance().Reset();
        AddEffectComponents();
        Log::SetSink([this](Log::Level, std::string_view line) { log += std::string(line) + "\n"; });
    }
    void TearDown() override
    {
        // The sink holds a pointer to this fixture, so it has to go before the fixture does.
        Log::SetSink(nullptr);
        World::Instance().Reset();
    }
    static void Step(float seconds) { World::Instance().RunFrame(seconds); }
    static void Steps(int count) // of 0.05 s
    {
        for (int i = 0; i < count; ++i) {
            Step(0.05f);
        }
    }
    static ParticleSystem& Particles(std::string_view settings)
    {
        const auto entry = NodeTemplate::Parse(Format("<node name='effect'><Particles {0}/></node>", settings), "test");
        return *Build(*entry).Get<ParticleSystem>();
    }
    // Gives the outline of all vertices drawn. It starts from the first vertex and not from an
    // empty box, which would pull the origin in, so the drawable must draw at least one vertex.
    static Rect Drawn(Drawable& drawable)
    {
        DrawList list;
        drawable.Draw(list);
        Rect box { list.Vertices()[0].position, list.Vertices()[0].position };
        for (const Vertex& vertex : list.Vertices()) {
            box = box.With(vertex.position);
        }
        return box;
    }

    std::string log;
};

TEST_F(EffectTest, SendsOutAsItsSettingsSay)
{
    struct Case {
        const char* settings;
        int after[3]; // particles after 0.1, 0.6 and 1.6 seconds
    };
    // Without a loop a rate of 10 stops at 10 particles, as sending ends after one second; with a
    // loop it reaches 16 after 1.6 s. In the second case 2 particles come at once and 3 at 0.5 s,
    // which makes 5 at 0.6 s; the last die at 1.5 s. The looping burst comes again at 1 s, but its
    // particle is gone by 1.3 s.
    const Case cases[] = {
        { "bursts='0,5' life='0.5,0.5'", { 5, 0, 0 } },
        { "bursts='0,2;0.5,3' life='1,1'", { 2, 5, 0 } },
        { "bursts='0,2' delay='0.5' life='1,1'", { 0, 2, 0 } },
        { "rate='10' life='5,5'", { 1, 6, 10 } },
        { "rate='10' life='5,5' loop='1'", { 1, 6, 16 } },
        { "bursts='0,1' life='0.3,0.3' loop='1'", { 1, 0, 0 } },
        { "bursts='0,500' max='40' life='1,1'", { 40, 40, 0 } },
        { "bursts='0,5' emit='0'", { 0, 0, 0 } },
        { "bursts='0,5' play='0'", { 0, 0, 0 } },
    };
    for (const Case& test : cases) {
        ParticleSystem& system = Particles(test.settings);
        int count[3] = {};
        for (int frame = 1; frame <= 32; ++frame) {
            Step(0.05f);
            // Frames 2 and 12 are 0.1 s and 0.6 s. The third count is overwritten each frame and
            // so keeps that of frame 32, 1.6 s.
            count[0] = frame == 2 ? system.Count() : count[0];
            count[1] = frame == 12 ? system.Count() : count[1];
            count[2] = system.Count();
        }
        EXPECT_THAT(count, testing::ElementsAreArray(test.after)) << test.settings;
        system.GetNode().Destroy();
    }
}

TEST_F(EffectTest, EndsAndCanBeDrivenByHand)
{
    ParticleSystem& system = Particles("bursts='0,5' duration='0.2' life='0.5,0.5'");
    EXPECT_TRUE(system.Alive());
    system.Advance(1000); // a long sleep ends it like any other time
    EXPECT_FALSE(system.Alive());
    system.Play();
    // With the clock's scale at zero a frame brings the system no time, so not even the burst at 0
    // comes out until it uses unscaled time.
    Clock::SetScale(0);
    Step(0.1f);
    EXPECT_EQ(system.Count(), 0);
    system.SetUnscaledTime(true);
    Step(0.1f);
    EXPECT_EQ(system.Count(), 5);
    // Switching the node off drops the living particles at once, without waiting for a frame.
    system.GetNode().SetActive(false);
    EXPECT_EQ(system.Count(), 0);
    system.GetNode().SetActive(true);
    EXPECT_TRUE(system.Playing()) << "it begins anew with its node";
}

TEST_F(EffectTest, ParticlesStayOrMoveAlongAndGrow)
{
    for (const bool local : { false, true }) {
        // The widths come from a parent scaled by 3 and an own scale of 2: "hierarchy" multiplies
        // both to 6, "local" takes only its own 2, and "shape" leaves the particle at 1.
        for (const auto& [scaling, width] : { std::pair { "hierarchy", 6.f }, { "local", 2.f }, { "shape", 1.f } }) {
            Node& parent = Node::Make("parent");
            parent.SetScale(3);
            ParticleSystem& system
                = Particles(Format("bursts='0,1' life='9,9' pictures='effect-dot' space='{0}' scaling='{1}'",
                    local ? "local" : "world", scaling));
            system.GetNode().SetParent(&parent, false);
            system.GetNode().SetScale(2);
            // The particle has to be out before the parent moves; only then do the spaces differ,
            // with a local one carried along to 100 and a world one left at 0.
            Step(0.02f);
            parent.SetPosition({ 100, 0 });
            const Rect box = Drawn(system);
            EXPECT_NEAR(box.Center().x, local ? 100 : 0, 0.01f) << scaling;
            EXPECT_NEAR(box.Size().x, width, 0.01f) << scaling;
            parent.Destroy();
        }
    }
}

TEST_F(EffectTest, TrailsFollowAndFade)
{
    Node& node = Node::Make("stone");
    Trail& trail = node.Add<Trail>();
    for (int i = 0; i < 10; ++i) {
        node.SetPosition({ static_cast<float>(i), 0 });
        Step(0.02f);
    }
    EXPECT_EQ(Drawn(trail).max.x, 9);
    EXPECT_EQ(trail.PointCount(), 10u);
    // The node stands still for 0.8 s, long enough for the old points to expire; at most two may
    // remain.
    for (int i = 0; i < 40; ++i) {
        Step(0.02f);
    }
    EXPECT_LE(trail.PointCount(), 2u);
}

TEST_F(EffectTest, RefusesBrokenMotions)
{
    // A motion needs more than a number after its name: "motion jump 0" is refused just like
    // "motion jump zero". Other texts have unknown words, missing values or a key without a time.
    for (const char* text : { "part arm on ball", "motion", "motion jump zero", "motion jump 0", "arm angle 0:1",
             "motion jump 1\narm twist 0:1", "motion jump 1\narm angle", "motion jump 1\narm angle 0:x",
             "motion jump 1\narm angle 5", "motion jump 1 loop twice", "box 1 2", "part a picture b 1 2" }) {
        EXPECT_FALSE(MotionFile::Parse(text, "test")) << text;
    }
    // A file with nothing but comments and blank lines is valid, also with Windows line ends.
    EXPECT_TRUE(MotionFile::Parse("# nothing\r\n\r\n", "test"));
}

TEST_F(EffectTest, AnimatorsMoveNodesFromWhereTheyRest)
{
    const auto entry = NodeTemplate::Parse(
        "<node name='box' at='5,0' scale='2'><Animator file='common' triggers='open=pop'/></node>", "test");
    Node& box = Build(*entry);
    Animator& animator = *box.Get<Animator>();
    animator.SetTrigger("open");
    // The first pose is applied by the trigger itself, before any step: 0.8 of the template's
    // scale of 2 is 1.6.
    EXPECT_FLOAT_EQ(box.Scale().x, 1.6f); // 80 % of its own size
    EXPECT_FLOAT_EQ(animator.Length(), 0.25f);
    Step(0.1f);
    EXPECT_NEAR(animator.NormalizedTime(), 0.4f, 1e-4f);
    // The motion is still running here, at 0.1 s of 0.25 s. When it ends it must leave the new
    // scale of 4 and not bring back the 2 it started from.
    box.SetScale(4); // somebody else wants it larger
    animator.Advance(1);
    EXPECT_FALSE(animator.Playing());
    EXPECT_FLOAT_EQ(box.Scale().x, 4);
    EXPECT_FALSE(animator.Play("missing"));
    EXPECT_TRUE(Text::Contains(log, "missing")) << log;

    animator.Play("sway");
    // A week is 604800 s, where neighbouring floats lie 0.0625 s apart. Adding a sixtieth of a
    // second to such a float changes nothing, so an animator that simply summed its time would
    // stand still.
    animator.Advance(7 * 24 * 3600);
    const float before = animator.NormalizedTime();
    for (int frame = 0; frame < 60; ++frame) {
        animator.Advance(1.f / 60);
    }
    // The gain in rounds times the length of a round gives the seconds played, which should be the
    // one second just advanced.
    EXPECT_NEAR((animator.NormalizedTime() - before) * animator.Length(), 1, 0.1f) << "also after a week";
}

TEST_F(EffectTest, PuppetsQueueTheirAnimations)
{
    Puppet& puppet = Node::Make("animal").Add<Puppet>();
    puppet.SetFile("animal");
    EXPECT_TRUE(puppet.SetAnimation(0, "show", false));
    // Idle is due one second in: 19 steps make 0.95 s and still show the first animation, 21 make
    // 1.05 s and show idle.
    puppet.AddAnimation(0, "idle", true, 1);
    puppet.AddAnimation(0, "walk", true); // after one round of idle
    Steps(19);
    EXPECT_EQ(puppet.Current(), "show");
    Steps(2);
    EXPECT_EQ(puppet.Current(), "idle");
    Steps(80);
    EXPECT_EQ(puppet.Current(), "walk");
    // An unknown name returns false and also ends the animation that was running.
    EXPECT_FALSE(puppet.SetAnimation(0, "fly", true));
    EXPECT_EQ(puppet.Current(), "");
    EXPECT_FALSE(Drawn(puppet).Empty()); // it stands still
    puppet.SetAlpha(0);
    // Drawn can't be used here, since it reads the first vertex and a fully transparent puppet
    // adds none.
    DrawList list;
    puppet.Draw(list);
    EXPECT_TRUE(list.Vertices().empty());
}

/// All that ships: known settings, known pictures, and an end for what doesn't loop.
TEST_F(EffectTest, ShippedEffectsAreSound)
{
    const std::string root = Files::ContentRoot() + "/templates/";
    int count = 0;
    for (const std::string_view folder : { "Effect", "Skelda" }) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root + std::string(folder))) {
            if (entry.path().extension() != ".xml") {
                continue;
            }
            // The library knows templates by their path below the root without the extension:
            // "Effect/a.xml" is asked for as "Effect/a".
            const std::string name = std::filesystem::relative(entry.path(), root).replace_extension().string();
            const Maybe<const NodeTemplate> found = TemplateLibrary::Instance().Get(name);
            ASSERT_TRUE(found) << name;
            Node& effect = Build(*found);
            bool loops = false;
            for (const Ref<ParticleSystem>& system : effect.AllBelow<ParticleSystem>()) {
                loops |= system->Looping();
            }
            // These are 5 seconds, by which an effect without a looping system must have ended.
            // Drawing in each frame belongs to the check, as whatever it logs fails the test
            // below.
            for (int frame = 0; frame < 100; ++frame) {
                Step(0.05f);
                for (const Ref<Drawable>& drawable : effect.AllBelow<Drawable>(false)) {
                    DrawList list;
                    drawable->Draw(list);
                }
            }
            const Maybe<ParticleSystem> first = effect.GetBelow<ParticleSystem>();
            // Only the first particle system is asked, and an effect without one passes. It must
            // be alive exactly if some system of the effect loops.
            EXPECT_TRUE(!first || first->Alive() == loops) << name;
            EXPECT_EQ(log, "") << name;
            effect.Destroy();
            ++count;
        }
    }
    // Without this the test would also pass if the folders held no templates.
    EXPECT_GT(count, 20);
}

}
