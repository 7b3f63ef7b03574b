/*
 * Starts the program with preferences in a temporary folder and checks what the root object
 * governs: chosen settings, the interface's size, the speed of time, the change of scenes and the
 * shine on a picture. An empty scene stands in for the login. Frames run only when a test asks for
 * them, with background work finished before each, so the results do not hang on the speed of
 * threads.
 */
#include "app/GameRoot.h"
#include "app/APP.h"
#include "app/AppComponents.h"
#include "app/SceneLoadManager.h"
#include "engine/effect/Effects.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/input/Input.h"
#include "engine/input/InputComponents.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Anchor.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/WidgetComponents.h"
#include "settings/GameConfige.h"
#include "tests/TempFolder.h"
#include "util/Shortcuts.h"

#include <gtest/gtest.h>

namespace {

/// A scene with nothing in it that counts its visits.
class EmptyScene : public Scene {
public:
    std::string_view FileName() const override { return "MainScene"; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override { ++visits; }

    int visits = 0;
};

class GameRootTest : public testing::Test {
protected:
    GameRootTest()
    {
        Preferences::Reload();
        AddWidgetComponents();
        AddInputComponents();
        AddEffectComponents();
        AddAppComponents();
        Interface::SetScreen({ 1280, 720 });
    }
    ~GameRootTest() override
    {
        // Finished before the world is reset, so that no background work is left over from the
        // test.
        Background::Finish();
        Input::Reset();
        World::Instance().Reset();
        ResetAllManagers();
        // Frame rate, time rate and language belong to the whole program, so later tests would
        // inherit what this one chose.
        Host::Instance().SetFrameRate(60);
        GameConfige::GameTimeScalRate = 1;
        GameConfige::languageType = LanguageType::中文简体;
    }

    /// The program with an empty scene in place of the login, which would need servers.
    static void Start()
    {
        APP::Instance();
        MakePtr<EmptyScene>()->Load();
    }
    static void Pass(double seconds)
    {
        // The margin of 0.01 absorbs rounding: 0.04 s are one frame, 0.8 s twenty.
        for (double passed = 0; passed < seconds - 0.01; passed += 0.04) {
            Background::Finish();
            World::Instance().RunFrame(0.04);
        }
    }

    TempFolder _device;
};

}

TEST_F(GameRootTest, StartsWithWhatThePlayerHasChosen)
{
    Preferences::SetInt("language", 2);
    Preferences::SetInt("FRAME_MODE", 1);
    Start();
    EXPECT_EQ(GameConfige::languageType, LanguageType::ENGLISH);
    EXPECT_EQ(Host::Instance().FrameRate(), 30);
    EXPECT_EQ(Preferences::GetInt("MUSIC_ENABLE"), 1); // never chosen
}

TEST_F(GameRootTest, AnchorsFollowTheDisplay)
{
    Node& corner = Node::Make("corner", &Interface::Root()); // older than the root object, as the overlays are
    corner.Add<Anchor>().SetSide(Pivot::TopRight);
    Start();
    // The smaller ratio to 1280 by 720 sets the scale. 2340 by 1080 is divided by 1.5 and gives
    // 1560 by 720; 1280 by 1024 has the ratio 1 and keeps its size. The corner lies at half the
    // box, as positions count from the middle.
    for (const auto& [display, box] : { std::pair<Vec2, Vec2> { { 2340, 1080 }, { 1560, 720 } },
             std::pair<Vec2, Vec2> { { 1280, 1024 }, { 1280, 1024 } } }) {
        Interface::SetScreen(display);
        Pass(0.04);
        EXPECT_EQ(Util::GetUIFactoryRootContainer()->Get<Widget>()->Size(), box);
        EXPECT_EQ(corner.Position(), box / 2);
    }
}

TEST_F(GameRootTest, FrozenTimeGoesOnAtItsFormerSpeed)
{
    GameConfige::GameTimeScalRate = 3;
    GameRoot::SetTimeScale(0.5f);
    GameRoot::Pause();
    // A second pause must not take the frozen speed for the one to return to. A single Resume
    // gives 3 times 0.5, which is 1.5.
    GameRoot::Pause();
    EXPECT_LT(Clock::Scale(), 1e-30f);
    GameRoot::Resume();
    EXPECT_EQ(Clock::Scale(), 1.5f);
}

TEST_F(GameRootTest, ASceneAskedForWhileAnotherLoadsIsTheOnlyOneEntered)
{
    Start();
    Pass(4);
    const auto first = MakePtr<EmptyScene>(), second = MakePtr<EmptyScene>();
    first->Load();
    // Long enough for the first scene to become the current one, too short for it to be entered.
    Pass(0.8);
    ASSERT_EQ(SceneLoadManager::Instance().CurrentScene().Get(), first.Get());
    second->Load();
    Pass(4);
    EXPECT_EQ(first->visits, 0);
    EXPECT_EQ(second->visits, 1);
    EXPECT_FALSE(SceneLoadManager::Instance().IsLoading());
}

TEST_F(GameRootTest, AShineSweepsAgainAndAgain)
{
    Node& picture = Node::Make("picture", &Interface::Root());
    picture.Add<Sprite>().SetSize({ 100, 40 });
    GameRoot::shineObject(picture, 0.2f, 1);
    const Node& band = *picture.Find("Shine/Band");
    float farthest = 0;
    // Runs until the band has leapt back behind its farthest point, for 60 frames at most. The 0
    // keeps the loop going while the band is still left of the middle.
    for (int frame = 0; frame < 60 && farthest <= std::max(band.Position().x, 0.f); ++frame) {
        farthest = std::max(farthest, band.Position().x);
        Pass(0.04);
    }
    EXPECT_NEAR(farthest, 60, 5);
    EXPECT_EQ(band.Position().x, -60);
}
