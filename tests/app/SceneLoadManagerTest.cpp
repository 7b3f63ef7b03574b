/*
 * Checks in which order SceneLoadManager leaves, loads and enters scenes when several are asked
 * for in quick succession. Scenes and a listener write what happens into one shared string, which
 * the tests compare as a whole. No engine loads anything here: Pass lets game time go by, and
 * EngineHasLoaded sends the event that ends a load.
 */
#include "app/SceneLoadManager.h"
#include "app/LoginScene.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/object/World.h"

#include <gtest/gtest.h>

namespace {

// "?" stands for a load asked of the engine, "+" for a scene entered and "-" for one left, each
// followed by the name.
std::string said;

class TalkingScene : public Scene {
public:
    explicit TalkingScene(std::string name)
        : _name(std::move(name))
    {
    }
    std::string_view FileName() const override { return _name; }
    bool Ready2Load() const override { return true; }
    void EnterScene() override
    {
        said += "+" + _name;
        Scene::EnterScene();
    }
    void LeaveScene() override
    {
        said += "-" + _name;
        Scene::LeaveScene();
    }

private:
    std::string _name;
};

class SceneLoadManagerTest : public testing::Test {
protected:
    SceneLoadManagerTest()
    {
        said.clear();
        EventManager::Instance().RegisterEvent(EID_LoadScene,
            EventCallBack(&EventManager::Instance(),
                [](Maybe<EventParam> param) { said += "?" + param.As<LoadSceneParam>()->_scene_file; }));
        SceneLoadManager::Instance().Init();
        Pass(0.1);
        EngineHasLoaded();
        // Cleared again, because Init and the first frame may already have written to it.
        said.clear();
    }
    ~SceneLoadManagerTest() override
    {
        ResetAllManagers();
        World::Instance().Reset();
    }

    static void Load(const std::string& name) { MakePtr<TalkingScene>(name)->Load(); }
    static void Pass(double seconds)
    {
        // Ten steps of 0.1 add up to slightly less than 1, so without the tolerance Pass(1) would
        // take an eleventh step.
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.1) {
            World::Instance().RunFrame(0.1);
            EventManager::Instance().Update();
            SceneLoadManager::Instance().Update();
        }
        // Delivers what the manager has sent in its last turn.
        EventManager::Instance().Update();
    }
    static void EngineHasLoaded()
    {
        EventManager::Instance().SendEvent(EID_LoadScene_Complete, MakePtr<LoadSceneParam>());
        EventManager::Instance().Update();
    }
};

TEST_F(SceneLoadManagerTest, EntersOnlyTheLastOfSeveralScenes)
{
    Load("A");
    Load("B"); // before it has begun to load
    // A load waits a moment before it reaches the engine: nothing is asked after 0.4 seconds, but
    // it is after 0.6. B can still replace A in that time.
    Pass(0.4);
    EXPECT_EQ(said, "");
    Pass(0.2);
    EXPECT_EQ(said, "?B");

    Load("C"); // while the engine still loads
    Load("D");
    Pass(1);
    EXPECT_EQ(said, "?B");
    // B is loaded but never entered, since D has been asked for meanwhile; the manager goes
    // straight on to D.
    EngineHasLoaded();
    EXPECT_TRUE(SceneLoadManager::Instance().IsLoading());
    Pass(0.6);
    EXPECT_EQ(said, "?B?D");
    EngineHasLoaded();
    EXPECT_EQ(said, "?B?D+D");
    EXPECT_FALSE(SceneLoadManager::Instance().IsLoading());
}

TEST_F(SceneLoadManagerTest, TheLoginSceneGivesWayToNoOther)
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    Load("A");
    MakePtr<LoginScene>()->Load();
    // Login may replace A, but neither B, asked for before the engine starts, nor C, during the
    // load, may replace login.
    Load("B");
    Pass(0.6);
    Load("C"); // while the engine loads it
    EngineHasLoaded();
    Pass(1);
    EXPECT_TRUE(scenes.GetCurrentScene<LoginScene>());
    EXPECT_FALSE(scenes.IsLoading());
}

TEST_F(SceneLoadManagerTest, LeavesASceneOnce)
{
    Load("A");
    Pass(0.6);
    EngineHasLoaded();
    said.clear();
    Load("B");
    Load("C");
    Pass(0.6);
    EngineHasLoaded();
    // Two loads follow, yet A is left once, and before the engine is asked for C.
    EXPECT_EQ(said, "-A?C+C");
}

}
